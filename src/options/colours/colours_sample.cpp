#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/widgets/canvas.h"

namespace game {
namespace {

void Show() {
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    Assets::Load<Object>("UI/Samples/Colours")->Clone(Ref<Object>(&canvas->GetObject()));
}

const Sample sample{"colours", "a colour picker with everything: palette, sliders, hex code, screen", &Show};

}  // namespace
}  // namespace game

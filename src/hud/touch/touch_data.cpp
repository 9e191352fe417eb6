#include "hud/touch/touch_data.h"

#include "engine/graphics/screen.h"
#include "engine/widgets/rect_placement.h"

namespace game {

Vector2 TouchData::LocalPosition() const {
    return NormalizedPosition() * interactiveArea->Size();
}

Vector2 TouchData::NormalizedPosition() const {
    return position / Screen::Size() - interactiveArea->Pivot();
}

}  // namespace game

#include "hud/radar/ballon_view.h"

namespace game {

REGISTER_CLASS(BallonView);

void BallonView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_image));
}

static void SwitchImage(View& view, bool on) {
    const Ref<Image>& image = static_cast<BallonView&>(view).Image();
    if (image->IsEnabled() != on) image->SetEnabled(on);
}

BallonViewPool::BallonViewPool(const Ref<BallonView>& prefab, int count)
    : ViewPool(
          prefab, count, [](View& view) { SwitchImage(view, true); },
          [](View& view) { SwitchImage(view, false); }) {}

}  // namespace game

#include "inventory/stat_track_controller.h"

namespace game {

REGISTER_CLASS(StatTrackController);

void StatTrackController::BindTo(const Ref<Object>& weapon, const TransformTR& place) {
    GetObject().SetParent(weapon);
    GetObject().SetLocalPosition(place.pos);
    GetObject().SetLocalAngles(place.rot);
    GetObject().SetActive(true);
}

void StatTrackController::Unbind(const Ref<Object>& parent) {
    GetObject().SetParent(parent);
    GetObject().SetActive(false);
}

}  // namespace game

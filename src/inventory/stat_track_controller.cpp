#include "inventory/stat_track_controller.h"

namespace game {

REGISTER_CLASS(StatTrackController);

void StatTrackController::Unbind(const Ref<Object>& parent) {
    GetObject().SetParent(parent);
    GetObject().SetActive(false);
}

}  // namespace game

#include "player/weapons/weapon_detail_controller.h"

namespace game {

void WeaponDetailController::OnViewModeSet(ViewMode mode) {
    Controller::OnViewModeSet(mode);
    if (isPrimary && IsFpsViewMode()) {
        Show();
    } else {
        Hide();
    }
}

void WeaponDetailController::SetAsPrimary() {
    Controller::SetAsPrimary();
    isPrimary = true;
    if (IsFpsViewMode()) Show();
}

void WeaponDetailController::SetAsSecondary() {
    Controller::SetAsSecondary();
    isPrimary = false;
    Hide();
}

void WeaponDetailController::OnReturnToPool() {
    Controller::OnReturnToPool();
    isPrimary = false;
    Hide();
}

}  // namespace game

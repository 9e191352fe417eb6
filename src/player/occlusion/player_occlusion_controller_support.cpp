#include "player/occlusion/player_occlusion_controller_support.h"

#include "core/world/component_extensions.h"
#include "player/occlusion/player_occlusion_controller.h"

namespace game {

REGISTER_CLASS(PlayerOcclusionControllerSupport);

void PlayerOcclusionControllerSupport::OnPreInitialize() {
    Controller::OnPreInitialize();
    occludee = GetRequiredComponent<PlayerOcclusionController>(*this);
    occludee->PreInitialize();
}

void PlayerOcclusionControllerSupport::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    occludee->SetEnabled(false);
}

void PlayerOcclusionControllerSupport::OnPostInitialize() {
    Controller::OnPostInitialize();
    occludee->Initialize(!IsMine());
    ApplyViewMode();
}

void PlayerOcclusionControllerSupport::OnReturnToPool() {
    Controller::OnReturnToPool();
    occludee->OnReturnToPool();
}

void PlayerOcclusionControllerSupport::OnViewModeSet(ViewMode mode) {
    Controller::OnViewModeSet(mode);
    if (IsPostInitialized()) ApplyViewMode();
}

void PlayerOcclusionControllerSupport::ApplyViewMode() {
    if (IsFpsViewMode()) occludee->SetVisible(true);
    occludee->SetEnabled(!IsFpsViewMode());
}

}  // namespace game

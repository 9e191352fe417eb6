#include "match/flags/player_flag_controller.h"

#include "core/world/component_extensions.h"
#include "match/flags/flag_manager.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"

namespace game {

// Above the ground, so that it falls to its feet and not through the floor.
static constexpr Vector3 dropHeight{0, 0.5f, 0};

void PlayerFlagController::OnPreInitialize() {
    Controller::OnPreInitialize();
    playerController = GetRequiredComponent<PlayerController>(*this);
}

void PlayerFlagController::OnObjectInstantiated(const RoomMessageInfo& info) {
    Controller::OnObjectInstantiated(info);
    if (IsMine()) FlagManager::Instance()->BindPlayer(this);
}

void PlayerFlagController::OnUpdate() {
    Controller::OnUpdate();
    SyncCarriedFlag();
    UpdateFlagVisibility();
    const RoomPlayer local = RoomClient::Current().LocalPlayer();
    if (carriedFlag && GetTeam() == PlayerPropertiesExtensions::GetTeam(local))
        FlagManager::Instance()->SoundEmitter().PlayCarried(playerController->MainCameraHolder()->Position());
}

// --- what is seen of it ---

void PlayerFlagController::SyncCarriedFlag() {
    const bool isCarrier = FlagManager::Instance()->IsPlayerWithFlag(*this);
    if (isCarrier && !carriedFlag) AttachFlag();
    if (!isCarrier) ReleaseFlag();
}

void PlayerFlagController::AttachFlag() {
    carriedFlag = FlagManager::Instance()->FlagPool().Get(GetCaptureFlagTeam());
    PlaceFlag();
    UpdateFlagVisibility();
}

void PlayerFlagController::PlaceFlag() {
    const Object& placement = *FlagManager::Instance()->Parameters()->DroppedFlag(GetCaptureFlagTeam());
    carriedFlag->SetParent(GetBipedMap()->GetBone(BoneId::Spine2));
    carriedFlag->SetLocalPosition(placement.LocalPosition());
    carriedFlag->SetLocalRotation(placement.LocalRotation());
}

void PlayerFlagController::ReleaseFlag() {
    if (carriedFlag) FlagManager::Instance()->FlagPool().Return(std::exchange(carriedFlag, nullptr));
}

void PlayerFlagController::OnBipedMapSet(const Ref<BipedMap>& map) {
    Controller::OnBipedMapSet(map);
    // The other rig is out of sight from now on.
    if (carriedFlag) PlaceFlag();
}

void PlayerFlagController::OnViewModeSet(ViewMode mode) {
    Controller::OnViewModeSet(mode);
    UpdateFlagVisibility();
}

void PlayerFlagController::UpdateFlagVisibility() {
    if (carriedFlag)
        carriedFlag->SetActive(!IsFpsViewMode() && playerController->IsCharacterVisible() &&
                               playerController->PlayerOcclusionController()->IsVisible());
}

// --- letting go: the carrier's own client and the master tell, and the first one counts ---

void PlayerFlagController::ThrowFlag() {
    if (!IsMine() && !RoomClient::Current().IsMaster()) return;
    // Not from the back: on clients that don't see the player their body is elsewhere.
    FlagManager::Instance()->ThrowFlag(PhotonViewId(), GetCaptureFlagTeam(),
                                       GetObject().Position() + dropHeight);
}

void PlayerFlagController::OnPlayerHit(const HitEventArgs& hit) {
    if (!PlayerProperties::IsDead(hit.Victim) || !FlagManager::Instance()->IsPlayerWithFlag(*this)) return;
    ThrowFlag();
    ReleaseFlag();
}

void PlayerFlagController::OnReturnToPool() {
    if (IsMine()) FlagManager::Instance()->UnbindPlayer(this);
    // Whoever leaves the room can't tell the others; the master sees it.
    if (RoomClient::Current().IsInRoom() && FlagManager::Instance()->IsPlayerWithFlag(*this)) ThrowFlag();
    ReleaseFlag();
    Controller::OnReturnToPool();
}

}  // namespace game

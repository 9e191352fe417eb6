#include "match/flags/dropped_flag_controller.h"

#include "engine/physics/rigid_body.h"
#include "match/flags/flag_manager.h"
#include "match/flags/flag_spawn_point.h"
#include "matchdata/player_properties_extensions.h"

namespace game {

void DroppedFlagController::OnPreInitialize(game::Team newTeam) {
    team = newTeam;
    body = GetObject().Add<RigidBody>();
    body->FreezeRotation(true, false, true);
    body->SetContinuous(true);
    GetObject().SetActive(false);
}

void DroppedFlagController::Spawn(const FlagSpawnPoint& point) {
    GetObject().SetRotation(point.GetObject().Rotation());
    ShowAt(point.GetObject().Position());
}

void DroppedFlagController::Throw(Vector3 position) {
    ShowAt(position);
}

void DroppedFlagController::ShowAt(Vector3 position) {
    GetObject().SetParent(nullptr, true);
    GetObject().SetPosition(position);
    // Not those of its last fall.
    body->SetVelocity({});
    body->SetAngularVelocity({});
    GetObject().SetActive(true);
    UpdateMusic();
}

void DroppedFlagController::OnReturnToPool() {
    GetObject().SetActive(false);
    GetObject().SetParent(nullptr);
}

void DroppedFlagController::UpdateMusic() {
    const RoomPlayer player = RoomClient::Current().LocalPlayer();
    if (PlayerPropertiesExtensions::GetTeam(player) != team)
        FlagManager::Instance()->SoundEmitter().PlayGrounded(GetObject().Position());
}

}  // namespace game

#include "match/spectator_controller.h"

#include <algorithm>
#include <utility>

#include "core/log/tagged_logger.h"
#include "core/rooms/photon_network_extension.h"
#include "core/world/component_extensions.h"
#include "engine/render/camera.h"
#include "hud/player_controls.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/camera/kill_camera.h"
#include "player/hits/hit_manager.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/ragdoll/ragdoll_controller.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "room/room_client.h"

namespace game {

void SpectatorController::Init(const Ref<Camera>& newFpsCamera, const Ref<Camera>& newMainCamera) {
    killCamera = GetRequiredComponent<KillCamera>(*newMainCamera);
    fpsCamera = newFpsCamera;
    mainCamera = newMainCamera;
    PlayerManager::Instance()->AddListener(this);
    PhotonNetworkExtension::Listeners->Add(this);
    HitManager::Instance()->AddListener(this);
}

void SpectatorController::OnRemoved() {
    PhotonNetworkExtension::Listeners->Remove(this);
}

void SpectatorController::EnsureInitialized() const {
    if (!fpsCamera || !mainCamera) throw Exception("SpectatorController is not initialized");
}

// --- on and off ---

void SpectatorController::ToSpectatorMode() {
    EnsureInitialized();
    CancelSpectatorMode();
    UpdatePlayers();
    isSpectating = true;
    if (OnSpectateMode) OnSpectateMode(true);
    ToSpectateNext();
}

void SpectatorController::CancelSpectatorMode() {
    if (!isSpectating) return;
    LoggerOf<SpectatorController>().Info("CancelSpectatorMode");
    isSpectating = false;
    StopAllRoutines();
    if (watchedController) watchedController->SetTPSView();
    Release();
    players.clear();
    index = -1;
    if (OnSpectateMode) OnSpectateMode(false);
}

// --- whom to watch ---

void SpectatorController::UpdatePlayers() {
    const RoomClient& client = RoomClient::Current();
    players = PlayerPropertiesExtensions::GetByTeam(
        client.Players(), PlayerPropertiesExtensions::GetTeam(client.LocalPlayer()), true);
    std::sort(players.begin(), players.end());
}

void SpectatorController::RemoveDead() {
    std::erase_if(players, [](const RoomPlayer& player) {
        return PlayerProperties::IsDead(player) ||
               !PlayerManager::Instance()->IsControllerExists(player.Number());
    });
}

void SpectatorController::Step(int direction) {
    EnsureInitialized();
    if (!isSpectating) return;
    RemoveDead();
    if (players.empty()) {
        CancelSpectatorMode();
        if (OnSpectateFinished) OnSpectateFinished();
        return;
    }
    const int last = int(players.size()) - 1;
    index += direction;
    if (index < 0 || index > last) index = direction > 0 ? 0 : last;
    ToSpectate(players[index]);
}

void SpectatorController::ToSpectate(const RoomPlayer& player) {
    EnsureInitialized();
    if (PlayerProperties::IsDead(player)) throw Exception("Can't spectate dead player");
    const Ref<PlayerController> body = PlayerManager::Instance()->GetController(player.Number());
    if (!body || player == watchedPlayer) return;
    StopRoutine(std::exchange(deathRoutine, nullptr));
    if (watchedController) watchedController->SetTPSView();
    Release();
    PlayerControls::Instance()->SetPlayerController(body);
    body->SetFpsCamera(fpsCamera);
    body->SetMainCamera(mainCamera);
    body->SetFPSView();
    watchedController = body;
    watchedPlayer = player;
    if (OnSpectateTo) OnSpectateTo(player);
}

void SpectatorController::Release() {
    const Ref<PlayerControls>& controls = PlayerControls::Instance();
    if (watchedController && controls && controls->GetPlayerController() == watchedController)
        controls->SetPlayerController(nullptr);
    watchedController = nullptr;
    watchedPlayer = nullptr;
}

// --- what happens meanwhile ---

void SpectatorController::OnHitEvent(const HitEventArgs& hit) {
    if (!isSpectating || !watchedPlayer || hit.Victim != watchedPlayer ||
        !PlayerProperties::IsDead(hit.Victim))
        return;
    if (!watchedController)
        return LoggerOf<SpectatorController>().Error("SpectateController is null, but hit was processed!");
    deathRoutine = StartRoutine(DeathRoutine(hit));
}

Routine SpectatorController::DeathRoutine(HitEventArgs kill) {
    const Ref<RagdollController> body = RagdollManager::Instance()->GetPlayerRagdoll(kill.Victim.Number());
    const Ref<PlayerController> killer = PlayerManager::Instance()->GetController(kill.Shooter.Number());
    Release();
    if (body && killer) {
        co_yield killCamera->PlayerDieEffect()->PlayEffect(body->BipedMap(),
                                                           Ref<Object>(&killer->Transform()));
    }
    deathRoutine = nullptr;
    ToSpectateNext();
}

void SpectatorController::OnRemotePlayerDestroyed(const Ref<PlayerController>& player) {
    if (!isSpectating || !watchedController || player != watchedController) return;
    Release();
    ToSpectateNext();
}

void SpectatorController::OnPlayerLeft(const RoomPlayer& player) {
    if (!isSpectating) return;
    const bool wasWatched = player == watchedPlayer;
    UpdatePlayers();
    if (wasWatched) ToSpectateNext();
}

}  // namespace game

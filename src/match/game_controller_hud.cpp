// What the match shows over the picture.
#include "engine/render/camera.h"
#include "hud/game_hud.h"
#include "hud/player_controls.h"
#include "hud/player_marker_presenter.h"
#include "match/game_controller.h"
#include "match/team_select_hud.h"
#include "matchdata/player_properties_extensions.h"
#include "player/markers/marker_controls.h"
#include "player/markers/weapon_marker_presenter.h"
#include "player/player_controller.h"
#include "ui/canvas_utils.h"

namespace game {

Action<bool> GameController::DisableControlsHandler(const void* screen) const {
    return [controls = playerControls, screen](bool isOpen) {
        if (isOpen) {
            controls->RequestDisable(screen);
        } else {
            controls->RequestEnable(screen);
        }
    };
}

Routine GameController::InitHudRoutine() {
    hudCanvas = CanvasUtils::GetMainCanvas();
    const Ref<Object> canvas(&hudCanvas->GetObject());
    co_yield game::GameHud::CreateInstance(canvas, GetGameHudName());
    gameHud = game::GameHud::Instance();
    co_yield game::PlayerControls::CreateInstance(canvas);
    playerControls = game::PlayerControls::Instance();
    playerControls->InputFilter = [this](PlayerInputs& inputs) { OnPlayerInputs(inputs); };
    if (PlayerPropertiesExtensions::IsBot(Player()))
        playerControls->SetSourceType(InputSourceType::InputSimulator);
    playerControls->GetObject().SetAsFirstSibling();
    playerControls->SetPlayerController(nullptr);
    co_yield gameHud->Init();
    co_yield MarkerControls::CreateInstance(canvas);
    InitMarkers();
    co_yield TeamSelectHud::CreateInstance(canvas, "TeamSelectHud");
    teamSelectHud = TeamSelectHud::Instance();
}

void GameController::InitMarkers() {
    MarkerControls::Instance()->Initialize(
        {std::make_shared<PlayerMarkerPresenter>(), std::make_shared<WeaponMarkerPresenter>()}, mainCamera);
}

void GameController::InitViews() {
    InitTeamSelect();
}
void GameController::InitWeaponBuy() {}
void GameController::InitStatistics() {}
void GameController::InitTeamSelect() {
    teamSelectHud->Init();
    teamSelectHud->OpenStateChangedEvent.Add(DisableControlsHandler(teamSelectHud.Get()));
}
void GameController::InitPauseHud() {}
void GameController::InitPersonalStats() {}
void GameController::InitRadar() {}
void GameController::InitGameLogs() {}
void GameController::InitChat() {}
void GameController::InitHudComponents() {}
void GameController::InitSpectator() {}

std::vector<Ref<HudComponentView>> GameController::GetHudComponents() const {
    return {};
}

void GameController::ToSpectateMode() {}
void GameController::ShowWeaponBuyHud() {}
void GameController::HideWeaponBuyHud() {}

Routine GameController::WeaponBuyCoroutine(double start, float duration) {
    co_return;
}

Routine GameController::ShowKillerRoutine(RoomPlayer killer) {
    co_return;
}

Routine GameController::ShowKillerTransformRoutine(Ref<Object> killer) {
    co_return;
}

// --- events that are shown ---

void GameController::OnPlayerSpawned(const Ref<game::PlayerController>& player) {
    teamSelectHud->Close();
    playerController = player;
    playerController->SetMainCamera(mainCamera);
    playerController->SetFpsCamera(fpsCamera);
    playerController->SetFPSView();
    playerControls->SetPlayerController(playerController);
    GiveDefaultKnife();
    isUntouchableEnded = false;
    AfterPlayerSpawned(playerController);
}

void GameController::OnPlayerDestroyed(const Ref<game::PlayerController>&) {
    playerControls->SetPlayerController(nullptr);
    playerController = nullptr;
}

void GameController::OnWeaponDrop(const Ref<WeaponParameters>&) {}
void GameController::OnWeaponTake(const Ref<WeaponParameters>&) {}
void GameController::OnPlayerEntered(const RoomPlayer&) {}
void GameController::OnPlayerLeft(const RoomPlayer&) {}
void GameController::OnPlayerPropertiesChanged(const RoomArguments&) {}

}  // namespace game

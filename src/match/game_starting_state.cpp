#include "match/game_starting_state.h"

#include <cmath>

#include "core/texts/localized_texts.h"
#include "hud/game_hud.h"
#include "hud/game_state_view.h"
#include "hud/player_controls.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"
#include "room/room_client.h"

namespace game {

uint8_t GameStartingState::GetId() const {
    return GameStateId::GameStarting;
}

void GameStartingState::Setup(GameController& controller) {
    stateView = controller.GameHud()->GetView<GameStateView>();
}

void GameStartingState::Enter() {
    TimedMatchState::Enter();
    stateView->Show();
    PlayerControls::Instance()->RequestPartialDisable(this);
    PlayerControls::Instance()->RequestDropDisable(this);
}

void GameStartingState::Update() {
    // Almost a second is one.
    const int64_t seconds = std::llround(GetTimeLeft() * 1000) / 1000 % 60;
    stateView->SetText(LocalizedTexts::GameState::StartingGame() + " " + std::to_string(seconds) + "...");
}

void GameStartingState::Exit() {
    TimedMatchState::Exit();
    PlayerControls::Instance()->RequestPartialEnable(this);
    PlayerControls::Instance()->RequestDropEnable(this);
    stateView->Hide();
    RoomClient::Current().FetchServerTime();
}

}  // namespace game

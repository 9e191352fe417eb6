#include "match/end/final_phase_state.h"

#include "hud/boards/statistics_view.h"
#include "hud/chat/chat_messages_view.h"
#include "hud/game_hud.h"
#include "match/end/final_hud.h"
#include "match/end/match_earnings.h"
#include "match/end/match_result_view.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "matchdata/game_state_id.h"
#include "matchdata/room_properties_extensions.h"
#include "modes/level_definitions.h"
#include "room/room_client.h"
#include "ui/sound/sound_manager.h"

namespace game {

void FinalPhaseState::Setup(GameController& controller) {
    finalHud = controller.FinalHud();
    statisticsView = controller.GameHud()->GetView<StatisticsView>();
    chatView = finalHud->GetView<ChatMessagesView>();
    chatView->Hide();
    earnings = MatchEarnings::Of(controller);
}

static bool HasWon() {
    const Room& room = *RoomClient::Current().CurrentRoom();
    if (!RoomPropertiesExtensions::HasFinalWinTeam(room)) return false;
    const RoundOutcome outcome = RoomPropertiesExtensions::GetFinalWinTeam(room);
    return !outcome.IsDraw && outcome.Team == GameController::Instance()->GetTeam();
}

void FinalPhaseState::Enter() {
    TimedMatchState::Enter();
    GameController::Instance()->CloseScreens();
    finalHud->SetLevel(*LevelDefinitions::GetLevel(GameController::GetLevelName()));
    finalHud->Open();
    SoundManager::Instance()->PlayGameModeMusic();
    if (HasWon()) SoundManager::Instance()->PlayFinalMusic();
    statisticsView->GetObject().SetParent(finalHud->StatisticsTabView());
    statisticsView->Show();
    const Colour faint = Colour::FromBytes(255, 255, 255, 120);
    statisticsView->SetFinalState(faint, faint);
    finalHud->GetView<MatchResultView>()->Show(*RoomClient::Current().CurrentRoom(),
                                               RoomClient::Current().LocalPlayer());
    chatView->TargetAll = true;
    chatView->Show();
    finalHud->CloseHandler = [] { GameManager::Instance()->ExitGameWithConfirm(); };
    if (GetId() > GameStateId::LevelUp) earnings->AddExperience();
    if (GetId() >= GameStateId::Reward) earnings->ClaimRewards();
}

}  // namespace game

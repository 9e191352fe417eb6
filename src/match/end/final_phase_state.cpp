#include "match/end/final_phase_state.h"

#include "hud/boards/statistics_view.h"
#include "hud/chat/chat_messages_view.h"
#include "hud/game_hud.h"
#include "match/end/final_hud.h"
#include "match/end/match_earnings.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "matchdata/game_state_id.h"
#include "ui/sound/sound_manager.h"

namespace game {

void FinalPhaseState::Setup(GameController& controller) {
    finalHud = controller.FinalHud();
    statisticsView = controller.GameHud()->GetView<StatisticsView>();
    chatView = finalHud->GetView<ChatMessagesView>();
    chatView->Hide();
    earnings = MatchEarnings::Of(controller);
}

void FinalPhaseState::Enter() {
    TimedMatchState::Enter();
    GameController::Instance()->CloseScreens();
    finalHud->Open();
    SoundManager::Instance()->PlayGameModeMusic();
    statisticsView->GetObject().SetParent(finalHud->StatisticsTabView());
    statisticsView->Show();
    const Colour faint = Colour::FromBytes(255, 255, 255, 120);
    statisticsView->SetFinalState(faint, faint);
    chatView->TargetAll = true;
    chatView->Show();
    finalHud->CloseHandler = [] { GameManager::Instance()->ExitGameWithConfirm(); };
    if (GetId() > GameStateId::LevelUp) earnings->AddExperience();
    if (GetId() >= GameStateId::Reward) earnings->ClaimRewards();
}

}  // namespace game

#include "match/end/wait_for_next_game_state.h"

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "engine/text/identifier.h"
#include "hud/final/reward_view.h"
#include "match/end/final_hud.h"
#include "match/end/next_game_search.h"
#include "match/end/video_bonus.h"
#include "match/end/wait_for_next_game_view.h"
#include "matchdata/game_state_id.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

uint8_t WaitForNextGameState::GetId() const {
    return GameStateId::WaitForNextGame;
}

void WaitForNextGameState::Setup(GameController& controller) {
    FinalPhaseState::Setup(controller);
    view = FinalHud()->GetView<WaitForNextGameView>();
    view->Hide();
    bonus = Object::MakeWith<VideoBonus>("VideoBonus");
    bonus->Init(view->GetBonusButton(), FinalHud()->GetView<RewardView>());
}

RoomTable WaitForNextGameState::Init() {
    const Room& room = *RoomClient::Current().CurrentRoom();
    const GameType type = RoomPropertiesExtensions::GetGameType(room);
    if (type != GameType::Public)
        throw InvalidOperationException(FormatText("Unsupported {0} expected {1}", type, GameType::Public));
    RoomTable properties = FinalPhaseState::Init();
    // Whoever comes so late that the others have gone on is the master here, and must find them.
    if (!RoomPropertiesExtensions::HasNextRoomId(room))
        RoomPropertiesExtensions::SetNextRoomId(properties, MakeIdentifier());
    return properties;
}

void WaitForNextGameState::Enter() {
    FinalPhaseState::Enter();
    view->SetText(LocalizedTexts::WaitForTheNextGame::Title());
    view->Show();
    // A player who has come back to the room enters the state again.
    if (search) return;
    search = Object::MakeWith<NextGameSearch>("NextGameSearch");
    search->Init(view, ChatView(), maxSessionId);
    bonus->Offer(search->HasNextSession());
}

void WaitForNextGameState::Update() {
    const double left = GetTimeLeft();
    view->SetTimeLeft(left);
    const bool isFree = search->SearchState() == NextGameSearch::State::None && !bonus->IsWatchingAd();
    if (FinalPhaseState::IsFinished() && isFree) {
        bonus->Withdraw();
        search->Start();
    }
}

}  // namespace game

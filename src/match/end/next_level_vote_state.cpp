#include "match/end/next_level_vote_state.h"

#include <algorithm>

#include "core/pools/random_pick.h"
#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "engine/text/letter_case.h"
#include "hud/final/next_level_voting_view.h"
#include "match/end/final_hud.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"
#include "matchdata/next_level_vote_keys.h"
#include "matchdata/next_level_vote_rpc_helper.h"
#include "modes/level_definitions.h"
#include "room/room_client.h"
#include "ui/sound/sound_manager.h"

namespace game {

uint8_t NextLevelVoteState::GetId() const {
    return GameStateId::NextLevelVote;
}

void NextLevelVoteState::Setup(GameController& controller) {
    FinalPhaseState::Setup(controller);
    votingView = FinalHud()->GetView<NextLevelVotingView>();
    votingView->Hide();
}

std::vector<std::string> NextLevelVoteState::GetNextLevels() {
    std::vector<std::string> names;
    for (const Ref<LevelDefinition>& level : LevelDefinitions::GetLevels(GameController::GetGameModeName()))
        names.push_back(level->Name());
    // This one could be played.
    if (names.empty()) names.push_back(GameController::GetLevelName());
    while (names.size() > NextLevelVotingView::MaxLevels)
        names.erase(names.begin() + Random::Range(0, int(names.size())));
    std::ranges::sort(names);
    return names;
}

RoomTable NextLevelVoteState::Init() {
    RoomTable properties = FinalPhaseState::Init();
    NextLevelVoteKeys::SetVoteLevels(properties, GetNextLevels());
    return properties;
}

void NextLevelVoteState::Enter() {
    FinalPhaseState::Enter();
    levels =
        LevelDefinitions::GetLevels(NextLevelVoteKeys::GetVoteLevels(*RoomClient::Current().CurrentRoom()));
    votingView->Show();
    votingView->Init(levels);
    votingView->VoteHandler = [](const std::string& levelName) {
        NextLevelVoteRpcHelper::Instance()->VoteNextLevel(levelName);
    };
    NextLevelVoteRpcHelper::Instance()->OnVoteHandler = &NextLevelVoteState::OnVote;
    votingView->SetText(LocalizedTexts::NextLevelVote::VoteEndsIn());
}

void NextLevelVoteState::OnVote(const RoomPlayer& sender, const std::string& levelName) {
    SoundManager::Instance()->PlayClickTab();
}

void NextLevelVoteState::Update() {
    // Each frame: some may have voted before this client came, and whoever leaves takes their vote along.
    const NextLevelVoteRpcHelper& vote = *NextLevelVoteRpcHelper::Instance();
    for (const Ref<LevelDefinition>& level : levels) {
        const std::string& name = level->Name();
        votingView->SetNumberOfVotes(name, vote.GetVotesCount(name), vote.IsLocalPlayerVoted(name));
    }
    votingView->SetTimeLeft(GetTimeLeft());
}

bool NextLevelVoteState::IsFinished() {
    if (!FinalPhaseState::IsFinished()) return false;
    if (!NextLevelVoteRpcHelper::Instance()->VoteInProgress()) return true;
    NextLevelVoteRpcHelper::Instance()->StopVoting();
    return false;
}

std::vector<std::string> NextLevelVoteState::GetFinalLevels() {
    std::vector<std::string> winners = NextLevelVoteRpcHelper::Instance()->GetWinnerLevels();
    return winners.empty() ? NextLevelVoteKeys::GetVoteLevels(*RoomClient::Current().CurrentRoom()) : winners;
}

RoomTable NextLevelVoteState::GetExitProperties() {
    RoomTable properties = FinalPhaseState::GetExitProperties();
    NextLevelVoteKeys::SetNextLevel(properties, ArrayRandom::GetRandom(GetFinalLevels()));
    return properties;
}

void NextLevelVoteState::Exit() {
    NextLevelVoteRpcHelper::Instance()->OnVoteHandler = nullptr;
    const std::string next = NextLevelVoteKeys::GetNextLevel(*RoomClient::Current().CurrentRoom());
    votingView->SetWinnerLevel(next);
    votingView->HideTimeLeft();
    votingView->SetText(FormatText(LocalizedTexts::NextLevelVote::NextLevelSelected(),
                                   ToUpper(LevelDefinitions::GetLevel(next)->DisplayName())));
}

}  // namespace game

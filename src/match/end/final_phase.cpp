#include "match/end/final_phase.h"

#include "match/end/level_up_state.h"
#include "match/end/next_level_vote_state.h"
#include "match/end/reward_state.h"
#include "match/end/wait_for_next_game_state.h"
#include "matchdata/game_state_id.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

void FinalPhase::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_rewardDuration));
    visit(FIELD(_rewardMinPlayTime));
    visit(FIELD(_goodGameDropPlaces));
    visit(FIELD(_nextLevelVotingDuration));
    visit(FIELD(_waitForNextGameTime));
    visit(FIELD(_maxSessionId));
}

void FinalPhase::AddStates(GameStateMachine& machine) const {
    machine.AddState(std::make_shared<LevelUpState>(levelUpDuration));
    machine.AddState(std::make_shared<RewardState>(_rewardDuration, _rewardMinPlayTime, _goodGameDropPlaces));
    machine.AddState(std::make_shared<NextLevelVoteState>(_nextLevelVotingDuration));
    machine.AddState(std::make_shared<WaitForNextGameState>(_waitForNextGameTime, _maxSessionId));
}

void FinalPhase::AddRoutes(GameStateRouter& router) {
    using Id = GameStateId;
    router
        .AddRoute(Id::GameFinished,
                  [] {
                      const Room& room = *RoomClient::Current().CurrentRoom();
                      const bool isPublic = RoomPropertiesExtensions::GetGameType(room) == GameType::Public;
                      return isPublic ? Id::LevelUp : Id::End;
                  })
        .AddRoute(Id::LevelUp, [] { return Id::Reward; })
        .AddRoute(Id::Reward, [] { return Id::NextLevelVote; })
        .AddRoute(Id::NextLevelVote, [] { return Id::WaitForNextGame; })
        .AddRoute(Id::WaitForNextGame, [] { return Id::End; });
}

GameStateRouter FinalPhase::RouteOfOneFight() {
    using Id = GameStateId;
    GameStateRouter router = GameStateRouter::Create(Id::WaitingForPlayers, [] { return Id::Warmup; })
                                 .AddRoute(Id::Warmup, [] { return Id::GameStarting; })
                                 .AddRoute(Id::GameStarting, [] { return Id::Playing; })
                                 .AddRoute(Id::Playing, [] { return Id::Winners; })
                                 .AddRoute(Id::Winners, [] { return Id::GameFinished; });
    AddRoutes(router);
    return router;
}

}  // namespace game

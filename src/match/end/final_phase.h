#pragma once

#include "match/game_state_machine.h"

namespace game {

// What follows a match in every mode: experience, rewards, the vote for the next level, the way on.
//
//     GameStateRouter router = ...
//     FinalPhase::AddRoutes(router);
//     FinalPhase{.levelUpDuration = _levelUpDuration, ...}.AddStates(machine);
struct FinalPhase {
    // Durations are seconds.
    float levelUpDuration;
    float rewardDuration;
    // See MatchEarnings.
    float rewardMinPlayTime;
    int goodGameDropPlaces;
    float nextLevelVotingDuration;
    float waitForNextGameTime;
    // Matches in a row for the same players.
    int maxSessionId;

    void AddStates(GameStateMachine& machine) const;
    // From GameStateId::GameFinished on. Matches that aren't open to everybody end there.
    static void AddRoutes(GameStateRouter& router);
    // Of a whole match in which all is decided by one fight.
    static GameStateRouter RouteOfOneFight();
};

}  // namespace game

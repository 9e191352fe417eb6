#pragma once

#include "engine/objects/fields.h"
#include "match/game_state_machine.h"

namespace game {

// What follows a match in every mode: experience, rewards, the vote for the next level, the way on. The
// controller of the mode has one with its settings.
//
//     GameStateRouter router = ...
//     FinalPhase::AddRoutes(router);
//     finalPhase.AddStates(machine);
struct FinalPhase {
    // Durations in seconds. Modes call this one by different names, and visit it themselves.
    float levelUpDuration = 0;
    float _rewardDuration = 0;
    // See MatchEarnings.
    float _rewardMinPlayTime = 0;
    int32_t _goodGameDropPlaces = 3;
    float _nextLevelVotingDuration = 0;
    float _waitForNextGameTime = 0;
    // How many matches in a row the same players may have.
    int32_t _maxSessionId = 0;

    void AddStates(GameStateMachine& machine) const;
    // Adds the routes from GameStateId::GameFinished on. Matches that aren't open to everybody end there.
    static void AddRoutes(GameStateRouter& router);
    // The routes of a whole match in which all is decided by one fight.
    static GameStateRouter RouteOfOneFight();

    void VisitFields(FieldVisitor& visit);
};

}  // namespace game

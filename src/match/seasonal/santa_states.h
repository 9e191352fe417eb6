#pragma once

#include "match/game_finished_state.h"
#include "match/game_starting_state.h"
#include "match/player_winners_state.h"
#include "match/waiting_for_players_state.h"

namespace game {

class SantaClausController;

// The states of the Santa Claus mode, which take the places of the deathmatch's.

// Waits until there are two players. All of them begin in the same team.
class SantaWaitingState : public WaitingForPlayersState {
public:
    bool IsFinished() override;
};

// The countdown. It brings the hat into the level, and doesn't end without it.
class SantaStartingState : public GameStartingState {
public:
    using GameStartingState::GameStartingState;

    void Setup(GameController& controller) override;
    RoomTable Init() override;
    bool IsFinished() override;

private:
    void SpawnHat();

    Ref<SantaClausController> santaController;
};

// The end of the fight: the best player, who also has it counted.
class SantaWinnersState : public PlayerWinnersState {
public:
    using PlayerWinnersState::PlayerWinnersState;

    // Names no winning team: nearly everybody hunts in the same one.
    RoomTable Init() override;
    void Enter() override;
};

// The final scoreboard, without a team that has won.
class SantaFinishedState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    void Enter() override;
    void Exit() override;

protected:
    void OnEnter() override {}
    void OnExit() override {}

private:
    Ref<StatisticsView> statisticsView;
    Ref<WinnersView> winnersView;
};

}  // namespace game

#pragma once

#include "match/timed_match_state.h"

namespace game {

class PersonalGameStatsView;
class TeamGameStatsView;

// The fight, in modes that have one of a fixed time. Everybody spawns at its beginning.
class PlayingState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    void Enter() override;
    void Update() override;
    // True once everything that happened until the end has been heard here: the last kills count.
    bool IsFinished() override;
    void Exit() override;

protected:
    void OnExit() override {}
    void On10SecondsLeft() override;
    const Ref<game::TeamGameStatsView>& TeamGameStatsView() const { return teamView; }

private:
    Ref<GameController> gameController;
    // The views of the upper edge, of which a mode shows one.
    Ref<PersonalGameStatsView> personalView;
    Ref<game::TeamGameStatsView> teamView;
    // Whether the room is hidden: nobody shall come for the last minutes.
    bool isRoomHidden = false;
};

}  // namespace game

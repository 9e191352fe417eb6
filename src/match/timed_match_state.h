#pragma once

#include "match/match_state.h"

namespace game {

// The base of states that last a number of seconds. Its beginning is kept in the room, by the clock that all
// clients share, so it ends at the same instant whoever is master then.
class TimedMatchState : public MatchState {
public:
    explicit TimedMatchState(double duration) : duration(duration), lastTick(duration) {}

    RoomTable Init() override;
    void Enter() override;
    Wait GetUpdateInterval() override { return Wait::Seconds(0.2f); }
    void Update() override;
    // True once more time than that has passed.
    bool IsFinished() override;
    RoomTable GetExitProperties() override { return {}; }

protected:
    // Called once for every visit of the state, each of the two. Whoever comes in later gets both at once,
    // the 5 seconds first.
    virtual void On10SecondsLeft() {}
    virtual void On5SecondsLeft() {}

    // The seconds that are left, never below 0.
    double GetTimeLeft() const;
    // Called in every Update of a countdown: heard once a second.
    void TickClock();
    void TickWarmupClock();

private:
    void Tick(void (*play)());

    const double duration;
    // The time that was left at the last tick.
    double lastTick;
    bool hasWarnedOf10Seconds = false;
    bool hasWarnedOf5Seconds = false;
};

}  // namespace game

#pragma once

#include <string>

#include "match/game_controller.h"
#include "match/timed_match_state.h"

namespace game {

// A state that lasts some seconds, the play also a round trip, and writes down what happens to it: "+11 5s
// 10s -11 ".
class SamplePhase : public TimedMatchState {
public:
    SamplePhase(uint8_t id, double seconds, std::string& story)
        : TimedMatchState(seconds), id(id), story(story) {}

    uint8_t GetId() const override { return id; }
    void Setup(GameController&) override {}
    void Enter() override;
    bool IsFinished() override;
    void Exit() override;

protected:
    void On10SecondsLeft() override { story += "10s "; }
    void On5SecondsLeft() override { story += "5s "; }

private:
    const uint8_t id;
    std::string& story;
};

// A match of three phases and nothing else: a warmup, the play, the winners. Who loses the room comes back to
// it.
class SampleMatch : public GameController {
public:
    static constexpr double warmupSeconds = 4;
    static constexpr double playSeconds = 40;
    static constexpr double winnersSeconds = 6;

    // Begins the match, for a client that is about to enter a room, or whose messages wait.
    static Ref<SampleMatch> Begin();

    void OnGameInit() override { story += "init "; }
    void OnGameFinishedState() override { story += "end "; }
    void OnFrame() override {}
    bool IsWeaponBuySupport() const override { return false; }
    bool CanBuyWeapons() const override { return false; }
    bool IsWeaponDropSupport() const override { return false; }

    std::string story;

protected:
    GameStateRouter CreateStateRouter() override;
    void CreateStates(GameStateMachine& machine) override;
    bool CanSpawnPlayer() const override { return false; }
    Routine PlayerWasKilledRoutine(HitEventArgs, int, int) override { return {}; }
    Routine PlayerSuicideRoutine() override { return {}; }

private:
    Routine Play();
};

}  // namespace game

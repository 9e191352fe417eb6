#pragma once

#include <functional>
#include <string>

#include "core/template_registry.h"
#include "match/game_controller.h"
#include "match/game_rpc_helper.h"
#include "match/game_state_id.h"
#include "match/timed_match_state.h"
#include "room/test_room.h"

namespace game {

// Lasts some seconds, the play also a round trip, and writes down what happens to it: "+11 5s 10s -11 ".
class TestPhase : public TimedMatchState {
public:
    TestPhase(uint8_t id, double seconds, std::string& story)
        : TimedMatchState(seconds), id(id), story(story) {}

    uint8_t GetId() const override { return id; }
    void Setup(GameController&) override {}
    void Enter() override {
        TimedMatchState::Enter();
        GameRpcHelper::Instance()->ClearRpc();
        story += "+" + std::to_string(id) + " ";
    }
    bool IsFinished() override {
        if (!TimedMatchState::IsFinished()) return false;
        return id != GameStateId::Playing || GameRpcHelper::Instance()->ServerCallback();
    }
    void Exit() override {
        TimedMatchState::Exit();
        story += "-" + std::to_string(id) + " ";
    }

protected:
    void On10SecondsLeft() override { story += "10s "; }
    void On5SecondsLeft() override { story += "5s "; }

private:
    const uint8_t id;
    std::string& story;
};

// A match of three phases: a warmup, the play, the winners. Who loses the room comes back to it.
class TestMode : public GameController {
public:
    static constexpr double warmupSeconds = 4;
    static constexpr double playSeconds = 40;
    static constexpr double winnersSeconds = 6;

    // For a client that is about to enter a room: the match begins there.
    static Ref<TestMode> Begin() {
        const Ref<TestMode> mode = Object::MakeWith<TestMode>("TestMode");
        const auto templates = std::make_shared<TemplateRegistry>();
        templates->RegisterTemplate<GameRpcHelper>();
        RoomClient::Current().Objects().SetPool(templates);
        mode->StartRoutine(mode->Play());
        return mode;
    }

    void OnGameInit() override { story += "init "; }
    void OnGameFinishedState() override { story += "end "; }
    void OnGameStateChanged(IGameState&) override {}

    std::string story;

protected:
    GameStateRouter CreateStateRouter() override {
        return GameStateRouter::Create(GameStateId::Warmup, [] { return GameStateId::Playing; })
            .AddRoute(GameStateId::Playing, [] { return GameStateId::Winners; })
            .AddRoute(GameStateId::Winners, [] { return GameStateId::End; });
    }
    void CreateStates(GameStateMachine& machine) override {
        machine.AddState(std::make_shared<TestPhase>(GameStateId::Warmup, warmupSeconds, story));
        machine.AddState(std::make_shared<TestPhase>(GameStateId::Playing, playSeconds, story));
        machine.AddState(std::make_shared<TestPhase>(GameStateId::Winners, winnersSeconds, story));
    }

private:
    Routine Play() {
        co_yield GameRpcHelper::Instantiate();
        CreateStateMachine();
        StartStateMachine();
        RoomClient& client = RoomClient::Current();
        for (;;) {
            while (client.IsInRoom()) co_yield nullptr;
            StopStateMachine();
            while (!client.IsInRoom()) {
                client.ReconnectAndRejoin();
                co_yield Wait::Seconds(0.5f);
            }
            StartStateMachine();
        }
    }
};

}  // namespace game

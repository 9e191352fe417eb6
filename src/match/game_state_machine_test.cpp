#include "match/game_state_machine.h"

#include <gtest/gtest.h>

#include "matchdata/game_state_id.h"
#include "room/test_room.h"

namespace game {
namespace {

// Writes down what is asked of it, and fails where it is told to.
class Step : public IGameState {
public:
    Step(uint8_t id, std::string& story) : id(id), story(story) {}

    uint8_t GetId() const override { return id; }
    void Setup(GameController&) override {}
    RoomTable Init() override {
        Tell("init");
        return {{"Since", 7}};
    }
    void Enter() override { Tell("enter"); }
    Wait GetUpdateInterval() override {
        FailAt("interval");
        return pause > 0 ? Wait::Seconds(pause) : Wait();
    }
    void Update() override {
        ++updates;
        FailAt("update");
    }
    bool IsFinished() override {
        // This one fails only once: nothing else could end the state.
        if (failing == "finished") {
            failing.clear();
            throw InvalidOperationException("finished");
        }
        return isFinished;
    }
    void Exit() override { Tell("exit"); }
    RoomTable GetExitProperties() override {
        Tell("leave");
        return {{"Until", 9}};
    }

    bool isFinished = false;
    std::string failing;
    float pause = 0;
    int updates = 0;

private:
    void Tell(const char* what) {
        story += what + std::to_string(id) + " ";
        FailAt(what);
    }
    void FailAt(const char* what) const {
        if (failing == what) throw InvalidOperationException(what);
    }

    const uint8_t id;
    std::string& story;
};

// Two states, one after the other.
class Game : public Component, public IGameListener {
public:
    void Begin() {
        machine = std::make_unique<GameStateMachine>(
            GameStateRouter::Create(1, [] { return uint8_t(2); }).AddRoute(2, [this] { return afterSecond; }),
            this);
        machine->AddState(first);
        machine->AddState(second);
        run = StartRoutine(machine->Run());
    }
    void OnGameInit() override { Tell("begin"); }
    void OnGameFinishedState() override { Tell("end"); }
    void OnGameStateChanged(IGameState& state) override { Tell("changed" + std::to_string(state.GetId())); }

    std::string story;
    std::string failing;
    uint8_t afterSecond = GameStateId::End;
    std::shared_ptr<Step> first = std::make_shared<Step>(1, story);
    std::shared_ptr<Step> second = std::make_shared<Step>(2, story);
    std::unique_ptr<GameStateMachine> machine;
    RoutineHandle run;

private:
    void Tell(const std::string& what) {
        story += what + " ";
        if (!failing.empty() && what.starts_with(failing)) throw InvalidOperationException(what);
    }
};

class GameStateMachineTest : public testing::Test {
protected:
    Ref<Game> Make(Guest& guest) {
        return guest.Do([](RoomClient&) { return Object::MakeWith<Game>("Game"); });
    }
    void Begin(Guest& guest, const Ref<Game>& game) {
        guest.Do([&](RoomClient&) { game->Begin(); });
    }
    void SetState(Guest& guest, uint8_t state) {
        guest.Do([&](RoomClient& client) { client.CurrentRoom()->SetProperties({{"C2", state}}); });
    }

    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    Ref<Game> master = Make(ann);
    Ref<Game> other = Make(bob);
};

TEST_F(GameStateMachineTest, TheMasterPublishesEachStateInOneUpdateAndTheOthersFollow) {
    std::string updates;
    ann.Do([&](RoomClient& client) {
        client.Callbacks.Add([&](RoomCallback callback, const RoomArguments& arguments) {
            if (callback != RoomCallback::RoomPropertiesChanged) return;
            updates += RoomValue(std::any_cast<RoomTable>(arguments[0])).ToText() + " ";
        });
    });
    Begin(bob, other);
    room.Run(500);
    EXPECT_EQ(other->story, "");
    Begin(ann, master);
    EXPECT_EQ(master->story, "init1 enter1 changed1 begin ");
    room.Run(500);
    EXPECT_EQ(other->story, "enter1 changed1 begin ");

    // The new state's first step comes in the next frame, however long the old one's pauses were.
    master->first->isFinished = true;
    master->second->pause = 1000;
    room.Run(500);
    EXPECT_EQ(master->second->updates, 1);
    master->second->pause = 0;
    EXPECT_EQ(other->story, "enter1 changed1 begin exit1 enter2 changed2 ");
    ann.Do([&](RoomClient&) {
        master->second->isFinished = true;
        master->machine->Update();
    });
    room.Run(500);
    EXPECT_EQ(master->story,
              "init1 enter1 changed1 begin leave1 exit1 init2 enter2 changed2 leave2 exit2 changed255 ");
    EXPECT_EQ(other->story, "enter1 changed1 begin exit1 enter2 changed2 exit2 changed255 end ");
    EXPECT_EQ(updates, "{Since: 7, C2: 1} {Until: 9} {Since: 7, C2: 2} {Until: 9} {C2: 255} ");

    // Steps that come after the end do nothing.
    bob.Do([&](RoomClient&) { other->machine->Update(); });
    EXPECT_TRUE(other->story.ends_with("changed255 end "));
}

TEST_F(GameStateMachineTest, AFailureCostsOneCallAndTheMatchGoesOn) {
    for (Guest* guest : {&ann, &bob}) guest->Do([](RoomClient&) { Log::SetEnabled(false); });
    for (const char* failing :
         {"init", "enter", "update", "interval", "finished", "leave", "exit", "begin", "changed", "end"}) {
        SCOPED_TRACE(failing);
        SetState(ann, GameStateId::None);
        room.Run(200);
        const Ref<Game> games[] = {Make(ann), Make(bob)};
        for (const Ref<Game>& game : games) game->failing = game->first->failing = failing;
        games[0]->second->isFinished = true;
        Begin(ann, games[0]);
        Begin(bob, games[1]);
        room.Run(300);
        games[0]->first->isFinished = true;
        room.Run(300);
        for (const Ref<Game>& game : games) {
            EXPECT_TRUE(game->story.ends_with("changed255 end ")) << game->story;
            EXPECT_EQ(game->story.find("enter1"), game->story.rfind("enter1")) << game->story;
        }
    }
}

TEST_F(GameStateMachineTest, WaitsForAStateThatItKnowsAndTellsOnce) {
    SetState(ann, 77);
    room.Run(200);
    auto log = bob.Do([](RoomClient&) { return std::make_unique<CapturedLog>(); });
    Begin(bob, other);
    room.Run(500);
    EXPECT_EQ(other->story, "");
    EXPECT_EQ(log->Count("Can't change game state to 77, is not found"), 1);
    SetState(ann, 2);
    room.Run(500);
    EXPECT_EQ(other->story, "enter2 changed2 begin ");

    // One that comes later is not followed.
    SetState(ann, 78);
    const int updates = other->second->updates;
    room.Run(500);
    EXPECT_EQ(other->machine->CurrentState(), other->second.get());
    EXPECT_GT(other->second->updates, updates);
    bob.Do([&](RoomClient&) { log.reset(); });
}

// The last one has named a state that isn't there, and has gone.
TEST_F(GameStateMachineTest, ANewMasterBeginsWhatNobodyCanEnter) {
    SetState(ann, 77);
    room.Run(200);
    Begin(bob, other);
    room.Run(200);
    ann.Do([](RoomClient& client) { client.LeaveRoom(false); });
    room.Run(500);
    EXPECT_EQ(other->story, "init1 enter1 changed1 begin ");
}

TEST_F(GameStateMachineTest, ANewRunGoesOnSilentlyAndCatchesUp) {
    Begin(ann, master);
    Begin(bob, other);
    room.Run(300);
    bob.Do([&](RoomClient&) { other->StopRoutine(other->run); });
    master->first->isFinished = true;
    room.Run(300);
    EXPECT_EQ(other->story, "enter1 changed1 begin ");
    bob.Do([&](RoomClient&) { other->run = other->StartRoutine(other->machine->Run()); });
    EXPECT_EQ(other->story, "enter1 changed1 begin exit1 enter2 changed2 ");
    // A route back to the same state: only the master enters it anew.
    master->afterSecond = 2;
    master->second->isFinished = true;
    master->story.clear();
    ann.Do([&](RoomClient&) { master->machine->Update(); });
    EXPECT_EQ(master->story, "leave2 exit2 init2 enter2 changed2 ");
    master->second->isFinished = false;
    room.Run(300);
    EXPECT_TRUE(other->story.ends_with("begin exit1 enter2 changed2 "));
}

TEST_F(GameStateMachineTest, WhoHasEndedTheMatchAloneComesBackToTheOthers) {
    Begin(ann, master);
    Begin(bob, other);
    room.Run(300);
    bob.Do([&](RoomClient&) {
        const CapturedLog log;
        other->machine->GoTo(GameStateId::End);
        other->machine->Update();
        EXPECT_EQ(log.Count("error"), 0) << log.Text();
    });
    EXPECT_EQ(other->story, "enter1 changed1 begin exit1 changed255 enter1 changed1 ");
}

TEST(GameStateRouterTest, KnowsOnlyWhatWasRegistered) {
    EXPECT_THROW(GameStateRouter::Create(1, nullptr), ArgumentNullException);
    GameStateRouter router = GameStateRouter::Create(1, [] { return uint8_t(2); });
    EXPECT_EQ(router.RouteNext(GameStateId::None), 1);
    EXPECT_EQ(router.RouteNext(1), 2);
    router.AddRoute(1, [] { return uint8_t(3); });
    EXPECT_EQ(router.RouteNext(1), 3);
    try {
        router.EnsureRouted(2);
        FAIL();
    } catch (const InvalidOperationException& failure) {
        EXPECT_EQ(failure.Message(), "GameState (2) not registered in routing");
    }
}

}  // namespace
}  // namespace game

#pragma once

#include "engine/base/options.h"
#include "modes/game_mode.h"
#include "room/test_room.h"

namespace game {

// A mode for four players, as long as it has no real controller.
class TestController : public Component, public IGameController {
public:
    uint8_t MaxPlayers() const override { return 4; }
};

inline Ref<GameMode> MakeTestMode(const std::string& name = GameModeNames::Defuse) {
    class Setter : public FieldVisitor {
        void VisitReference(const char*, const ReferenceField& field) override {
            field.Set(Object::MakeWith<TestController>("Controller").Get());
        }
    } setter;
    const Ref<GameMode> mode = MakeRef<GameMode>();
    mode->SetName(name);
    mode->VisitFields(setter);
    return mode;
}

// Clients that can find each other in the region "test".
class TestRegion : public TestRoom {
public:
    using TestRoom::TestRoom;

    Guest& AddPlayer(const std::string& name, const std::string& server = "local:hub") {
        Guest& guest = Add(name);
        guest.Do([&](RoomClient&) { Options::Set("room-server", server); });
        return guest;
    }

    // Runs everybody until the task has ended; whether it has succeeded.
    template <class T>
    bool Succeeds(const Task<T>& task) {
        return Until([&] { return task.IsCompleted(); }) && !task.IsFaulted();
    }
    // Runs everybody until a task has ended that should fail, and returns its failure; "no failure"
    // otherwise.
    template <class T>
    std::string FailureOf(const Task<T>& task) {
        if (Succeeds(task)) return "no failure";
        return task.IsCompleted() ? DescribeFailure(task.Failure()) : "still running";
    }
};

}  // namespace game

#pragma once

#include <string>

#include "engine/base/task.h"
#include "engine/objects/component.h"

namespace game {

// Saves statistics: counts for good what the player does in a match, keeps up the connection to the back end
// and their place in the lobby meanwhile, and stores it all when the player leaves. Without a back end nothing
// is counted. Whose account has signed in elsewhere leaves the match.
class StatCollector : public Component {
public:
    void OnCreate() override;
    void OnRemoved() override;
    void OnQuit() override;

private:
    void AddCollectors();
    void OnConnectionFailed();
    void OnGameExit();
    Routine ReconnectRoutine();

    // The lobby with which the player has come; empty without one.
    std::string lobbyId;
    RoutineHandle reconnectRoutine;
    // Once the player has left.
    Task<> stored;
};

}  // namespace game

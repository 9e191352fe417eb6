#pragma once

#include <string>

#include "core/singleton.h"
#include "engine/base/event.h"
#include "engine/base/task.h"

namespace game {

// Counts the match that has just been played for the two-years event. Each match scene has its own.
class EventScoreHelper : public LazySingleton<EventScoreHelper> {
public:
    // Counts the match. Later calls do nothing. The first handler gets a text for the player, the second one
    // the event's score for this match. Neither runs when the event is over, in other modes, or for those who
    // came with a lobby.
    void SaveScore(Action<const std::string&> errorHandler, Action<int> successHandler);
    bool IsCalled() const { return isCalled; }

private:
    Task<> SaveScoreAsync(Action<const std::string&> errorHandler, Action<int> successHandler);

    bool isCalled = false;
};

}  // namespace game

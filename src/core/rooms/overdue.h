#pragma once

#include "engine/objects/loop.h"
#include "room/room_client.h"

namespace game {

// What a player's own client should have ended, such as carrying a flag without a body: its line may have been
// cut, or it doesn't want to. The master ends it for everybody then.
class Overdue {
public:
    // Called each frame. True for the master once `isSo` has held for that many seconds, and again after as many more.
    bool IsDue(bool isSo, float seconds) {
        const float now = Time::Now();
        if (!isSo) since = now;
        if (now - since <= seconds || !RoomClient::Current().IsMaster()) return false;
        since = now;
        return true;
    }

private:
    float since = 0;
};

}  // namespace game

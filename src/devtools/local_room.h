#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/world/base_zone.h"
#include "engine/base/client.h"
#include "room/local_network.h"
#include "room/room_hub.h"

namespace game {

// A room service within the program, and players who have no screen.
class LocalRoom {
public:
    LocalRoom() { network.Open("hub", hub); }
    // Connections look at it until the last client has ended.
    static LocalRoom& Get();

    // The current client plays here, under that name, and steps the others in each of its frames.
    void Enter(const std::string& name);
    // Makes a client of its own, in which the work begins.
    void AddOther(const std::function<void(const std::string& name)>& begin);

private:
    void Connect(const std::string& name);
    void Step(float seconds);

    LocalNetwork network;
    RoomHub hub;
    // Milliseconds by which the room lags behind this client.
    float behind = 0;
    std::vector<std::unique_ptr<Client>> others;
};

// Reads a place such as "X,Y,Z,YAW". ArgumentException for anything else.
SpawnPoint ReadPlace(const std::string& text);

}  // namespace game

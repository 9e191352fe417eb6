#pragma once

#include <chrono>
#include <string>
#include <vector>

#include "bots/room_wishes.h"

namespace game {

class RoomHub;

// A program of its own whose bots play in the rooms of a hub, so that nobody is alone there. It runs at low
// priority and ends with this one, whatever ends it. When it crashes or is ended for its memory, it starts
// again.
//
//     HubSettings rooms;
//     const auto process = std::make_shared<BotProcess>(rooms.address, 8);
//     rooms.watch = [process](const RoomHub& hub) { process->Watch(hub); };
class BotProcess {
public:
    // The hub takes connections at this address. So many play at most.
    BotProcess(std::string address, int limit);
    ~BotProcess();
    BotProcess(const BotProcess&) = delete;

    // Has them come and go. To be called several times a second.
    void Watch(const RoomHub& hub);

    // Whether this program is that one.
    static bool IsThis();
    // All that it does.
    static void Run();

private:
    void Start();
    void End();

    const std::string address;
    // The folder of this program's assets, which may have been chosen.
    const std::string assets;
    int limit;
    std::vector<RoomWish> wishes;
    std::chrono::steady_clock::time_point lastNeeded, lastStart;
    // Where it reads them, and its id, while it runs.
    int input = -1;
    int process = 0;
};

}  // namespace game

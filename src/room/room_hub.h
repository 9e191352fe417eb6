#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "room/room_link.h"

namespace game {

class HubRoom;
class RoomValue;

struct RoomHubOptions {
    // Beyond this many connections a login is refused with DisconnectCause::ServerUserLimit.
    int userLimit = 2000;
    // Only clients of this application are taken; all, when it is empty.
    std::string application = {};
    // Milliseconds of silence after which a connection counts as lost.
    uint32_t disconnectTimeout = 15000;
    // What one client may send for long, in bytes per second. Some hundred more count for each message, and
    // calls, events and players' properties count ten times. Six times this may come at once: at the end of a
    // match its master sends the properties of all players in one message, and a client that was away for some
    // seconds sends all that it has to say.
    uint32_t bytesPerSecond = 64 * 1024;
    // What all rooms together may take in memory, in bytes. Beyond it the greediest one is closed.
    size_t roomMemory = 256 * 1024 * 1024;
    // The seed of random matching.
    uint32_t seed = 1;
};

// The room server: lobbies, matchmaking, and rooms in which everything gets one order for everybody.
//
// It has no thread and no clock of its own; whoever runs it calls Step every RoomHub::stepMs. Everything that
// clients send is checked. A message that makes no sense is dropped with one line in the log, and costs only
// its sender. Those who play come first, and have the same share of the hub's time: whoever asks for more waits.
// Whoever looks for a room takes turns with the others who do.
class RoomHub {
public:
    static constexpr uint32_t stepMs = 10;

    explicit RoomHub(const RoomHubOptions& options = {});
    ~RoomHub();
    RoomHub(const RoomHub&) = delete;

    // Takes a new connection. The address tells whom it comes from; several players may have the same.
    void Accept(std::unique_ptr<RoomLink> link, std::string address);
    // Handles what has arrived and sends what follows from it. Time is in milliseconds and may wrap.
    void Step(uint32_t now);

    // Raises an event of the hub itself for everybody in a room. False when there is no such room.
    bool RaiseEvent(std::string_view room, uint8_t code, const RoomValue& content);

    int UserCount() const;
    int RoomCount() const;
    // All rooms, the oldest first. Valid until the next step.
    std::vector<const HubRoom*> Rooms() const;

private:
    struct State;
    std::unique_ptr<State> state;
};

}  // namespace game

#pragma once

#include <memory>
#include <string>

namespace game {

class RoomHub;

// Where a hub takes connections over UDP. It outlives the hub.
class UdpDoor {
public:
    // Throws InvalidOperationException when the address is taken or isn't this machine's. Port 0 takes a free
    // one.
    UdpDoor(const std::string& address, int port, int maxConnections);
    ~UdpDoor();

    int Port() const;
    // Sends what the hub has queued and takes what has arrived, new connections included. Doesn't wait.
    void Exchange(RoomHub& hub);
    // Bytes that have gone out in all, those of UDP itself left out.
    size_t BytesSent() const;

private:
    friend class UdpDoorLink;
    struct State;
    std::unique_ptr<State> state;
};

}  // namespace game

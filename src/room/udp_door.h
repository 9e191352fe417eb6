#pragma once

#include <memory>
#include <string>

namespace game {

class RoomHub;

// What has gone over a door in all. Bytes are those of the packets, without the 28 that IP and UDP add to
// each.
struct UdpTraffic {
    uint64_t packetsSent = 0;
    uint64_t bytesSent = 0;
    uint64_t packetsReceived = 0;
    uint64_t bytesReceived = 0;
};

// The UDP socket at which a hub takes connections. It outlives the hub.
class UdpDoor {
public:
    // Throws InvalidOperationException when the address is taken or isn't this machine's. Port 0 takes a free
    // one.
    UdpDoor(const std::string& address, int port, int maxConnections);
    ~UdpDoor();

    int Port() const;
    // Waits until something arrives, or that long.
    void Wait(int milliseconds);
    // Hands the hub what has arrived, new connections included. Doesn't wait.
    void Receive(RoomHub& hub);
    // Puts on the way what the hub has sent.
    void Send();
    const UdpTraffic& Traffic() const;

private:
    friend class UdpDoorLink;
    struct State;
    std::unique_ptr<State> state;
};

}  // namespace game

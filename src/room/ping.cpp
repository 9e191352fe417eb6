#include "room/ping.h"

#include <thread>

#include "room/enet_packets.h"

namespace game {

namespace {

// Milliseconds. Nobody plays on a server that is slower.
constexpr uint32_t longestTime = 3000;
// Between two looks whether anybody still wants to know.
constexpr uint32_t lookTime = 50;

// The first answer of a connection, which is then given up. Negative without one.
int Measure(const std::string& name, int port, const std::shared_ptr<std::atomic<int>>& wanted) {
    ENetAddress address{};
    if (enet_address_set_host(&address, name.c_str()) != 0 || wanted.use_count() == 1) return -1;
    address.port = uint16_t(port);
    ENetHost* host = enet_host_create(nullptr, 1, enetChannels, 0, 0);
    if (!host) return -1;
    int time = -1;
    const uint32_t start = EnetTime();
    ENetPeer* peer = enet_host_connect(host, &address, enetChannels, 0);
    while (peer && time < 0 && wanted.use_count() > 1 && EnetTime() - start < longestTime) {
        ENetEvent event;
        if (enet_host_service(host, &event, lookTime) <= 0) continue;
        if (event.type != ENET_EVENT_TYPE_CONNECT) break;
        time = int(EnetTime() - start);
    }
    if (peer) enet_peer_disconnect_now(peer, 0);
    enet_host_destroy(host);
    return time;
}

}  // namespace

Ping::Ping(const std::string& address, int port) {
    StartEnet();
    // Looking up the name can take long, and nobody shall wait for it.
    std::thread([address, port, time = time] { *time = Measure(address, port, time); }).detach();
}

}  // namespace game

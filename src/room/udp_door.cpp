#include "room/udp_door.h"

#include <vector>

#include "engine/base/error.h"
#include "room/enet_packets.h"
#include "room/room_hub.h"
#include "room/room_link.h"

namespace game {

namespace {

// No client has anything longer to say; what is under way counts as memory taken.
constexpr size_t maxPacket = 512 * 1024;
constexpr size_t maxWaiting = 1024 * 1024;

}  // namespace

struct UdpDoor::State {
    ENetHost* host = nullptr;
    // Unconfirmed bytes by peer.
    std::vector<size_t> backlog;
    size_t sentBefore = 0;

    size_t& BacklogOf(const ENetPeer& peer) { return backlog[size_t(&peer - host->peers)]; }
};

class UdpDoorLink : public RoomLink {
public:
    UdpDoorLink(UdpDoor::State& door, ENetPeer& peer) : door(door), peer(&peer) { peer.data = this; }
    ~UdpDoorLink() override {
        for (size_t i = taken; i < received.size(); ++i) enet_packet_destroy(received[i]);
        if (!peer) return;
        peer->data = nullptr;
        enet_peer_disconnect_later(peer, 0);
    }

    State GetState() override { return peer || !received.empty() ? State::Open : State::Closed; }
    uint32_t Silence() override { return peer ? SilenceOf(*peer, openTime) : 0; }
    size_t Backlog() override { return peer ? door.BacklogOf(*peer) : 0; }

    void Send(std::span<const uint8_t> bytes, bool reliable) override {
        if (!peer) return;
        ENetPacket* packet = MakePacket(bytes, reliable);
        size_t& backlog = door.BacklogOf(*peer);
        backlog += bytes.size();
        packet->userData = &backlog;
        packet->freeCallback = [](ENetPacket* sent) {
            *static_cast<size_t*>(sent->userData) -= sent->dataLength;
        };
        SendPacket(*peer, packet);
    }
    bool Receive(std::vector<uint8_t>& packet, bool& reliable) override {
        if (received.empty()) return false;
        ENetPacket* next = received[taken++];
        if (taken == received.size()) {
            received.clear();
            taken = 0;
        }
        packet.assign(next->data, next->data + next->dataLength);
        reliable = next->flags & ENET_PACKET_FLAG_RELIABLE;
        enet_packet_destroy(next);
        return true;
    }

    void Take(ENetPacket* packet) { received.push_back(packet); }
    void Lose() { peer = nullptr; }

private:
    UdpDoor::State& door;
    ENetPeer* peer;
    const uint32_t openTime = enet_time_get();
    std::vector<ENetPacket*> received;
    size_t taken = 0;
};

UdpDoor::UdpDoor(const std::string& address, int port, int maxConnections)
    : state(std::make_unique<State>()) {
    StartEnet();
    ENetAddress place{};
    place.port = uint16_t(port);
    if (enet_address_set_host(&place, address.c_str()) == 0) {
        state->host = enet_host_create(&place, size_t(maxConnections), enetChannels, 0, 0);
    }
    if (!state->host)
        throw InvalidOperationException("Can't take connections at " + address + ":" + std::to_string(port));
    state->host->maximumPacketSize = maxPacket;
    state->host->maximumWaitingData = maxWaiting;
    state->backlog.resize(state->host->peerCount);
}

UdpDoor::~UdpDoor() {
    if (!state->host) return;
    // What links have left to be said, their goodbye at the least.
    enet_host_flush(state->host);
    for (size_t i = 0; i < state->host->peerCount; ++i) enet_peer_disconnect_now(&state->host->peers[i], 0);
    enet_host_destroy(state->host);
}

int UdpDoor::Port() const {
    return state->host->address.port;
}

size_t UdpDoor::BytesSent() const {
    return state->host->totalSentData;
}

void UdpDoor::Exchange(RoomHub& hub) {
    ENetEvent event;
    while (enet_host_service(state->host, &event, 0) > 0) {
        UdpDoorLink* link = static_cast<UdpDoorLink*>(event.peer->data);
        if (event.type == ENET_EVENT_TYPE_CONNECT) {
            PreparePeer(*event.peer);
            hub.Accept(std::make_unique<UdpDoorLink>(*state, *event.peer));
        } else if (event.type == ENET_EVENT_TYPE_DISCONNECT) {
            if (link) link->Lose();
            event.peer->data = nullptr;
        } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
            if (link) {
                link->Take(event.packet);
            } else {
                enet_packet_destroy(event.packet);
            }
        }
    }
}

}  // namespace game

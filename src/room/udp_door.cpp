#include "room/udp_door.h"

#include <netinet/in.h>
#include <sys/socket.h>

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "engine/base/error.h"
#include "room/enet_packets.h"
#include "room/room_hub.h"
#include "room/room_link.h"
#include "room/room_protocol.h"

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
    UdpTraffic traffic;

    void Count();
    // Packets that go out together, their bytes in a row.
    struct Loose {
        size_t begin = 0, size = 0;
        sockaddr_in place{};
    };
    std::vector<uint8_t> looseBytes;
    std::vector<Loose> loose;

    void Add(const ENetPeer& peer, std::span<const uint8_t> bytes);
    void SendLoose();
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
        // What goes out with a message shares its packet.
        if (reliable) hasMessages = true;
        if (!hasMessages && bytes.size() <= fullPacket) return door.Add(*peer, bytes);
        ENetPacket* packet = MakePacket(bytes, reliable);
        size_t& backlog = door.BacklogOf(*peer);
        backlog += bytes.size();
        packet->userData = &backlog;
        packet->freeCallback = [](ENetPacket* sent) {
            *static_cast<size_t*>(sent->userData) -= sent->dataLength;
        };
        SendPacket(*peer, packet);
    }
    void Flush() override { hasMessages = false; }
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
    // Since the last flush.
    bool hasMessages = false;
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

const UdpTraffic& UdpDoor::Traffic() const {
    return state->traffic;
}

void UdpDoor::State::Count() {
    // The library's own counts are short.
    traffic.packetsSent += std::exchange(host->totalSentPackets, 0);
    traffic.bytesSent += std::exchange(host->totalSentData, 0);
    traffic.packetsReceived += std::exchange(host->totalReceivedPackets, 0);
    traffic.bytesReceived += std::exchange(host->totalReceivedData, 0);
}

void UdpDoor::State::Add(const ENetPeer& peer, std::span<const uint8_t> bytes) {
    Loose& packet = loose.emplace_back();
    packet.begin = looseBytes.size();
    packet.size = sizeof(LoosePacketHead) + bytes.size();
    packet.place.sin_family = AF_INET;
    packet.place.sin_addr.s_addr = peer.address.host;
    packet.place.sin_port = htons(peer.address.port);
    const LoosePacketHead head(peer);
    const uint8_t* const first = reinterpret_cast<const uint8_t*>(&head);
    looseBytes.insert(looseBytes.end(), first, first + sizeof head);
    looseBytes.insert(looseBytes.end(), bytes.begin(), bytes.end());
    ++traffic.packetsSent;
    traffic.bytesSent += packet.size;
}

void UdpDoor::State::SendLoose() {
    std::array<mmsghdr, 64> packets{};
    std::array<iovec, packets.size()> parts;
    for (size_t done = 0; done < loose.size();) {
        const size_t count = std::min(packets.size(), loose.size() - done);
        for (size_t i = 0; i < count; ++i) {
            Loose& next = loose[done + i];
            parts[i] = {looseBytes.data() + next.begin, next.size};
            packets[i].msg_hdr = {.msg_name = &next.place,
                                  .msg_namelen = sizeof next.place,
                                  .msg_iov = &parts[i],
                                  .msg_iovlen = 1};
        }
        // It stops at one that can't be sent. That one counts as lost on the way, and the others go on.
        const int sent = sendmmsg(host->socket, packets.data(), unsigned(count), MSG_NOSIGNAL);
        done += size_t(std::max(sent, 1));
    }
    loose.clear();
    looseBytes.clear();
}

void UdpDoor::Send() {
    enet_host_flush(state->host);
    state->SendLoose();
    state->Count();
}

void UdpDoor::Wait(int milliseconds) {
    enet_uint32 condition = ENET_SOCKET_WAIT_RECEIVE;
    enet_socket_wait(state->host->socket, &condition, enet_uint32(milliseconds));
}

void UdpDoor::Receive(RoomHub& hub) {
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

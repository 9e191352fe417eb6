#include "room/udp_door.h"

#include <netinet/in.h>
#include <sys/socket.h>

#include <algorithm>
#include <array>
#include <deque>
#include <map>
#include <span>
#include <utility>
#include <vector>

#include "engine/base/error.h"
#include "engine/base/worked_time.h"
#include "room/enet_packets.h"
#include "room/hub_packets.h"
#include "room/room_hub.h"
#include "room/room_link.h"
#include "room/room_protocol.h"

namespace game {

namespace {

// The longest message with what stands before it, and the bytes of one client that may wait for others before them.
constexpr size_t maxPacket = maxMessageUp + 100;
constexpr size_t maxWaiting = 1024 * 1024;
// The pieces of the longest message on the narrowest line.
constexpr size_t mostFragments = maxPacket / 500;
// What may wait here for all clients and for the hub together, by the number of places: beyond it the greediest
// client of the greediest address is cut off. The library looks through much of it each time that it sends.
constexpr size_t waitingByPlace = 32 * 1024;
// Milliseconds between two looks at all connections.
constexpr uint32_t lookInterval = 100;
// Milliseconds of silence after which nobody is there to hear a goodbye.
constexpr uint32_t lostTime = 3000;
// Bytes that may arrive while a busy computer has the hub wait.
constexpr int receiveBuffer = 4 * 1024 * 1024;
// Milliseconds of the processor's time after which the hub goes on with its other work, however much is sent to it.
constexpr int receiveTime = 10;
// Milliseconds of it that one client may take at once beyond an equal share. What it sends then is dropped, as if it got
// lost on the way, until the others could have had as much.
constexpr double mostOvertime = 5;
// Milliseconds that one packet counts at most. An honest one takes some thousandths, but the computer may be held up just
// then, and whoever had sent it would be unheard for seconds.
constexpr double mostForPacket = 3;
// Packets of one client that may wait for an earlier one that got lost or for the hub to confirm them, and those that it
// may leave unconfirmed for long: the library goes through all of them whenever the client sends something.
constexpr int mostHeldBack = 500, mostUnconfirmed = 1000;
// Bytes of a reliable packet that shares one with others, and how many of them one client may leave
// unconfirmed.
constexpr size_t longestKept = 1000;
constexpr size_t maxKept = 64;
// How many packets a reliable part travels in before the hub waits for the client to confirm it.
constexpr int timesSent = 3;
// Milliseconds that a client may take to confirm them, beside the way there and back: it does so with what it
// sends anyway, fifteen times a second.
constexpr uint32_t confirmTime = 150;

bool IsLonger(ENetList& list, int most) {
    int count = 0;
    for (auto each = enet_list_begin(&list); each != enet_list_end(&list); each = enet_list_next(each)) {
        if (++count > most) return true;
    }
    return false;
}

// Whether a packet begins others of more pieces than a message has. The library believes that, and takes memory and time
// for each piece: a single packet full of those would stop the hub for a tenth of a second.
bool HasEndlessFragments(const ENetHost& host) {
    const std::span<const uint8_t> packet(host.receivedData, host.receivedDataLength);
    if (packet.size() < 2) return false;
    const bool hasTime = (packet[0] << 8) & ENET_PROTOCOL_HEADER_FLAG_SENT_TIME;
    for (size_t at = hasTime ? 4 : 2; at < packet.size();) {
        const auto& command = reinterpret_cast<const ENetProtocol&>(packet[at]);
        const uint8_t kind = command.header.command & ENET_PROTOCOL_COMMAND_MASK;
        // There the library stops as well.
        if (kind == ENET_PROTOCOL_COMMAND_NONE || kind >= ENET_PROTOCOL_COMMAND_COUNT) return false;
        at += enet_protocol_command_size(kind);
        if (at > packet.size()) return false;
        if (kind == ENET_PROTOCOL_COMMAND_SEND_RELIABLE) {
            at += ntohs(command.sendReliable.dataLength);
        } else if (kind == ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE) {
            at += ntohs(command.sendUnreliable.dataLength);
        } else if (kind == ENET_PROTOCOL_COMMAND_SEND_UNSEQUENCED) {
            at += ntohs(command.sendUnsequenced.dataLength);
        } else if (kind == ENET_PROTOCOL_COMMAND_SEND_FRAGMENT ||
                   kind == ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE_FRAGMENT) {
            if (ntohl(command.sendFragment.fragmentCount) > mostFragments) return true;
            at += ntohs(command.sendFragment.dataLength);
        }
    }
    return false;
}

// Who sent the packet that the host has just received; null when they aren't connected.
ENetPeer* FindSender(const ENetHost& host) {
    if (host.receivedDataLength < 2) return nullptr;
    const size_t number =
        size_t(host.receivedData[0] << 8 | host.receivedData[1]) & ENET_PROTOCOL_MAXIMUM_PEER_ID;
    if (number >= host.peerCount) return nullptr;
    ENetPeer& peer = host.peers[number];
    const ENetAddress& from = host.receivedAddress;
    const bool isTheirs = peer.address.host == from.host && peer.address.port == from.port;
    return isTheirs && peer.state >= ENET_PEER_STATE_CONNECTED ? &peer : nullptr;
}

// Whether the library would search too long for what comes from this client. They count as silent soon.
bool IsCostly(ENetPeer& peer) {
    if (IsLonger(peer.sentReliableCommands, mostUnconfirmed) || IsLonger(peer.acknowledgements, mostHeldBack))
        return true;
    return std::ranges::any_of(std::span(peer.channels, peer.channelCount), [](ENetChannel& channel) {
        return IsLonger(channel.incomingReliableCommands, mostHeldBack) ||
               IsLonger(channel.incomingUnreliableCommands, mostHeldBack);
    });
}

}  // namespace

struct UdpDoor::State {
    ENetHost* host = nullptr;
    // Unconfirmed bytes by peer.
    std::vector<size_t> backlog;
    UdpTraffic traffic;
    // Packets that go out together, without the library.
    struct Loose {
        std::vector<uint8_t> bytes;
        sockaddr_in place;
    };
    std::vector<Loose> loose;
    uint32_t lastLook = 0;
    size_t nextLook = 0;
    // The processor's time that packets have taken beyond their sender's share, by peer.
    std::vector<double> overtime;
    // WorkedMilliseconds when the last packet came, and who sent it, while the library works on it.
    double time = 0;
    ENetPeer* heard = nullptr;
    // The door that receives on this thread.
    static inline thread_local State* receiving = nullptr;

    // Does what is due now and then.
    void Look();
    void FreePlaces();
    void Count();
    void AddLoose(const ENetPeer& peer, std::vector<uint8_t> packet);
    void SendLoose();
    // Begins a step, in which all have the same share of the time.
    void ShareTime();
    bool MayHear(ENetPeer* sender);
    size_t& BacklogOf(const ENetPeer& peer) { return backlog[size_t(&peer - host->peers)]; }
    double& OvertimeOf(const ENetPeer& peer) { return overtime[size_t(&peer - host->peers)]; }
    // The bytes that wait for a client to confirm them, and those of its own that the hub hasn't taken yet.
    size_t WaitingOf(const ENetPeer& peer);
    void LimitWaiting();
    bool HasArrived(int milliseconds);
};

class UdpDoorLink : public RoomLink {
public:
    UdpDoorLink(UdpDoor::State& door, ENetPeer& peer) : door(door), peer(&peer) { peer.data = this; }
    ~UdpDoorLink() override {
        if (!peer) return;
        peer->data = nullptr;
        if (Silence() > lostTime) {
            enet_peer_disconnect_now(peer, 0);
            return;
        }
        for (const Kept& message : kept) SendSurely(message.number, message.bytes);
        // The library gives up on whoever doesn't answer any more, and has the place for somebody else.
        enet_peer_timeout(peer, 0, 0, 0);
        enet_peer_disconnect_later(peer, 0);
    }

    State GetState() override { return peer || !received.empty() ? State::Open : State::Closed; }
    uint32_t Silence() override { return peer ? SilenceOf(*peer, openTime) : 0; }

    void Send(std::span<const uint8_t> bytes, bool reliable) override {
        if (!peer) return;
        if (!reliable) {
            if (bytes.size() <= fullPacket) return AddPart(0, bytes);
            return SendPacket(*peer, MakePacket(bytes, false));
        }
        ++lastNumber;
        if (bytes.size() > longestKept || kept.size() == maxKept) return SendSurely(lastNumber, bytes);
        kept.push_back({lastNumber, door.host->serviceTime, 0, {bytes.begin(), bytes.end()}});
        AddPart(lastNumber, bytes);
    }

    void Flush() override {
        if (!peer) return;
        const bool isSending = !parts.empty();
        size_t late = 0;
        for (size_t i = 0; peer && i < kept.size(); ++i) {
            Kept& message = kept[i];
            if (door.host->serviceTime - message.time > peer->roundTripTime + confirmTime) {
                SendSurely(message.number, message.bytes);
                late = i + 1;
            } else if (isSending && message.timesSent < timesSent) {
                if (message.timesSent++ > 0) AddPart(message.number, message.bytes);
            }
        }
        Forget(late);
        SendParts();
    }

    bool Receive(std::vector<uint8_t>& packet, bool& reliable) override {
        if (received.empty()) return false;
        packet = std::move(received.front().bytes);
        reliable = received.front().isReliable;
        received.pop_front();
        receivedBytes -= packet.size() + sizeof(Arrived);
        return true;
    }
    size_t ReceivedBytes() const { return receivedBytes; }

    // Begins with its number if it's reliable, else with what the client has heard and copies of what it
    // said.
    void Take(const ENetPacket& packet) {
        RoomReader reader({packet.data, packet.dataLength});
        const bool isReliable = packet.flags & ENET_PACKET_FLAG_RELIABLE;
        bool isNew = true;
        if (isReliable) {
            const uint32_t number = reader.Fixed();
            isNew = number > lastHeard;
            lastHeard = std::max(lastHeard, number);
        } else {
            Confirm(reader.Fixed());
            while (const uint32_t number = reader.Number()) {
                const std::span<const uint8_t> bytes = reader.Bytes();
                if (bytes.empty() || number != lastHeard + 1) continue;
                lastHeard = number;
                AddReceived(bytes, true);
            }
        }
        if (isNew && reader.Left() > 0) AddReceived(reader.Rest(), isReliable);
    }
    // The connection is gone; the hub still takes what has arrived.
    void Lose() { peer = nullptr; }
    void CutOff() {
        Lose();
        received.clear();
    }

private:
    // A reliable packet that the client hasn't confirmed yet.
    struct Kept {
        uint32_t number;
        uint32_t time;
        int timesSent;
        std::vector<uint8_t> bytes;
    };
    struct Arrived {
        std::vector<uint8_t> bytes;
        bool isReliable;
    };

    void AddReceived(std::span<const uint8_t> bytes, bool isReliable) {
        received.push_back({{bytes.begin(), bytes.end()}, isReliable});
        receivedBytes += bytes.size() + sizeof(Arrived);
    }
    void AddPart(uint32_t number, std::span<const uint8_t> bytes) {
        if (parts.size() + bytes.size() > fullPacket) SendParts();
        RoomWriter writer(parts);
        if (parts.empty()) {
            parts.reserve(fullPacket);
            writer.Raw(HubPacketHead(*peer).bytes);
        }
        writer.Number(number);
        writer.Bytes(bytes);
    }
    void SendParts() {
        if (peer && !parts.empty()) door.AddLoose(*peer, std::exchange(parts, {}));
    }
    // May end the connection.
    void SendSurely(uint32_t number, std::span<const uint8_t> bytes) {
        if (!peer) return;
        std::vector<uint8_t> numbered;
        RoomWriter writer(numbered);
        writer.Fixed(number);
        writer.Raw(bytes);
        ENetPacket* packet = MakePacket(numbered, true);
        size_t& backlog = door.BacklogOf(*peer);
        backlog += numbered.size();
        packet->userData = &backlog;
        packet->freeCallback = [](ENetPacket* sent) {
            *static_cast<size_t*>(sent->userData) -= sent->dataLength;
        };
        // The library's limit is for both ways, but a whole room is longer than what a client may say.
        door.host->maximumPacketSize = maxMessageDown;
        SendPacket(*peer, packet);
        door.host->maximumPacketSize = maxPacket;
        // Only then can it be too much for all together.
        if (backlog > waitingByPlace) door.LimitWaiting();
    }
    // All up to this number have arrived.
    void Confirm(uint32_t number) {
        size_t count = 0;
        while (count < kept.size() && kept[count].number <= number) ++count;
        Forget(count);
    }
    // The first ones.
    void Forget(size_t count) { kept.erase(kept.begin(), kept.begin() + ptrdiff_t(count)); }

    UdpDoor::State& door;
    ENetPeer* peer;
    const uint32_t openTime = EnetTime();
    // The packets that wait for the hub, what they take in memory, and the last reliable one's number.
    std::deque<Arrived> received;
    size_t receivedBytes = 0;
    uint32_t lastHeard = 0;
    // The parts of the next packet.
    std::vector<uint8_t> parts;
    uint32_t lastNumber = 0;
    std::vector<Kept> kept;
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
    // 1 drops the packet.
    state->host->intercept = [](ENetHost* host, ENetEvent*) {
        return State::receiving->MayHear(FindSender(*host)) && !HasEndlessFragments(*host) ? 0 : 1;
    };
    // Many players can come from one address, behind the same router, but not take all places.
    state->host->duplicatePeers = std::max<size_t>(state->host->peerCount / 2, 1);
    enet_socket_set_option(state->host->socket, ENET_SOCKOPT_RCVBUF, receiveBuffer);
    state->backlog.resize(state->host->peerCount);
    state->overtime.resize(state->host->peerCount);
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

void UdpDoor::State::Look() {
    if (host->serviceTime - lastLook < lookInterval) return;
    lastLook = host->serviceTime;
    FreePlaces();
    LimitWaiting();
    for (ENetPeer& peer : std::span(host->peers, host->peerCount)) {
        if (peer.data) KeepTrying(peer);
    }
}

// Connections that are never finished keep nobody out: they take a quarter of what is left, and then the
// oldest ones give way. Places are filled in their order, so that is the order of their age as well.
void UdpDoor::State::FreePlaces() {
    const std::span<ENetPeer> peers(host->peers, host->peerCount);
    const auto isUnfinished = [](const ENetPeer& peer) {
        return peer.state == ENET_PEER_STATE_ACKNOWLEDGING_CONNECT;
    };
    size_t unfinished = size_t(std::ranges::count_if(peers, isUnfinished));
    const size_t free = size_t(std::ranges::count(peers, ENET_PEER_STATE_DISCONNECTED, &ENetPeer::state));
    for (const size_t most = (free + unfinished) / 4 + 1; unfinished > most;) {
        ENetPeer& peer = peers[nextLook++ % peers.size()];
        if (!isUnfinished(peer)) continue;
        enet_peer_reset(&peer);
        --unfinished;
    }
}

void UdpDoor::State::Count() {
    // The library's own counts are short.
    traffic.packetsSent += std::exchange(host->totalSentPackets, 0);
    traffic.bytesSent += std::exchange(host->totalSentData, 0);
    traffic.packetsReceived += std::exchange(host->totalReceivedPackets, 0);
    traffic.bytesReceived += std::exchange(host->totalReceivedData, 0);
}

void UdpDoor::State::AddLoose(const ENetPeer& peer, std::vector<uint8_t> packet) {
    ++traffic.packetsSent;
    traffic.bytesSent += packet.size();
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = peer.address.host;
    place.sin_port = htons(peer.address.port);
    loose.push_back({std::move(packet), place});
}

size_t UdpDoor::State::WaitingOf(const ENetPeer& peer) {
    const auto* link = static_cast<const UdpDoorLink*>(peer.data);
    return BacklogOf(peer) + peer.totalWaitingData + (link ? link->ReceivedBytes() : 0);
}

void UdpDoor::State::LimitWaiting() {
    const std::span<ENetPeer> peers(host->peers, host->peerCount);
    for (;;) {
        size_t all = 0;
        for (const ENetPeer& peer : peers) all += WaitingOf(peer);
        if (all <= host->peerCount * waitingByPlace) return;
        // Many connections from one address count together: else whoever has them would have others cut off.
        std::map<uint32_t, size_t> byAddress;
        for (const ENetPeer& peer : peers) byAddress[peer.address.host] += WaitingOf(peer);
        ENetPeer& greediest = *std::ranges::max_element(peers, {}, [&](const ENetPeer& peer) {
            return std::pair(byAddress[peer.address.host], WaitingOf(peer));
        });
        if (greediest.data) static_cast<UdpDoorLink*>(greediest.data)->CutOff();
        greediest.data = nullptr;
        enet_peer_timeout(&greediest, 0, 0, 0);
        enet_peer_disconnect(&greediest, 0);
        // The library lets go of the packets, and still counts them.
        greediest.totalWaitingData = 0;
    }
}

void UdpDoor::State::SendLoose() {
    std::array<mmsghdr, 64> packets{};
    std::array<iovec, packets.size()> parts;
    for (size_t done = 0; done < loose.size();) {
        const size_t count = std::min(packets.size(), loose.size() - done);
        for (size_t i = 0; i < count; ++i) {
            Loose& next = loose[done + i];
            parts[i] = {next.bytes.data(), next.bytes.size()};
            packets[i].msg_hdr = {.msg_name = &next.place,
                                  .msg_namelen = sizeof next.place,
                                  .msg_iov = &parts[i],
                                  .msg_iovlen = 1};
        }
        // The call stops at a packet that can't be sent. That one counts as lost on the way, and the others
        // go on.
        const int sent = sendmmsg(host->socket, packets.data(), unsigned(count), MSG_NOSIGNAL);
        done += size_t(std::max(sent, 1));
    }
    loose.clear();
}

void UdpDoor::Send() {
    enet_host_flush(state->host);
    state->SendLoose();
    state->Count();
}

bool UdpDoor::State::HasArrived(int milliseconds) {
    enet_uint32 condition = ENET_SOCKET_WAIT_RECEIVE;
    enet_socket_wait(host->socket, &condition, enet_uint32(milliseconds));
    return condition == ENET_SOCKET_WAIT_RECEIVE;
}

void UdpDoor::Wait(int milliseconds) {
    state->HasArrived(milliseconds);
}

void UdpDoor::State::ShareTime() {
    receiving = this;
    time = WorkedMilliseconds();
    const double share = double(receiveTime) / double(std::max<size_t>(host->connectedPeers, 1));
    for (double& each : overtime) each = std::max(each - share, 0.0);
}

bool UdpDoor::State::MayHear(ENetPeer* sender) {
    // Nobody's time to be measured.
    if (!heard && !sender) return true;
    const double before = std::exchange(time, WorkedMilliseconds());
    if (heard) OvertimeOf(*heard) += std::min(time - before, mostForPacket);
    heard = sender;
    return !sender || (OvertimeOf(*sender) < mostOvertime && !IsCostly(*sender));
}

void UdpDoor::Receive(RoomHub& hub) {
    KeepEnetTime();
    state->Look();
    state->ShareTime();
    ENetEvent event;
    for (const double end = state->time + receiveTime; state->time < end;) {
        // What the library does before the next packet is for everybody.
        state->heard = nullptr;
        if (enet_host_service(state->host, &event, 0) <= 0) {
            // The library also stops at a packet without bytes and at one that is too long, which anybody can send.
            if (!state->HasArrived(0)) break;
            state->time = WorkedMilliseconds();
            continue;
        }
        UdpDoorLink* link = static_cast<UdpDoorLink*>(event.peer->data);
        if (event.type == ENET_EVENT_TYPE_CONNECT) {
            PreparePeer(*event.peer);
            state->OvertimeOf(*event.peer) = 0;
            hub.Accept(std::make_unique<UdpDoorLink>(*state, *event.peer),
                       std::to_string(event.peer->address.host));
        } else if (event.type == ENET_EVENT_TYPE_DISCONNECT) {
            if (link) link->Lose();
            event.peer->data = nullptr;
        } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
            if (link) link->Take(*event.packet);
            enet_packet_destroy(event.packet);
        }
    }
}

}  // namespace game

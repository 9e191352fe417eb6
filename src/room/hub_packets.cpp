#include "room/hub_packets.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "room/enet_packets.h"
#include "room/room_protocol.h"

namespace game {

namespace {

// Beside the library's own two.
constexpr uint8_t looseChannel = enetChannels;
// More than a hub sends without being told that they arrive.
constexpr size_t maxEarly = 256;
// Bytes of a reliable packet that a client repeats, and how often it does.
constexpr size_t longestRepeated = 500;
constexpr int timesRepeated = 2;

int Intercept(ENetHost* host, ENetEvent* event) {
    ENetPeer& peer = host->peers[0];
    const std::span<const uint8_t> packet(host->receivedData, host->receivedDataLength);
    const HubPacketHead head(peer);
    const ENetAddress& from = host->receivedAddress;
    if (!event || peer.state != ENET_PEER_STATE_CONNECTED || from.host != peer.address.host ||
        from.port != peer.address.port || packet.size() <= head.bytes.size() ||
        !std::equal(head.bytes.begin(), head.bytes.end(), packet.begin()))
        return 0;
    const std::span<const uint8_t> parts = packet.subspan(head.bytes.size());
    event->type = ENET_EVENT_TYPE_RECEIVE;
    event->peer = &peer;
    event->channelID = looseChannel;
    event->packet = enet_packet_create(parts.data(), parts.size(), 0);
    return 1;
}

}  // namespace

HubPacketHead::HubPacketHead(const ENetPeer& peer) {
    std::memcpy(&bytes[1], &peer.connectID, bytes.size() - 1);
}

void HubPackets::Prepare(ENetHost& host) {
    host.intercept = Intercept;
}

void HubPackets::Take(const ENetEvent& event) {
    RoomReader reader({event.packet->data, event.packet->dataLength});
    if (event.channelID == looseChannel) {
        while (!reader.AtEnd()) {
            const uint32_t number = reader.Number();
            const std::span<const uint8_t> bytes = reader.Bytes();
            // The library brings it again.
            const bool isTooEarly = number > last + 1 && early.size() >= maxEarly;
            if (reader.Ok() && !isTooEarly) Take(number, bytes);
        }
    } else {
        const uint32_t number = event.packet->flags & ENET_PACKET_FLAG_RELIABLE ? reader.Fixed() : 0;
        if (reader.Ok()) Take(number, reader.Rest());
    }
    enet_packet_destroy(event.packet);
}

void HubPackets::Take(uint32_t number, std::span<const uint8_t> bytes) {
    if (number == 0) return ready.push_back({{bytes.begin(), bytes.end()}, false});
    // This packet has come before.
    if (number <= last) return;
    early.try_emplace(number, bytes.begin(), bytes.end());
    while (!early.empty() && early.begin()->first == last + 1) {
        ready.push_back({std::move(early.begin()->second), true});
        early.erase(early.begin());
        ++last;
    }
}

bool HubPackets::Next(std::vector<uint8_t>& packet, bool& reliable) {
    if (ready.empty()) return false;
    packet.swap(ready.front().bytes);
    reliable = ready.front().reliable;
    ready.pop_front();
    return true;
}

void HubPackets::Send(ENetPeer& peer, std::span<const uint8_t> bytes, bool reliable) {
    std::vector<uint8_t> packet;
    RoomWriter writer(packet);
    if (reliable) {
        writer.Fixed(++lastSaid);
        if (bytes.size() <= longestRepeated) said.push_back({lastSaid, 0, {bytes.begin(), bytes.end()}});
    } else {
        writer.Fixed(last);
        confirmed = last;
        for (const Said& message : said) {
            if (hasRepeated || message.age == 0 ||
                packet.size() + message.bytes.size() + bytes.size() > fullPacket)
                break;
            writer.Number(message.number);
            writer.Bytes(message.bytes);
        }
        writer.Number(0);
        hasRepeated = true;
    }
    writer.Raw(bytes);
    SendPacket(peer, MakePacket(packet, reliable));
}

void HubPackets::Finish(ENetPeer& peer) {
    const bool isRepeating = !said.empty() && said.front().age > 0;
    if (confirmed != last || (isRepeating && !hasRepeated)) Send(peer, {}, false);
    hasRepeated = false;
    for (Said& message : said) ++message.age;
    std::erase_if(said, [](const Said& message) { return message.age > timesRepeated; });
}

}  // namespace game

#include "room/enet_packets.h"

#include <mutex>

namespace game {

void StartEnet() {
    static std::once_flag once;
    std::call_once(once, enet_initialize);
}

void PreparePeer(ENetPeer& peer) {
    constexpr uint32_t anHour = 60 * 60 * 1000;
    enet_peer_timeout(&peer, 64, anHour, anHour);
    // It would drop states whenever the round trip time goes up and down.
    enet_peer_throttle_configure(&peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_ACCELERATION, 0);
}

uint32_t SilenceOf(const ENetPeer& peer, uint32_t openTime) {
    // None of a new peer's confirmations has been counted yet.
    return enet_time_get() - (peer.lastReceiveTime ? peer.lastReceiveTime : openTime);
}

ENetPacket* MakePacket(std::span<const uint8_t> bytes, bool reliable) {
    const uint32_t flags = reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNSEQUENCED | ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT;
    return enet_packet_create(bytes.data(), bytes.size(), flags);
}

void SendPacket(ENetPeer& peer, ENetPacket* packet) {
    const uint8_t channel = packet->flags & ENET_PACKET_FLAG_RELIABLE ? 0 : 1;
    if (enet_peer_send(&peer, channel, packet) != 0) enet_packet_destroy(packet);
}

}  // namespace game

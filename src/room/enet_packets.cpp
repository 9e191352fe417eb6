#include "room/enet_packets.h"

#include <enet/time.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <mutex>

namespace game {

namespace {

// Milliseconds between two signs of life when nothing else is confirmed.
constexpr uint32_t pingInterval = 1000;
// Milliseconds after which a packet that nobody confirmed is sent again.
constexpr uint32_t longestWait = 1000;

}  // namespace

void StartEnet() {
    static std::once_flag once;
    std::call_once(once, [] {
        enet_initialize();
        KeepEnetTime();
    });
}

void KeepEnetTime() {
    using std::chrono::milliseconds;
    const auto time = std::chrono::steady_clock::now().time_since_epoch();
    const auto now = enet_uint32(std::chrono::duration_cast<milliseconds>(time).count());
    // Only after a leap: both clocks are rounded, and a step back by one would look like weeks of silence.
    if (std::abs(int32_t(enet_time_get() - now)) > 1000) enet_time_set(now);
}

uint32_t EnetTime() {
    KeepEnetTime();
    return enet_time_get();
}

void PreparePeer(ENetPeer& peer) {
    constexpr uint32_t anHour = 60 * 60 * 1000;
    enet_peer_timeout(&peer, 64, anHour, anHour);
    enet_peer_ping_interval(&peer, pingInterval);
    // The library's throttle would drop states whenever the round trip time goes up and down.
    enet_peer_throttle_configure(&peer, ENET_PEER_PACKET_THROTTLE_INTERVAL,
                                 ENET_PEER_PACKET_THROTTLE_ACCELERATION, 0);
}

void KeepTrying(ENetPeer& peer) {
    // Since 1.3.18 the library gives up after six attempts, however soon they followed each other.
    peer.timeoutMinimum = peer.timeoutMaximum;
    // On a slow line the answers may still be under way.
    const uint32_t wait = std::max(longestWait, peer.roundTripTime + 4 * peer.roundTripTimeVariance);
    ENetList& sent = peer.sentReliableCommands;
    for (ENetListIterator each = enet_list_begin(&sent); each != enet_list_end(&sent);
         each = enet_list_next(each)) {
        ENetOutgoingCommand& command = *reinterpret_cast<ENetOutgoingCommand*>(each);
        command.roundTripTimeout = std::min(command.roundTripTimeout, wait);
    }
    const uint32_t next = peer.host->serviceTime + wait;
    if (ENET_TIME_LESS(next, peer.nextTimeout)) peer.nextTimeout = next;
}

uint32_t SilenceOf(const ENetPeer& peer, uint32_t openTime) {
    // None of a new peer's confirmations has been counted yet.
    const uint32_t heard = peer.lastReceiveTime ? peer.lastReceiveTime : openTime;
    return uint32_t(std::max(int32_t(EnetTime() - heard), 0));
}

ENetPacket* MakePacket(std::span<const uint8_t> bytes, bool reliable) {
    const uint32_t flags = reliable ? ENET_PACKET_FLAG_RELIABLE
                                    : ENET_PACKET_FLAG_UNSEQUENCED | ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT;
    return enet_packet_create(bytes.data(), bytes.size(), flags);
}

void SendPacket(ENetPeer& peer, ENetPacket* packet) {
    const uint8_t channel = packet->flags & ENET_PACKET_FLAG_RELIABLE ? 0 : 1;
    if (enet_peer_send(&peer, channel, packet) != 0) enet_packet_destroy(packet);
}

}  // namespace game

#pragma once

#include <enet/enet.h>

#include <cstdint>
#include <span>

namespace game {

// Once per process, before any other call of the library.
void StartEnet();

// Reliable packets and the others have a channel each, so that they don't wait for one another.
constexpr size_t enetChannels = 2;

// The connection's end is decided by those who use it, not by the library.
void PreparePeer(ENetPeer& peer);
ENetPacket* MakePacket(std::span<const uint8_t> bytes, bool reliable);
// Milliseconds since the peer confirmed anything, or since it was there.
uint32_t SilenceOf(const ENetPeer& peer, uint32_t openTime);
void SendPacket(ENetPeer& peer, ENetPacket* packet);

// The library sends each packet by a system call of its own. A hub sends those that need nothing of it, which
// are most, many at a time over the same socket. Each begins with this, which the library gives no meaning.
struct LoosePacketHead {
    uint8_t mark = 0x40;
    // Of the connection, which nobody else knows.
    uint8_t id[4] = {};

    explicit LoosePacketHead(const ENetPeer& peer);
};
// Has a client's host, which has one peer, receive those packets like others.
void ReceiveLoosePackets(ENetHost& host);

}  // namespace game

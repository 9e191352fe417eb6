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

}  // namespace game

#pragma once

#include <enet/enet.h>

#include <cstdint>
#include <span>

namespace game {

// Starts the ENet library. To be called once per process, before any other call of it.
void StartEnet();
// Has the library's clock go on evenly: its own looks at the computer's, which may be set at any time. Before
// each use of a host.
void KeepEnetTime();
// That clock in milliseconds. Not enet_time_get, which may have leapt since.
uint32_t EnetTime();

// Reliable packets and the others have a channel each, so that they don't wait for one another.
constexpr size_t enetChannels = 2;

// Has those who use a connection decide about its end, not the library.
void PreparePeer(ENetPeer& peer);
// To be called now and then: what is lost is sent again every second. The library by itself waits twice as
// long after each try, and a line that was cut would stay silent for as long again.
void KeepTrying(ENetPeer& peer);
ENetPacket* MakePacket(std::span<const uint8_t> bytes, bool reliable);
// Milliseconds since the peer confirmed anything, or since it was there.
uint32_t SilenceOf(const ENetPeer& peer, uint32_t openTime);
void SendPacket(ENetPeer& peer, ENetPacket* packet);

}  // namespace game

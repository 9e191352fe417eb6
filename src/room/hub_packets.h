#pragma once

#include <enet/enet.h>

#include <array>
#include <cstdint>
#include <deque>
#include <map>
#include <span>
#include <vector>

namespace game {

// A packet from a hub to a client that the library had no part in, so that a hub can send many by one system
// call. After the head comes a row of parts: a number, and bytes with their length before them. Reliable
// parts are numbered from 1 on, the others have 0.
//
// Reliable parts travel three times, in packets that are sent anyway. Clients confirm them (piggybacked
// acknowledgements) with whatever they send next; the library retransmits those that nobody confirms. It also
// brings what is too long, with its number before it. So nobody waits long for what got lost, and clients
// seldom send a packet just to confirm.
//
// Clients send reliable packets the library's way, with their number before them, and copies of them at the
// head of what they send next: the library may take a second to notice that one got lost, above all after a
// busy start.
struct HubPacketHead {
    // A mark that the library gives no meaning, and the id of the connection, which nobody else knows.
    std::array<uint8_t, 5> bytes{0x40};

    explicit HubPacketHead(const ENetPeer& peer);
};

// What arrives from a hub, put in order, and what a client answers. The host has one peer.
class HubPackets {
public:
    // Has the host receive packets as above. To be called before it connects.
    static void Prepare(ENetHost& host);

    // What the host has received; frees it.
    void Take(const ENetEvent& event);
    bool IsEmpty() const { return ready.empty(); }
    // Takes the next packet; false when there is none.
    bool Next(std::vector<uint8_t>& packet, bool& reliable);

    void Send(ENetPeer& peer, std::span<const uint8_t> bytes, bool reliable);
    // Ends what is sent together: confirms what has arrived and repeats what was said, if nothing in it did.
    void Finish(ENetPeer& peer);

private:
    struct Packet {
        std::vector<uint8_t> bytes;
        bool reliable;
    };
    // A reliable packet that was sent, and how often others have been since.
    struct Said {
        uint32_t number;
        int age;
        std::vector<uint8_t> bytes;
    };
    void Take(uint32_t number, std::span<const uint8_t> bytes);

    std::deque<Packet> ready;
    // The number of the last reliable packet that arrived in order, and of the last one that the hub was told
    // of.
    uint32_t last = 0, confirmed = 0;
    // Reliable packets that have overtaken others, by number.
    std::map<uint32_t, std::vector<uint8_t>> early;
    uint32_t lastSaid = 0;
    // The packets that are repeated, and whether that was done among what is sent now.
    std::vector<Said> said;
    bool hasRepeated = false;
};

}  // namespace game

#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace game {

// One end of a connection between a client and a hub. It carries whole packets: reliable ones arrive once and
// in order, the others late, out of order or never.
class RoomLink {
public:
    enum class State { Opening, Open, Closed };

    // Closes it.
    virtual ~RoomLink() = default;

    // Closed once the other end has closed it or can't be reached at all, and everything received has been
    // taken.
    virtual State GetState() = 0;
    // Milliseconds since the other end last gave a sign of life, traffic or not.
    virtual uint32_t Silence() = 0;

    virtual void Send(std::span<const uint8_t> packet, bool reliable) = 0;
    // Takes the next packet; false when there is none now.
    virtual bool Receive(std::vector<uint8_t>& packet, bool& reliable) = 0;
    // Puts on the way what was sent.
    virtual void Flush() {}
    // Closes it for a program that is about to end: returns when the other end knows, or after a second.
    virtual void Finish() {}
};

}  // namespace game

#pragma once

#include <cmath>
#include <cstddef>
#include <deque>
#include <map>

#include "room/room_callbacks.h"

namespace game {

// Rate limiting on the clients (the server's own is HubUser::Spend): how often a player's calls count in any
// ten seconds of the room's clock, which is more often than honest play can reach, also when a bad line lets
// go of much at once. It looks at the order and the times of the calls alone, so all clients judge alike,
// whenever they came.
class CallBound {
public:
    explicit CallBound(size_t most) : most(most) {}

    // Whether a call counts.
    bool Count(const RoomMessageInfo& info) {
        std::deque<double>& times = counted[info.senderNumber];
        // The room's clock begins anew after some weeks.
        while (!times.empty() && std::abs(info.Time() - times.front()) > window) times.pop_front();
        if (times.size() >= most) return false;
        times.push_back(info.Time());
        return true;
    }
    void Clear() { counted.clear(); }

private:
    static constexpr double window = 10;

    const size_t most;
    // The times of the calls that counted, by who sent them.
    std::map<int, std::deque<double>> counted;
};

}  // namespace game

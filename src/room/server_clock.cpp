#include "room/server_clock.h"

namespace game {

namespace {

// An answer this much slower than the best tells more about the line than about the clock.
constexpr uint32_t tolerance = 2;
// Clocks run apart: the best answer is good for this long.
constexpr uint32_t goodFor = 20000;

}  // namespace

void ServerClock::Start(uint32_t askedAt, uint32_t serverTime, uint32_t now) {
    roundTrip = (now - askedAt) * 8;
    Refresh();
    OnAnswer(askedAt, serverTime, now);
    Refresh();
}

void ServerClock::OnAnswer(uint32_t askedAt, uint32_t serverTime, uint32_t now) {
    const uint32_t taken = now - askedAt;
    roundTrip += taken - roundTrip / 8;
    if (!isStale && taken > best + tolerance && now - bestAt < goodFor) return;
    isStale = false;
    best = taken;
    bestAt = now;
    offset = serverTime + taken / 2 - now;
}

}  // namespace game

#pragma once

#include <cstdint>

namespace game {

// Clock synchronisation: follows the hub's clock from answers that take their time. All times are
// milliseconds and may wrap.
class ServerClock {
public:
    // Begins with the first answer of a new connection, to be replaced by the next one.
    void Start(uint32_t askedAt, uint32_t serverTime, uint32_t now);
    // An answer to a question of that time. The quickest answers of late count.
    void OnAnswer(uint32_t askedAt, uint32_t serverTime, uint32_t now);
    // Takes the next answer as it is.
    void Refresh() { isStale = true; }

    uint32_t Time(uint32_t now) const { return now + offset; }
    // The smoothed round-trip time.
    uint32_t RoundTrip() const { return roundTrip / 8; }

private:
    uint32_t offset = 0;
    // The round-trip time in eighths of a millisecond.
    uint32_t roundTrip = 0;
    uint32_t best = 0;
    uint32_t bestAt = 0;
    bool isStale = true;
};

}  // namespace game

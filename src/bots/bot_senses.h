#pragma once

#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace game {

class PlayerController;
struct BotSelf;

// What a bot knows of its enemies: no more than it can see and hear.
class BotSenses {
public:
    void Begin();
    void Update(const BotSelf& self);

    // The nearest one in sight; missing when there is none.
    const Ref<PlayerController>& Enemy() const { return enemy; }
    // Seconds since they have become aware of this one. Below 0 they see, and don't know it yet.
    float AwareFor() const;
    bool IsAware() const { return enemy && AwareFor() >= 0; }

    // Where one was seen or heard last, and how many seconds ago.
    Vector3 Trace() const { return trace; }
    float TraceAge() const;

private:
    bool CanSee(const BotSelf& self, const PlayerController& other) const;
    static bool CanHear(const BotSelf& self, const PlayerController& other);

    Ref<PlayerController> enemy;
    // Engine times.
    float awareTime = 0;
    float lastSeenTime = 0;
    float nextUpdate = 0;
    Vector3 trace;
    float traceTime = 0;
};

}  // namespace game

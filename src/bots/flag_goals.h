#pragma once

#include <optional>

#include "bots/bot_search.h"

namespace game {

class BotSenses;
struct BotSelf;

// What a bot does in capture the flag: takes the enemies' one home, helps whoever has it, guards the own
// one and gets it back.
class FlagGoals {
public:
    // Nothing in other modes, and before the flags are there.
    std::optional<BotGoal> Choose(const BotSelf& self, const BotSenses& senses);

private:
    // Somewhere between here and there, so that not all meet on the shortest way.
    std::optional<Vector3> PickDetour(const BotSelf& self, Vector3 end) const;

    BotGoal goal;
    BotSearch search;
    // Engine time.
    float nextLook = 0;
    // On the way to a flag, or home with it, until it has been there.
    std::optional<Vector3> detour;
    std::optional<bool> wasCarrier;
};

}  // namespace game

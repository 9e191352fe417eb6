#pragma once

#include <optional>

#include "engine/maths/vector.h"

namespace game {

class BotSenses;
struct BotSelf;
struct PlayerInputs;

// Where a bot wants to be.
struct BotGoal {
    Vector3 place;
    // In metres; nearer than that is there.
    float reach = 1;
    // No enemy keeps them from going there.
    bool isUrgent = false;
    // They have something to do where they are, and stand still.
    bool isBusy = false;
};

// Goes where the match is decided: the bomb and its sites, the flags, the hat, and wherever an enemy is.
class BotGoals {
public:
    void Begin() { *this = {}; }
    // Presses what is to be pressed there.
    BotGoal Choose(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);

private:
    std::optional<BotGoal> ChooseCover(const BotSelf& self, const BotSenses& senses);
    std::optional<BotGoal> ChooseByBomb(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);
    // Away from a bomb that is about to explode.
    BotGoal Flee(const BotSelf& self, Vector3 bomb);
    std::optional<BotGoal> Plant(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);
    std::optional<BotGoal> ChooseByFlags(const BotSelf& self);
    // Somewhere between here and there, so that not all meet on the shortest way.
    std::optional<Vector3> PickDetour(const BotSelf& self, Vector3 end) const;
    static std::optional<BotGoal> ChooseByHat();
    // Follows what they know of enemies, or looks around, within so many metres of a place.
    BotGoal Search(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius);

    BotGoal search;
    // Engine times.
    float searchEnd = 0;
    std::optional<BotGoal> cover;
    float coverEnd = 0;
    // On the way to a flag, or home with it, until they have been there.
    std::optional<Vector3> detour;
    std::optional<bool> wasCarrier;
    // Where they plant, once they know.
    std::optional<Vector3> plantPlace;
};

}  // namespace game

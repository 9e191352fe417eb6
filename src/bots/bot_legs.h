#pragma once

#include <optional>
#include <vector>

#include "engine/maths/vector.h"

namespace game {

class BotSenses;
struct BotGoal;
struct BotSelf;
struct PlayerInputs;

// Takes a bot to where it wants to be.
class BotLegs {
public:
    // In another life they are somewhere else.
    void Begin(const BotSelf& self);
    // Sets the inputs' direction.
    void Walk(const BotSelf& self, const BotGoal& goal, const BotSenses& senses, PlayerInputs& inputs);

    // A part of the way that is still some metres ahead; nothing while they don't follow one.
    std::optional<Vector3> Ahead() const { return ahead; }

    // They want to go somewhere, and the match lets them.
    bool IsTrying() const { return isTrying; }
    // For how many seconds they have tried without getting half a metre further; 0 for less than two.
    float StuckFor() const;

private:
    // Degrees, and a part of the full speed.
    static void Go(const BotSelf& self, float yaw, float speed, PlayerInputs& inputs);
    void Follow(const BotSelf& self, const BotGoal& goal, PlayerInputs& inputs);
    // To the side and back, where there is room, so that they are harder to hit.
    void Dodge(const BotSelf& self, PlayerInputs& inputs);
    // Players don't go through each other.
    static float GiveWay(const BotSelf& self, float yaw);
    void Watch(const BotSelf& self, const PlayerInputs& inputs);

    // Nodes of the grid, and which one comes next.
    std::vector<int> way;
    size_t step = 0;
    Vector3 wayEnd;
    std::optional<Vector3> ahead;
    // Engine times.
    float nextWay = 0;
    float nextDodge = 0;
    // -1, 0 or 1.
    int dodge = 0;

    // Where and when they last got on.
    Vector3 mark;
    float markTime = 0;
    bool isTrying = false;
    // Out of a place where they were stuck: anywhere.
    float escapeEnd = 0;
    float escapeYaw = 0;
};

}  // namespace game

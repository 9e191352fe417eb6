#pragma once

#include <optional>
#include <vector>

#include "engine/maths/vector.h"

namespace game {

class BotSenses;
struct BotGoal;
struct BotSelf;
struct PlayerInputs;

// Walks a bot along its path (WalkGrid::FindWay) to where it wants to be, around others and out of corners in
// which it is stuck.
class BotLegs {
public:
    // At the beginning of a life.
    void Begin(const BotSelf& self);
    // Sets the direction in which the inputs move the player.
    void Walk(const BotSelf& self, const BotGoal& goal, const BotSenses& senses, PlayerInputs& inputs);

    // Nobody can before a round begins.
    static bool CanGo(const BotSelf& self);
    // A point of its path that is some metres ahead; nothing while it doesn't follow one.
    std::optional<Vector3> Ahead() const { return ahead; }

    // For how many seconds it has tried to go somewhere without getting half a metre further; 0 for less than
    // two.
    float StuckFor() const;

private:
    // Towards a compass direction in degrees, with a part of the full speed.
    static void Go(const BotSelf& self, float yaw, float speed, PlayerInputs& inputs);
    void Follow(const BotSelf& self, const BotGoal& goal, PlayerInputs& inputs);
    // To the side and back, where there is room, so that it is harder to hit.
    void Dodge(const BotSelf& self, PlayerInputs& inputs);
    // There is level ground in this compass direction, in degrees.
    static bool HasRoom(const BotSelf& self, float yaw);
    // Who stands lets a teammate pass who is body at body with them.
    static void StepAside(const BotSelf& self, PlayerInputs& inputs);
    // Players don't go through each other.
    static bool IsTaken(const BotSelf& self, Vector3 place);
    float GiveWay(const BotSelf& self, float yaw) const;
    void Watch(const BotSelf& self, const PlayerInputs& inputs);

    // Nodes of the navigation grid, and which one comes next.
    std::vector<int> way;
    size_t step = 0;
    Vector3 wayEnd;
    std::optional<Vector3> ahead;
    // Engine times.
    float nextWay = 0;
    float nextDodge = 0;
    // -1, 0 or 1.
    int dodge = 0;

    // Where and when the bot last got on.
    Vector3 mark;
    float markTime = 0;
    bool isTrying = false;
    // Held on its way, it has been in the middle of its cell.
    bool isCentred = false;
    // Anywhere, out of a place where it was stuck.
    float escapeEnd = 0;
    float escapeYaw = 0;
};

}  // namespace game

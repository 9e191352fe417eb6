#pragma once

#include <cstdint>
#include <vector>

#include "core/world/team.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "room/room_player.h"

namespace game {

class GameController;
class GunController;
class PlayerController;
class WalkGrid;
struct BotSkill;

// A bot in one frame of its life: what all parts of its brain act on.
struct BotSelf {
    GameController& match;
    PlayerController& player;
    const WalkGrid& grid;
    const BotSkill& skill;
    // Living teammates.
    std::vector<Ref<PlayerController>> mates = {};

    static std::vector<Ref<PlayerController>> FindMates(const GameController& match);
    // The bot's team with itself and the dead, by their numbers: the same on all clients.
    std::vector<RoomPlayer> Team() const;

    // Where a side enters the level.
    static Vector3 StartOf(game::Team team);

    Vector3 Place() const;
    Vector3 Eyes() const;
    // Of anybody, at a height above their feet that holds while they stand; lower while they crouch.
    static Vector3 PointOf(const PlayerController& player, float height);
    // Where they look, in degrees: up and to the right.
    float Pitch() const;
    float Yaw() const;
    // From there to a point, by the shorter way.
    float TurnTo(Vector3 point) const;
    // Nothing is in between that stops bullets or hides.
    bool Sees(Vector3 point) const;
    // The same between somebody who stands on the ground here and somebody there.
    static bool IsFree(Vector3 from, Vector3 to);

    // In hand; null for anything else.
    const GunController* Gun() const;
    // Of a slot; null when it is empty or has no ammunition.
    const GunController* LoadedGun(uint8_t slot) const;
    // Metres up to which what they hold is worth using.
    float Reach() const;

    // Of a way over the ground, as the compass has it; 0 is forward.
    static float YawOf(Vector3 way);
    static Vector3 Towards(float yaw);
    static float FlatDistance(Vector3 a, Vector3 b);
};

}  // namespace game

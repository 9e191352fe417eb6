#pragma once

namespace game {

// How well a bot plays (its difficulty), in a few numbers. They never change damage or health, nor what it
// could know.
struct BotSkill {
    // Seconds until it knows of an enemy who has come into sight, and about as long between two bursts.
    float reaction = 0.5f;
    // Degrees by which it aims beside an enemy whom it has followed for a while; at first it is four times
    // that.
    float spread = 3.2f;
    // Degrees a second that it turns at most.
    float turning = 380;
    // Degrees to each side in which it notices enemies.
    float fieldOfView = 55;
    // Seconds for which it watches a way before it looks for another place.
    float patience = 15;
    // The part of its enemies at whose head it aims, in place of the chest.
    float headAim = 0;

    // That of the room which this client is in: gentler where newcomers are among themselves.
    static BotSkill OfRoom();
    // The same a little better or worse: talent is -1 to 1. Only good ones aim at heads.
    BotSkill With(float talent) const;

    // For bots in newcomers' rooms.
    static const BotSkill Gentle;
    // Plays like somebody in their first matches.
    static const BotSkill Newcomer;
};

}  // namespace game

#pragma once

#include <cstdint>

namespace game {

class BotSenses;
class GunController;
struct BotSelf;
struct PlayerInputs;

// Looks about, aims, fires, reloads, throws and buys for a bot.
class BotHands {
public:
    void Begin();
    // Sets whatever of the inputs doesn't move them. Those that are set already stay.
    void Use(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);

private:
    void Buy(const BotSelf& self);
    // True while a grenade is on its way out of the hand.
    bool Throw(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);
    // True when the gun in hand is the right one, and loaded.
    bool Prepare(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs) const;
    void Fire(const BotSelf& self, const BotSenses& senses, const GunController& gun, PlayerInputs& inputs);
    void Turn(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);

    // Engine times.
    float nextBuy = 0;
    float throwTime = 0;
    float burstEnd = 0;
    float nextBurst = 0;
    float nextScope = 0;
    float nextError = 0;
    int purchases = 0;
    bool hasThrown = false;
    uint8_t throwSlot = 0;
    bool isTriggerHeld = false;
    // Degrees beside the enemy.
    float errorUp = 0;
    float errorRight = 0;
};

}  // namespace game

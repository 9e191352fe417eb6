#pragma once

#include <cstdint>
#include <optional>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "player/guns/gun_state.h"

namespace game {

class BotSenses;
class GunController;
class PlayerController;
struct BotSelf;
struct PlayerInputs;

// Looks about, aims, fires, reloads, throws and buys for a bot.
class BotHands {
public:
    // At the beginning of a life.
    void Begin(const BotSelf& self);
    // Sets whatever of the inputs doesn't move them. Those that are set already stay. Without an enemy it
    // looks at the view, if there is one.
    void Use(const BotSelf& self, const BotSenses& senses, std::optional<Vector3> view, PlayerInputs& inputs);

private:
    void Buy(const BotSelf& self);
    // True while a grenade is on its way out of the hand.
    bool Throw(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);
    // True when the weapon in hand is the right one, and loaded.
    static bool Prepare(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);
    void Fire(const BotSelf& self, const BotSenses& senses, const GunController& gun, PlayerInputs& inputs);
    // Presses the button that raises and lowers the scope, if the gun stands as `from` says; at most once a second.
    // False when it wasn't pressed.
    bool MoveScope(const GunController& gun, AimingState from, PlayerInputs& inputs);
    // These three set where it looks: at an enemy, elsewhere, and in degrees.
    void Aim(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);
    void Look(const BotSelf& self, const BotSenses& senses, std::optional<Vector3> view,
              PlayerInputs& inputs);
    static void Turn(const BotSelf& self, float pitch, float yaw, PlayerInputs& inputs);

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
    // At whom it aims, and how high.
    Ref<PlayerController> target;
    float aimHeight = 0;
    // The middle of where it looks about, in degrees; how far beside that it looks now, -1 to 1, and until
    // when.
    float front = 0;
    float glance = 0;
    float nextGlance = 0;
    // Degrees beside the enemy.
    float errorUp = 0;
    float errorRight = 0;
};

}  // namespace game

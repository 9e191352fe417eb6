#include <gtest/gtest.h>

#include <cmath>

#include "engine/physics/capsule_collider.h"
#include "engine/physics/collider_shape.h"
#include "player/hits/player_hitbox.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"

namespace game {
namespace {

// How far a hitbox reaches out of the capsule around the body, in metres; below 0 while it lies within.
double ReachOut(const ColliderShape& hitbox, const ColliderShape& capsule) {
    const auto pointOut = [&](const Double3& point) {
        const Double3 axis = capsule.to - capsule.from;
        const double along = std::clamp(Dot(point - capsule.from, axis) / axis.LengthSquared(), 0.0, 1.0);
        return (point - capsule.from - axis * along).Length() - capsule.worldRadius;
    };
    if (hitbox.IsRound()) return std::max(pointOut(hitbox.from), pointOut(hitbox.to)) + hitbox.worldRadius;
    double most = -1;
    for (int corner = 0; corner < 8; ++corner) {
        const Double3& half = hitbox.halfLengths;
        most = std::max(
            most, pointOut(hitbox.frame.Out({corner & 1 ? half.x : -half.x, corner & 2 ? half.y : -half.y,
                                             corner & 4 ? half.z : -half.z})));
    }
    return most;
}

// Shots look for hitboxes only where they meet the capsule: what reaches out of it can be seen, and not hit.
TEST(HitboxContent, TheCapsuleHoldsEveryHitboxInEveryAnimation) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    PlayerInputs& inputs = players.inputs["ann"];
    const Vector2 ways[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
    std::map<BoneId, double> worst;
    std::map<BoneId, std::string> when;
    const auto run = [&](const std::string& what, float seconds) {
        // The floor has an end.
        players.As("ann", [&] { players.Find("ann")->Transform().SetPosition({}); });
        for (float time = 0; time < seconds; time += 0.04f) {
            players.As("ann", [&] {
                Loop::Step(0.04f);
                const Ref<PlayerController> ann = players.Find("ann");
                const ColliderShape& capsule = ann->HitController()->Trigger()->Shape();
                for (const Ref<PlayerHitbox>& hitbox :
                     ann->CharacterBiped()->GetObject().FindAllInChildren<PlayerHitbox>()) {
                    const double out = ReachOut(hitbox->Find<Collider>()->Shape(), capsule);
                    const auto [place, isNew] = worst.try_emplace(hitbox->Bone(), -9);
                    if (out <= place->second) continue;
                    place->second = out;
                    when[hitbox->Bone()] = what;
                }
            });
            inputs.Jump = inputs.Reload = false;
            inputs.AimDelta = {};
        }
    };
    // One of each way to hold something.
    for (const WeaponId weapon : {WeaponId::AKR, WeaponId::G22, WeaponId::P90, WeaponId::M40,
                                  WeaponId::SM1014, WeaponId::Knife, WeaponId::GrenadeHE, WeaponId::Bomb}) {
        players.As("ann", [&] {
            players.Find("ann")->WeaponryController()->SetWeapon(weapon, WeaponSetMode::SetAndTake);
        });
        run(ToText(weapon) + " is taken", 1);
        for (const float up : {0.0f, 160.0f, -160.0f}) {
            const std::string look = ToText(weapon) + (up > 0 ? ", looks up" : up < 0 ? ", looks down" : "");
            inputs.AimDelta.x = up;
            for (const bool crouches : {false, true}) {
                inputs.Crouch = crouches;
                for (const Vector2 way : ways) {
                    inputs.Horizontal = way.x;
                    inputs.Vertical = way.y;
                    run(look + (crouches ? ", creeps " : ", runs ") + std::to_string(int(way.x)) + " " +
                            std::to_string(int(way.y)),
                        0.5f);
                }
            }
            inputs.Crouch = false;
            inputs.Horizontal = inputs.Vertical = 0;
            inputs.Fire = true;
            run(look + ", fires", 0.5f);
            inputs.Fire = false;
            inputs.Reload = true;
            run(look + ", reloads", 2);
            inputs.Vertical = 1;
            inputs.Jump = true;
            run(look + ", leaps", 1);
        }
    }
    for (const auto& [bone, out] : worst) EXPECT_LT(out, 0) << ToText(bone) << ": " << when[bone];
}

// Others put their feet further out when they brake and turn round.
TEST(HitboxContent, TheCapsuleHoldsWhoeverBrakes) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.Add("bob", Team::Tr, {3, 0, 0});
    players.Run(0.5f);
    const auto run = [&](Vector2 way, float seconds) {
        players.inputs["ann"].Horizontal = way.x;
        players.inputs["ann"].Vertical = way.y;
        for (float time = 0; time < seconds; time += 0.016f) {
            players.room.Frame();
            players.As("bob", [&] {
                const Ref<PlayerController> ann = players.Find("ann");
                const ColliderShape& capsule = ann->HitController()->Trigger()->Shape();
                for (const Ref<PlayerHitbox>& hitbox :
                     ann->CharacterBiped()->GetObject().FindAllInChildren<PlayerHitbox>())
                    EXPECT_LT(ReachOut(hitbox->Find<Collider>()->Shape(), capsule), 0)
                        << ToText(hitbox->Bone()) << ", " << way.x << " " << way.y << ", " << time;
            });
        }
    };
    for (const Vector2 way : {Vector2{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}}) {
        // Whichever foot is ahead.
        for (const float seconds : {0.5f, 0.65f, 0.8f}) {
            run(way, seconds);
            run(way * -1, seconds);
            run({}, 0.4f);
        }
    }
}

}  // namespace
}  // namespace game

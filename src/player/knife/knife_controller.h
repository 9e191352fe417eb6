#pragma once

#include "player/weapons/weapon_controller.h"
#include "weapons/knife_parameters.h"

namespace game {

class KnifeHitResolver;
struct KnifeSnapshot;
class WeaponSoundController;

// A knife. Whom a stroke hits is decided on the client of who strikes; the victim's hit controller tells
// everybody.
class KnifeController : public WeaponController {
public:
    game::WeaponType WeaponType() const override { return game::WeaponType::Knife; }
    void PreInitialize(const WeaponAssets& assets) override;
    void SetPlayer(const Ref<PlayerController>& player) override;
    void SetAsPrimary(float localTime) override;
    void ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) override;
    std::shared_ptr<WeaponSnapshot> GetSnapshot() override;
    void SetSnapshot(const std::shared_ptr<WeaponSnapshot>& snapshot) override;

    // The knife stays with its player, whatever happens.
    bool CanBeDropped() const override { return false; }
    bool IsDroppable() const override { return false; }

private:
    void Attack();
    void HitPlayer(Vector3 direction, const KnifeHitResolver& damage);

    Ref<KnifeParameters> knifeParameters;
    Ref<WeaponSoundController> soundController;
    std::shared_ptr<KnifeSnapshot> snapshot;
    float takeTime = 0;
    // The hands have begun to take it out.
    bool isTaken = false;
    float lastHitTime = 0;
};

}  // namespace game

#pragma once

#include <map>

#include "player/effects/simple_effects_emitter.h"
#include "weapons/muzzle_flash_type.h"

namespace game {

class MuzzleFlashLight;
class MuzzleFlashParams;

// Muzzle flashes. Their fire moves with the gun, their smoke stays in the air. Whoever fires sees them on gun
// and hands as well.
class MuzzleFlashEmitter : public SimpleEffectsEmitter<MuzzleFlashEmitter> {
public:
    // What is wrong with the asset is logged; then no gun flashes in this match.
    void Init();

    // Shows a flash at the muzzle, along its forward axis. With isFps it is drawn together with the
    // first-person weapon.
    void Emit(MuzzleFlashType type, Object& muzzle, bool isFps);

    void OnLateFrame() override;

private:
    struct Burning {
        Ref<ParticleSystem> flash;
        Ref<Object> muzzle;
    };

    // Each type has two kinds of effects: seen from outside, and through the shooter's eyes.
    std::vector<Ref<ParticleSystem>> GetTemplates() override;
    void SetupInstance(int kind, ParticleSystem& instance) override;
    bool Validate() const;

    Ref<MuzzleFlashParams> parameters;
    Ref<MuzzleFlashLight> light;
    std::map<MuzzleFlashType, Ref<ParticleSystem>> templates;
    std::vector<Burning> burning;
};

}  // namespace game

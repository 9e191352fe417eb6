#pragma once

#include <map>

#include "player/effects/simple_effects_emitter.h"
#include "weapons/muzzle_flash_type.h"

namespace game {

class MuzzleFlashParams;

// Muzzle flashes. They stay where the shot left them.
class MuzzleFlashEmitter : public SimpleEffectsEmitter<MuzzleFlashEmitter> {
public:
    // What is wrong with the asset is logged; then no gun flashes in this match.
    void Init();

    // Shows a flash at the muzzle, along its forward axis. With isFps it is drawn together with the
    // first-person weapon.
    void Emit(MuzzleFlashType type, Object& muzzle, bool isFps);

private:
    // Each type has two kinds of effects: seen from outside, and through the shooter's eyes.
    std::vector<Ref<ParticleSystem>> GetTemplates() override;
    void SetupInstance(int kind, ParticleSystem& instance) override;
    bool Validate() const;

    Ref<MuzzleFlashParams> parameters;
    std::map<MuzzleFlashType, Ref<ParticleSystem>> templates;
};

}  // namespace game

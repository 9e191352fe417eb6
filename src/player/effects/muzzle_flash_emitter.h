#pragma once

#include "player/effects/simple_effects_emitter.h"
#include "weapons/muzzle_flash_type.h"

namespace game {

class MuzzleFlashParams;

// The flashes of guns. They stay where the shot left them.
class MuzzleFlashEmitter : public SimpleEffectsEmitter<MuzzleFlashEmitter> {
public:
    // What is wrong with the asset is logged; then no gun flashes in this match.
    void Init();

    // At the muzzle, along its forward axis. With isFps it is drawn together with the first-person weapon.
    void Emit(MuzzleFlashType type, const Object& muzzle, bool isFps);

private:
    std::vector<Ref<ParticleSystem>> GetTemplates() override;
    void SetupInstance(int kind, ParticleSystem& instance) override;
    bool Validate() const;

    Ref<MuzzleFlashParams> parameters;
};

}  // namespace game

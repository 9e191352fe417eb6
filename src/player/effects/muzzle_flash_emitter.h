#pragma once

#include "player/effects/muzzle_flash_key.h"
#include "player/effects/muzzle_flash_params.h"
#include "player/effects/simple_effects_emitter.h"

namespace game {

// Muzzle flashes. They stay where the shot left them.
class MuzzleFlashEmitter : public SimpleEffectsEmitter<MuzzleFlashEmitter, MuzzleFlashKey> {
public:
    // What is wrong with the asset is logged; then no gun flashes in this match.
    void Init();

    // Shows a flash at the muzzle, along its forward axis and as large as its scale says. With isFps it is drawn
    // together with the first-person weapon. All others see it larger, and more so from afar.
    void Emit(MuzzleFlashType type, Object& muzzle, bool isFps);

private:
    std::vector<MuzzleFlashKey> GetKeys() override;
    Ref<ParticleSystem> GetTemplate(const MuzzleFlashKey& key) override {
        return FindParam(key.Type)->Particles();
    }
    void SetupInstance(const MuzzleFlashKey& key, ParticleSystem& instance) override;
    bool Validate() const;
    // The entry of a type, the last one if there are several; none for a type without one.
    const MuzzleFlashParam* FindParam(MuzzleFlashType type) const;

    Ref<MuzzleFlashParams> parameters;
};

}  // namespace game

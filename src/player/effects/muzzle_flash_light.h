#pragma once

#include "engine/objects/component.h"

namespace game {

class Light;
class MuzzleFlashLightParams;

// Lights the first-person weapon and hands for the moment of a shot. No flash carries one today.
class MuzzleFlashLight : public Component {
public:
    static constexpr float LightDuration = 0.04f;

    void Init(const MuzzleFlashLightParams& parameters);
    // The light stays with that muzzle until it is given to another.
    void SetMuzzleTransform(const Ref<Object>& muzzle);
    void Emit();

    void OnFrame() override;

private:
    void SetLit(bool value);

    Ref<Light> light;
    float emitTime = 0;
};

}  // namespace game

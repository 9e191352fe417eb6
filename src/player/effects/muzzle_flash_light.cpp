#include "player/effects/muzzle_flash_light.h"

#include "engine/objects/loop.h"
#include "engine/physics/layers.h"
#include "engine/render/light.h"
#include "player/effects/muzzle_flash_params.h"

namespace game {

void MuzzleFlashLight::Init(const MuzzleFlashLightParams& parameters) {
    light = GetObject().Add<Light>();
    light->kind = LightKind::Point;
    light->colour = parameters.LightColor();
    light->intensity = parameters.LightIntensity();
    light->range = parameters.LightRange();
    light->layerMask = Layers::MaskOf(Layers::FirstPerson);
    GetObject().SetLocalPosition(parameters.Offset());
    SetLit(false);
}

void MuzzleFlashLight::SetMuzzleTransform(const Ref<Object>& muzzle) {
    if (GetObject().Parent() != muzzle) GetObject().SetParent(muzzle);
}

void MuzzleFlashLight::Emit() {
    SetLit(true);
    emitTime = Time::Now();
}

void MuzzleFlashLight::OnFrame() {
    if (Time::Now() - emitTime > LightDuration) SetLit(false);
}

void MuzzleFlashLight::SetLit(bool value) {
    SetEnabled(value);
    light->SetEnabled(value);
}

}  // namespace game

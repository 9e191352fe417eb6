#include "player/effects/effect_light.h"

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/render/light.h"
#include "engine/render/particle_system.h"

namespace game {

REGISTER_CLASS(EffectLight);

void EffectLight::OnCreate() {
    particles = GetRequiredComponent<ParticleSystem>(*this);
    light = GetObject().Add<Light>();
    light->colour = _colour;
    light->range = _range;
    light->SetEnabled(false);
}

void EffectLight::OnLateFrame() {
    const bool plays = particles->IsPlaying();
    if (plays && !wasPlaying) startTime = Time::Now();
    wasPlaying = plays;
    const float left = plays ? 1 - (Time::Now() - startTime) / _duration : 0;
    light->intensity = _intensity * left * left;
    if (light->IsEnabled() != left > 0) light->SetEnabled(left > 0);
}

void EffectLight::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_colour));
    visit(FIELD(_intensity));
    visit(FIELD(_range));
    visit(FIELD(_duration));
}

}  // namespace game

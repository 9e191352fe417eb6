#pragma once

#include "engine/maths/colour.h"
#include "engine/objects/component.h"

namespace game {

class Light;
class ParticleSystem;

// Lights up what is around an effect when it begins, such as an explosion. Stands beside its first particle
// system.
class EffectLight : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Colour _colour = Colour::White;
    float _intensity = 1;
    // How far it reaches, in metres, and how many seconds it takes to go out.
    float _range = 10;
    float _duration = 0.2f;

    Ref<ParticleSystem> particles;
    Ref<Light> light;
    bool wasPlaying = false;
    float startTime = 0;
};

}  // namespace game

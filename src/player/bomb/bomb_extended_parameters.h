#pragma once

#include "engine/assets/asset.h"

namespace game {

class Flare;
class ParticleSystem;

// How the bomb beeps from this many seconds before the end: once in each interval.
class BombBeepStep {
public:
    float Time() const { return _time; }
    float Interval() const { return _interval; }

    void VisitFields(FieldVisitor& visit);

private:
    float _time = 0;
    float _interval = 0;
};

// How the bomb looks and beeps where it lies.
class BombExtendedParameters : public Asset {
public:
    const Ref<ParticleSystem>& ExplosionParticle() const { return _explosionParticle; }
    // The rotation of a planted bomb in degrees; y is added to the planter's own.
    Vector3 BombRotation() const { return _bombRotation; }
    Vector3 BombOffset() const { return _bombOffset; }
    Vector3 ExplosionParticleOffset() const { return _explosionParticleOffset; }
    // The beeps, by falling time.
    const std::vector<BombBeepStep>& BeepSteps() const { return _beepSteps; }
    // How many seconds before the end it gives its last signal.
    float FinalClipTime() const { return _finalClipTime; }
    float PlantedIndicatorBrightness() const { return _plantedIndicatorBrightness; }
    const Ref<Flare>& PlantedIndicatorFlare() const { return _plantedIndicatorFlare; }
    // The flare of a dropped bomb's light, and that of one that goes off.
    const Ref<Flare>& DetonatedIndicatorFlare() const { return _detonatedIndicatorFlare; }
    // How bright the light of a dropped bomb is.
    float IndicatorBrigthnes() const { return _indicatorBrigthnes; }
    float IndicatorSignalInterval() const { return _indicatorSignalInterval; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<ParticleSystem> _explosionParticle;
    Vector3 _bombRotation;
    Vector3 _bombOffset;
    Vector3 _explosionParticleOffset;
    std::vector<BombBeepStep> _beepSteps;
    float _finalClipTime = 0;
    float _plantedIndicatorBrightness = 0;
    Ref<Flare> _plantedIndicatorFlare;
    Ref<Flare> _detonatedIndicatorFlare;
    float _indicatorBrigthnes = 0;
    float _indicatorSignalInterval = 0;
};

}  // namespace game

#pragma once

#include "engine/assets/asset.h"

namespace game {

class Flare;
class ParticleSystem;

// From this many seconds before the end, a beep each interval.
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
    // Degrees; y is the planter's own.
    Vector3 BombRotation() const { return _bombRotation; }
    Vector3 BombOffset() const { return _bombOffset; }
    Vector3 ExplosionParticleOffset() const { return _explosionParticleOffset; }
    // By falling time.
    const std::vector<BombBeepStep>& BeepSteps() const { return _beepSteps; }
    // Seconds before the end at which it gives its last signal.
    float FinalClipTime() const { return _finalClipTime; }
    float PlantedIndicatorBrightness() const { return _plantedIndicatorBrightness; }
    const Ref<Flare>& PlantedIndicatorFlare() const { return _plantedIndicatorFlare; }
    // Of one that was dropped, and of one that goes off.
    const Ref<Flare>& DetonatedIndicatorFlare() const { return _detonatedIndicatorFlare; }
    // Of one that was dropped.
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

#pragma once

#include "engine/assets/asset.h"
#include "engine/maths/curve.h"
#include "player/camera/camera_effect.h"

namespace game {

class BipedMap;

// The settings of PlayerDieEffect: metres, degrees and seconds; curves run over the effect from 0 to 1.
class PlayerDieEffectParameters : public Asset {
public:
    // Where the camera is put, from the hip, before its way begins in the same frame; z is towards the killer.
    Vector3 InitialOffset;
    // How high above the hip and how far from the killer the camera goes, and how far down it looks.
    Curve YAxisProjectionCurve = Curve::Linear({{0, 1}, {0.35f, 1.3f}, {1, 1.6f}});
    Curve DistancingCurve = Curve::Linear({{0, 0.2f}, {0.35f, 1.4f}, {1, 2.2f}});
    Curve XAxisRotationCurve = Curve::Linear({{0, 0}, {0.35f, 14}, {1, 18}});
    float EffectDuration = 1.8f;
    // For an animator of the effect's own; it has none yet.
    Ref<StateMachine> AnimatorController;

    void VisitFields(FieldVisitor& visit) override;
};

// Draws the camera back from a falling player, past whom it looks at their killer.
class PlayerDieEffect : public CameraEffect {
public:
    // A routine for the caller to run. The camera stays where it comes to until it is attached to a player
    // again. ArgumentNullException when either is missing.
    Routine PlayEffect(Ref<BipedMap> character, Ref<Object> killerTransform);
    void PlayCameraAnimation() override { animationController->PlayDieEffect(); }

    void OnCreate() override;

private:
    Ref<PlayerDieEffectParameters> parameters;
    // Holds the camera during the effect.
    Ref<Object> pivot;
};

}  // namespace game

#pragma once

#include <vector>

#include "core/records/transform_tr.h"
#include "engine/maths/curve.h"
#include "player/controller.h"
#include "player/footstep_listener.h"
#include "player/movement/movement_listener.h"
#include "player/spine_post_rotation_listener.h"
#include "player/weapons/weapon_set_listener.h"

namespace game {

class MecanimController;
class MovementController;
class PlayerController;
class PlayerOcclusionController;

// The life in the first-person view: it trails behind turns, dips at jumps and landings, and shakes with each
// step. And the rhythm of the steps themselves, for everybody who sees or hears the player.
class ArmsAnimationController : public Player::Controller,
                                public IWeaponSetListener,
                                public ISpinePostRotationListener,
                                public IMovementListener {
public:
    // What the first-person camera adds to its own place below its holder.
    const TransformTR& AdditiveCameraAnimation() const { return additiveCameraAnimation; }
    // Where that holder stands: below the arms' upper spine, as the weapon in hand wants it.
    const Ref<Object>& FpsCamPlaceholder() const { return cameraPlaceholder; }

    void OnPreInitialize() override;
    void OnInitialize(game::Team team) override;
    // The steps.
    void OnLateUpdate() override;
    void OnBipedMapSet(const Ref<game::BipedMap>& map) override;
    void OnWeaponSet(const Ref<WeaponController>& weapon) override;
    void OnTpsSpinePostRotation() override {}
    // The view.
    void OnFpsSpinePostRotation() override;
    void OnMovementInit() override {}
    void OnMovementJump() override;
    void OnMovementLand(float fallDuration) override;
    void OnMovementCrouch() override {}
    void OnMovementStand() override {}

    void VisitFields(FieldVisitor& visit) override;

private:
    // Poses of the camera at full swing; what counts is how far each is from the first one. 0 centre, 1 up,
    // 2 right, 3 down, 4 left, 5 full speed ahead.
    struct OffsetPoints {
        std::vector<Ref<Object>> point;

        void VisitFields(FieldVisitor& visit) { visit(FIELD(point)); }
    };
    // Seconds; weights are parts of a full swing.
    struct ArmsOffsetInfo {
        // From the speed of turning, in parts of the relative speed (degrees a second), to a weight.
        Curve offsetCoeffCurve;
        float relativeSpeed = 0;
        Curve jumpAnimCurve;
        float jumpDuration = 0;
        Curve landAnimCurve;
        float landDuration = 0;
        // From the seconds of the fall to how much of the landing shows.
        Curve FallDurationMultCurve;

        void VisitFields(FieldVisitor& visit);
    };
    // Speeds in metres a second, cycles of two steps each.
    struct FootstepTraceParameters {
        float DeadzoneDuration = 0;
        float TracingStartMinSpeed = 0;
        // From the player's speed to cycles a second: beside the walk animation, which corrects it by at most
        // the corrector's speed, and without one.
        Curve FootstepCycleSpeedCurve;
        float FootstepCycleCorrectorSpeed = 0;
        Curve FootstepCycleSpeedCurveFPS;
        Curve FootstepCycleSpeedCurveTPS;

        void VisitFields(FieldVisitor& visit);
    };
    // How a cycle of steps shakes the view: centimetres over the cycle, and a factor over the seconds of
    // walking.
    struct ArmsAnimationParametres {
        Curve XAxisAnimtion;
        Curve YAxisAnimtion;
        Curve ZAxisAnimtion;
        Curve ArmsShakingMultiplier;

        void VisitFields(FieldVisitor& visit);
    };

    OffsetPoints offsetPoints;
    ArmsOffsetInfo armsOffsetInfo;
    // Whose turning the view trails behind, and the first-person camera's holder.
    Ref<Object> fpsDirective;
    Ref<Object> fpsCamera;
    FootstepTraceParameters _footstepTraceParameters;
    ArmsAnimationParametres _armsAnimationParametres;

    Ref<Object> cameraPlaceholder;
    TransformTR additiveCameraAnimation;
};

}  // namespace game

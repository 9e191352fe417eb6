#pragma once

#include "core/records/transform_tr.h"
#include "player/curved_value.h"

namespace game {

// How a player's view and spine follow the aim: metres, seconds and degrees. The player's template may change
// any of it; what stands here is what has been played with. All curves run over 0 to 1.
struct AimingParameters {
    // Where the eyes are above the feet; only the position counts.
    TransformTR FPSOffsetStand{{0, 1.62f, 0}, {}};
    TransformTR FPSOffsetCrouch{{0, 1.16f, 0}, {}};
    // How far up the eyes are, from 0 for crouched to 1 for upright. Despite their names, which templates have as
    // well, the first is for getting up and the second for getting down.
    CurvedValue FPSOffsetCurveStandToCrouch{Curve::Linear({{0, 0}, {0.3f, 0.45f}, {0.7f, 0.88f}, {1, 1}}), 1,
                                            0.2f, 2};
    CurvedValue FPSOffsetCurveCrouchToStand{Curve::Linear({{0, 1}, {0.3f, 0.55f}, {0.7f, 0.12f}, {1, 0}}), 1,
                                            0.18f, 3};
    // How the eyes sink after a landing.
    CurvedValue fpsAdditiveOffsetOnLand{Curve::Linear({{0, 0}, {0.25f, -1}, {0.6f, -0.35f}, {1, 0}}), 0.09f,
                                        0.32f, 1};
    // Plain curves, named by where they begin and end. A life begins with the eyes on 11, which is upright, and on
    // 00, as there was no landing.
    struct GeneralData {
        CurvedValue curve00{Curve::Linear({{0, 0}}), 1, 1, 4};
        CurvedValue curve01{Curve::Linear({{0, 0}, {1, 1}}), 1, 1, 5};
        CurvedValue curve11{Curve::Linear({{0, 1}}), 1, 1, 6};

        void VisitFields(FieldVisitor& visit);
    } generalData;

    // How the hold of one weapon becomes that of the next.
    Curve weaponPHTCurve = Curve::Linear({{0, 0}, {0.3f, 0.2f}, {0.7f, 0.8f}, {1, 1}});
    float weaponPHTDuration = 0.25f;

    Vector3 defaultHeadRotation;
    // Added to where the head looks.
    Vector3 headOffset;
    // How far the spine turns against the body.
    float verticalClamp = 75;
    float horizontalClamp = 75;

    void VisitFields(FieldVisitor& visit);
};

// For trying things out.
struct TuningParams {
    // Others see the player's spine as the animation has it, not turned to the aim.
    bool disableSpinesRotation = false;

    void VisitFields(FieldVisitor& visit) { visit(FIELD(disableSpinesRotation)); }
};

}  // namespace game

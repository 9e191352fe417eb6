#pragma once

#include "core/records/transform_tr.h"
#include "player/curved_value.h"

namespace game {

// How a player's view and spine follow the aim; stored on the player's template. Seconds, degrees, metres.
struct AimingParameters {
    // What view offsets follow from the start: at rest after a landing, and standing.
    struct GeneralData {
        CurvedValue curve00;
        CurvedValue curve01;
        CurvedValue curve11;

        void VisitFields(FieldVisitor& visit);
    };

    // Where the eyes are; only the position counts.
    TransformTRS FPSOffsetStand;
    TransformTRS FPSOffsetCrouch;
    // Getting up and getting down, 0 crouching to 1 standing.
    CurvedValue FPSOffsetCurveStandToCrouch;
    CurvedValue FPSOffsetCurveCrouchToStand;
    // How the view sinks after a landing.
    CurvedValue fpsAdditiveOffsetOnLand;

    // How the hold of one weapon becomes that of the next.
    Curve weaponPHTCurve;
    float weaponPHTDuration = 0;
    // After this long, getting up or down is done.
    float weaponMTDuration = 0;

    GeneralData generalData;
    TransformTRS defaultWeaponOffset;
    Vector3 defaultHeadRotation;
    // Added to where the head looks.
    Vector3 headOffset;
    // How far the spine turns against the body.
    float verticalClamp = 0;
    float horizontalClamp = 0;

    void VisitFields(FieldVisitor& visit);
};

}  // namespace game

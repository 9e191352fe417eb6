#pragma once

#include "player/curved_value.h"

namespace game {

// How a player moves: metres, seconds and degrees. The player's template may change any of it; what stands
// here is what has been played with. All curves run over 0 to 1 unless stated.
struct PlayerTranslationParameters {
    // The speed over level ground of a player who stands and has nothing heavy in hand.
    float speedDefault = 5;
    // How fast the way follows the stick, in full deflections a second.
    float moveDirectionChangeSpeed = 12;
    // Stored, but nothing asks for it; so are two more below.
    float mecanimDirectionChangeSpeed = 0;

    struct WalkParameters {
        float walkSpeedMultiplier = 1;
        float defaultAcceleration = 0;

        void VisitFields(FieldVisitor& visit);
    } walkParameters;

    // The body stands still while the head looks about; from 60 degrees on it turns after the head. The first
    // curve and duration are for 60 degrees, the second for 180.
    struct IdleParameters {
        Curve rotationCurve1 = Curve::Linear({{0, 0}, {0.25f, 0.15f}, {0.75f, 0.9f}, {1, 1}});
        float rotationDuration1 = 0.35f;
        Curve rotationCurve2 = Curve::Linear({{0, 0}, {0.25f, 0.15f}, {0.75f, 0.9f}, {1, 1}});
        float rotationDuration2 = 0.55f;

        void VisitFields(FieldVisitor& visit);
    } idleParameters;

    struct CrouchParameters {
        float crouchSpeedMultiplier = 0.45f;
        // The stand coefficient on the way down.
        CurvedValue standToCrouchCurve{Curve::Linear({{0, 1}, {1, 0}}), 1, 0.18f, 7};

        void VisitFields(FieldVisitor& visit);
    } crouchParameters;

    struct JumpParameters {
        float upwardSpeedDefualt = 0;
        // How far the leap is in the animation: 0 pushes off, 1 has the legs tucked. In the air, and after
        // it.
        CurvedValue jumpCurve{Curve::Linear({{0, 0}, {0.5f, 0.7f}, {1, 1}}), 1, 0.4f, 8};
        CurvedValue landCurve{Curve::Linear({{0, 0}, {1, 0}}), 1, 0.25f, 9};
        // The least speed that a leap keeps, in metres a second.
        CurvedValue minSpeedCurve{Curve::Linear({{0, 0}, {1, 0}}), 1, 1, 10};

        // How a landing slows the player down; its length and depth over the seconds of the fall.
        Curve LandDelayCurve = Curve::Linear({{0, 1}, {0.4f, 0.6f}, {1, 0}});
        Curve LandDelayDurationCurve = Curve::Linear({{0.2f, 0.1f}, {0.4f, 0.25f}, {1, 0.6f}});
        Curve LandDelayMultCurve = Curve::Linear({{0.2f, 0}, {0.4f, 0.35f}, {1, 0.8f}});

        // What is left of the speed after pulling the stick back in the air.
        CurvedValue MovementStopCurve{Curve::Linear({{0, 1}, {0.5f, 0.25f}, {1, 0}}), 1, 0.35f};
        // How fast the way through the air turns after the head, in hundreds of degrees a second, over the
        // head's own speed in the same unit.
        Curve YRotationSpeedCurve = Curve::Linear({{0, 0}, {2, 2}, {4, 2.6f}});
        // What counts of that, by how far the stick is from straight ahead to the side of the turn; 1 is
        // straight back. The way turns only for a stick at the side.
        Curve YRotationSpeedMultCurve =
            Curve::Linear({{0, 0}, {0.2f, 0.9f}, {0.5f, 1}, {0.75f, 0.4f}, {1, 0}});
        // How much speed the stick adds in the air.
        float JumpMoveSpeed = 1.2f;

        void VisitFields(FieldVisitor& visit);
    } jumpParameters;

    // The capsule that collides with the level.
    struct CharacterColliderParameters {
        Vector3 centerOnStand{0, 0.9f, 0};
        float heightOnStand = 1.8f;
        Vector3 centerOnCrouch{0, 0.65f, 0};
        float heightOnCrouch = 1.3f;

        void VisitFields(FieldVisitor& visit);
    } characterColliderParameters;

    // Plain curves, named by where they begin and end.
    struct GeneralCurveTypes {
        CurvedValue curveLinear01{Curve::Linear({{0, 0}, {1, 1}}), 1, 1, 11};
        // How far the leap is before the first one of a life: its multiplier makes that 0.
        CurvedValue curveLinear11{Curve::Linear({{0, 1}}), 0, 1, 12};

        void VisitFields(FieldVisitor& visit);
    } generalCurveTypes;

    void VisitFields(FieldVisitor& visit);
};

}  // namespace game

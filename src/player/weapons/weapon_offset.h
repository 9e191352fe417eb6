#pragma once

#include "core/records/transform_tr.h"
#include "engine/objects/component.h"

namespace game {

// How somebody holds a weapon: the angles of both arms, and where weapon, hands, body and camera are.
struct OffsetInfo {
    Vector3 leftArmAnglesStand;
    Vector3 rightArmAnglesStand;
    Vector3 leftArmAnglesCrouch;
    Vector3 rightArmAnglesCrouch;
    TransformTRS wDirOnStand;
    TransformTRS wDirOnCrouch;
    TransformTRS rightHandOffset;
    TransformTRS leftHandOffset;
    TransformTRS spineOffset;
    TransformTRS hipOffset;
    TransformTRS spineFPSOffset;
    TransformTRS cameraFPSOffset;

    void VisitFields(FieldVisitor& visit);
};

// Where the hands lie on a weapon.
struct HandleOffsetInfo {
    TransformTRS rightHandTransform;
    TransformTRS leftHandTransform;

    void VisitFields(FieldVisitor& visit);
};

// A pose that is kept with a weapon's model, for tools that make such poses. Matches read WeaponAnimationParameters.
class WeaponOffset : public Component {
public:
    OffsetInfo offsetInfo;
    HandleOffsetInfo handleOffsetInfo;

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game

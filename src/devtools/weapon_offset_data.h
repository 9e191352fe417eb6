#pragma once

#include <vector>

#include "core/records/transform_tr.h"
#include "engine/assets/asset.h"
#include "engine/base/client.h"
#include "engine/objects/component.h"

namespace game {

class PlayerController;

// Where a weapon and those who hold it are moved to, against their rig.
class WeaponOffsetData : public Asset {
public:
    TransformTRS wDirOnStand;
    TransformTRS wDirOnCrouch;
    TransformTRS rightHandOffset;
    TransformTRS leftHandOffset;
    TransformTRS spineOffset;
    TransformTRS hipOffset;
    TransformTRS spineFPSOffset;
    TransformTRS cameraFPSOffset;
    std::vector<TransformTRS> additveOffsetData;

    void VisitFields(FieldVisitor& visit) override;
};

// A tool for finding such offsets by hand.
class WeaponOffsetHelperTool : public Component {
public:
    // The tool; missing while there is none.
    static const Ref<WeaponOffsetHelperTool>& Instance() { return *instance; }

    Ref<PlayerController> playerController;
    bool isBoneVisualization = false;

    // Does nothing: offsets aren't kept yet.
    void SaveCameraOffsetParameters() {}

    void OnCreate() override { *instance = this; }
    void VisitFields(FieldVisitor& visit) override;

private:
    static inline ClientLocal<Ref<WeaponOffsetHelperTool>> instance;
};

}  // namespace game

#pragma once

#include "devtools/level_testing.h"
#include "player/bone_id.h"

namespace game {

// A test match for dying in: T hits the local player, from where a cube stands.
class RagdollTesting : public LevelTesting {
public:
    // Hears T alone, in place of all that the keys do in other test matches.
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    BoneId _bone = BoneId::Spine2;
    WeaponId _weaponId = WeaponId::AKR;
    Ref<Object> _directionCube;
};

}  // namespace game

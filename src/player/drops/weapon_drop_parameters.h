#pragma once

#include "engine/assets/asset.h"

namespace game {

class PhysicsMaterial;
class SoundClip;

// What all dropped weapons have in common.
class WeaponDropParameters : public Asset {
public:
    // Nothing reads the force and the clips.
    int Force() const { return _force; }
    const Ref<PhysicsMaterial>& Material() const { return _material; }
    const Ref<SoundClip>& DropCollisionClip() const { return _dropCollisionClip; }
    const Ref<SoundClip>& TakeClip() const { return _takeClip; }
    // Paths of sounds: of a weapon that strikes something, and of one that a player takes.
    const std::string& DropCollisionEvent() const { return _dropCollisionEvent; }
    const std::string& TakeEvent() const { return _takeEvent; }

    void VisitFields(FieldVisitor& visit) override;

private:
    int _force = 0;
    Ref<PhysicsMaterial> _material;
    Ref<SoundClip> _dropCollisionClip;
    Ref<SoundClip> _takeClip;
    std::string _dropCollisionEvent;
    std::string _takeEvent;
};

}  // namespace game

#pragma once

#include "player/weapons/weapon_sound_parameters.h"

namespace game {

// What is heard of a gun.
class GunSoundParameters : public WeaponSoundParameters {
public:
    const std::string& FpsShotEvent() const { return _fpsShotEvent; }
    const std::string& TpsShotEvent() const { return _tpsShotEvent; }
    const std::string& FpsScopeEvent() const { return _fpsScopeEvent; }
    const std::string& TpsScopeEvent() const { return _tpsScopeEvent; }
    // The cartridges that fall; for the holder.
    const std::string& ShellsEvent() const { return _shellsEvent; }
    // Whether each shot has a sound of its own, or a burst one that lasts.
    bool IsFpsSingleShot() const { return _isFpsSingleShot; }

    void VisitFields(FieldVisitor& visit) override;

private:
    std::string _fpsShotEvent;
    std::string _tpsShotEvent;
    std::string _fpsScopeEvent;
    std::string _tpsScopeEvent;
    std::string _shellsEvent;
    bool _isFpsSingleShot = false;
};

}  // namespace game

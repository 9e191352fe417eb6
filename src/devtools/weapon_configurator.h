#pragma once

#include "engine/objects/component.h"
#include "modes/player_characters.h"
#include "weapons/weapon_id.h"

namespace game {

class Camera;
class PlayerController;
class WeaponAnimationTool;
class WeaponController;

// A bench for how a weapon is held: somebody who stands there with it, outside of any match, and the tool
// that moves them through its clips.
class WeaponConfigurator : public Component {
public:
    WeaponId weapon = WeaponId::AKR;

    // Called once in a scene.
    void CreateCharacter();
    const Ref<PlayerController>& Player() const { return _player; }

    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    std::string _ctArms;
    PlayerCharacters _ctCharacters;
    Ref<Camera> _fpsCamera;
    Ref<PlayerController> _player;
    Ref<WeaponController> _weaponController;
    Ref<WeaponAnimationTool> _animationTool;
};

}  // namespace game

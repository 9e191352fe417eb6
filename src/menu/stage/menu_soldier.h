#pragma once

#include "engine/animation/animator.h"

namespace game {

class SkinDefinition;

// The soldier behind the menu. They hold their weapon, in the skin that the player wears on it or else the
// rarest that they have, and take a closer look at it now and then.
class MenuSoldier : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void HoldWeapon();
    // None while the player has no skin for the weapon.
    Ref<SkinDefinition> FindSkin() const;

    Ref<Animator> _animator;
    Ref<Object> _hand;
    // The template of the weapon, and its number in the state machine.
    Ref<Object> _weapon;
    int _weaponNumber = 0;
    float _secondsBetweenLooks = 12;

    Ref<Object> held;
    Ref<SkinDefinition> heldSkin;
    float wait = 0;
};

}  // namespace game

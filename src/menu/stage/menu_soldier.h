#pragma once

#include "engine/animation/animator.h"

namespace game {

// The soldier behind the menu. They hold their weapon, and have a closer look at it now and then.
class MenuSoldier : public Component {
public:
    void OnStart() override;
    void OnEnabled() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Animator> _animator;
    Ref<Object> _hand;
    // The template of the weapon, and its number in the state machine.
    Ref<Object> _weapon;
    int _weaponNumber = 0;
    float _secondsBetweenLooks = 12;

    float wait = 0;
};

}  // namespace game

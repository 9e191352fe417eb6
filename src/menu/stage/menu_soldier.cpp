#include "menu/stage/menu_soldier.h"

#include "engine/objects/loop.h"

namespace game {

REGISTER_CLASS(MenuSoldier);

void MenuSoldier::OnStart() {
    _weapon->Clone(_hand);
}

// While they are out of sight their animator forgets everything.
void MenuSoldier::OnEnabled() {
    _animator->SetInteger("WeaponNO", _weaponNumber);
    _animator->SetTrigger("TakeWeapon");
    wait = _secondsBetweenLooks;
}

void MenuSoldier::OnFrame() {
    wait -= Time::Delta();
    if (wait > 0) return;
    wait = _secondsBetweenLooks;
    _animator->SetTrigger("Inspect");
}

void MenuSoldier::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_animator));
    visit(FIELD(_hand));
    visit(FIELD(_weapon));
    visit(FIELD(_weaponNumber));
    visit(FIELD(_secondsBetweenLooks));
}

}  // namespace game

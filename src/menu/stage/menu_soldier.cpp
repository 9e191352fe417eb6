#include "menu/stage/menu_soldier.h"

#include "core/assets/resource_loader.h"
#include "engine/objects/loop.h"
#include "engine/render/material.h"
#include "engine/render/renderer.h"
#include "inventory/inventory_manager.h"
#include "inventory/skin_resource_paths.h"

namespace game {

REGISTER_CLASS(MenuSoldier);

void MenuSoldier::HoldWeapon() {
    const Ref<SkinDefinition> skin = FindSkin();
    if (held && skin == heldSkin) return;
    if (held) Object::Destroy(held);
    held = _weapon->Clone(_hand);
    heldSkin = skin;
    if (!skin) return;
    const Ref<Material> look = ResourceLoader::Load<Material>(SkinResourcePaths::GetPbrMaterialPath(*skin));
    // The body with its parts; beside it are flashes.
    for (const Ref<Renderer>& part : held->Child(0)->FindAllInChildren<Renderer>(true))
        part->SetSharedMaterial(look);
}

Ref<SkinDefinition> MenuSoldier::FindSkin() const {
    if (!InventoryManager::IsInitialized()) return nullptr;
    const InventoryManager& inventory = *InventoryManager::Instance();
    const auto weapon = WeaponId(_weaponNumber);
    const EquippedSkins worn = inventory.GetEquippedSkins();
    if (const SkinItem* skin = worn.GetSkin(Team::Ct, weapon)) return skin->SkinDefinition;
    Ref<SkinDefinition> rarest;
    SkinValue value = SkinValue::None;
    for (const auto& item : inventory.GetSkinInventoryItems()) {
        const Ref<SkinDefinition>& skin = inventory.GetSkinDefinition(item->Definition->Id);
        const SkinValue worth = inventory.GetSkinValue(item->Definition->Id);
        if (skin->WeaponId() != weapon || worth <= value) continue;
        rarest = skin;
        value = worth;
    }
    return rarest;
}

// While they are out of sight their animator forgets everything, and the player may have changed skins.
void MenuSoldier::OnEnabled() {
    HoldWeapon();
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

#include "player/weapons/weapon_sticker_manager.h"

#include "inventory/inventory_manager.h"
#include "inventory/skin_resource_paths.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_map.h"

namespace game {

void WeaponStickerManager::OnInit() {
    std::vector<WeaponId> weapons = WeaponAssetNames::GetBaseWeaponIds();
    std::erase_if(weapons, &WeaponIdExtensions::IsKnife);
    weapons.push_back(WeaponId::GrenadeSmoke);
    for (const WeaponId weapon : weapons) {
        Slots& slots = slotTemplates[weapon];
        for (int i = 0; i < int(slots.size()); ++i) {
            const auto load = [&](StickerVariant on) {
                return WeaponAssetNames::LoadStickerSlot(weapon, i + 1, on);
            };
            const Ref<Object> magazine = load(StickerVariant::Magazine);
            slots[i] = StickerSlotSet(
                {load(StickerVariant::Default), load(StickerVariant::Gunlock), magazine, magazine});
        }
    }
    for (const Ref<StickerDefinition>& sticker : InventoryManager::Instance()->GetStickerDefinitions()) {
        if (!stickerMaterials.emplace(sticker->Id(), SkinResourcePaths::LoadPbrMaterial(*sticker)).second)
            throw DuplicateKeyException("There are two stickers " + ToText(sticker->Id()));
    }
}

void WeaponStickerManager::Stick(WeaponMap& map, int stickerId, int slot, WeaponId weaponId, int layer,
                                 bool visible) {
    auto stuck = map.Stickers.find(slot);
    if (stuck == map.Stickers.end()) {
        const auto templates = slotTemplates.find(weaponId);
        if (templates == slotTemplates.end())
            throw KeyNotFoundException(ToText(weaponId) + " has no places for stickers");
        if (slot < 0 || slot >= int(templates->second.size()))
            throw ArgumentOutOfRangeException("slot", std::to_string(slot));
        const auto clone = [&](StickerSlotSet::Part part, WeaponPartId on) -> Ref<Object> {
            const Ref<Object>& surface = templates->second[size_t(slot)].GetPart(part);
            const Ref<Object> parent = map.GetWeaponPart(on);
            if (!surface || !parent) return nullptr;
            const Ref<Object> made = surface->Clone(parent);
            made->SetLayer(layer);
            return made;
        };
        const StickerSlotSet set({clone(StickerSlotSet::Body, WeaponPartId::Weapon),
                                  clone(StickerSlotSet::Gunlock, WeaponPartId::Gunlock1),
                                  clone(StickerSlotSet::Magazine, WeaponPartId::Magazine1),
                                  clone(StickerSlotSet::SecondMagazine, WeaponPartId::Magazine2)});
        set.SetVisible(visible);
        stuck = map.Stickers.emplace(slot, set).first;
    }
    if (stickerId == 0) return;
    const auto material = stickerMaterials.find(InventoryItemId(stickerId));
    if (material == stickerMaterials.end())
        throw KeyNotFoundException("There is no sticker " + std::to_string(stickerId));
    stuck->second.SetMaterial(material->second);
}

void WeaponStickerManager::UnStick(WeaponMap& map) {
    for (const auto& [slot, sticker] : map.Stickers) sticker.DestroyParts();
    map.Stickers.clear();
}

}  // namespace game

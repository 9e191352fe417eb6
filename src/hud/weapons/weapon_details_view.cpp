#include "hud/weapons/weapon_details_view.h"

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "hud/weapons/gun_parameters_view.h"
#include "inventory/inventory_manager.h"
#include "matchdata/player_properties_extensions.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_material_manager.h"
#include "room/room_client.h"
#include "weapons/gun_parameters.h"

namespace game {

REGISTER_CLASS(WeaponDetailsView);

// Missing when the player wears none on their side.
static Ref<SkinDefinition> GetEquippedSkin(const WeaponParameters& weapon) {
    const Team team = PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer());
    const InventoryItemId skin = WeaponMaterialManager::Instance()->GetEquippedSkinId(team, weapon.Id());
    return skin == InventoryItemId::None ? nullptr : InventoryManager::Instance()->GetSkinDefinition(skin);
}

void WeaponDetailsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_nameText));
    visit(FIELD(_previewImage));
    visit(FIELD(_costTitle));
    visit(FIELD(_costText));
    visit(FIELD(_gunParamtersView));
}

void WeaponDetailsView::OnCreate() {
    _gunParamtersView->Show();
    Clear();
}

void WeaponDetailsView::Clear() {
    _nameText->SetText("");
    _previewImage->GetObject().SetActive(false);
    _costTitle->GetObject().SetActive(false);
    _costText->SetText("");
    _gunParamtersView->Hide();
}

void WeaponDetailsView::SetInventories(const std::vector<Ref<WeaponParameters>>& weapons) {
    std::vector<Ref<GunParameters>> guns;
    for (const Ref<WeaponParameters>& weapon : weapons) {
        if (auto* gun = dynamic_cast<GunParameters*>(weapon.Get())) guns.push_back(gun);
    }
    _gunParamtersView->SetGuns(guns);
}

void WeaponDetailsView::ShowDetails(const WeaponParameters& weapon) {
    _nameText->SetText(weapon.DisplayName());
    _previewImage->GetObject().SetActive(true);
    _costTitle->GetObject().SetActive(true);
    _previewImage->SetTexture(WeaponAssetNames::GetPreviewImage(weapon, GetEquippedSkin(weapon)));
    _costText->SetText("$" + std::to_string(weapon.Cost()));
    if (const auto* gun = dynamic_cast<const GunParameters*>(&weapon)) {
        _gunParamtersView->ShowGun(*gun);
    } else {
        _gunParamtersView->Hide();
    }
}

}  // namespace game

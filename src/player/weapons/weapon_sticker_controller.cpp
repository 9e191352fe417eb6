#include "player/weapons/weapon_sticker_controller.h"

#include "matchdata/player_properties_extensions.h"
#include "matchdata/sticker_player_properties.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_controller.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_material_manager.h"
#include "player/weapons/weapon_sticker_manager.h"
#include "room/room.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(WeaponStickerController);

void WeaponStickerController::OnSetPlayer(const Ref<PlayerController>& player) {
    Controller::OnSetPlayer(player);
    if (OwnerId() != PlayerId() || !player->IsMine()) return;
    const RoomPlayer self = RoomClient::Current().LocalPlayer();
    const SkinItem* skin = WeaponMaterialManager::Instance()->GetEquippedSkin(
        PlayerPropertiesExtensions::GetTeam(self), WeaponId());
    if (!skin) return;
    for (int slot = 1; slot <= InventoryExtension::StickerSlots; ++slot) {
        StickerPlayerProperties::SetSticker(self, int(SkinId()), slot,
                                            InventoryExtension::GetSticker(*skin->ItemProperties, slot));
    }
}

void WeaponStickerController::Show() {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    const RoomPlayer owner = room ? room->FindPlayer(OwnerId()) : RoomPlayer();
    if (!owner) return;
    WeaponStickerManager& manager = *WeaponStickerManager::Instance();
    for (const auto [slot, sticker] : StickerPlayerProperties::GetStickers(owner, int(SkinId()))) {
        // What others tell may be wrong.
        if (!manager.CanStick(sticker, WeaponId())) continue;
        manager.Stick(*WeaponMap(), sticker, slot - 1, WeaponId(), WeaponController::FpsLayer, true);
    }
}

void WeaponStickerController::Hide() {
    WeaponStickerManager::Instance()->UnStick(*WeaponMap());
}

}  // namespace game

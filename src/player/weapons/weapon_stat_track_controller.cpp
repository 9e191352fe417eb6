#include "player/weapons/weapon_stat_track_controller.h"

#include "inventory/inventory_manager.h"
#include "inventory/stat_track_controller.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/stat_track_player_properties.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_manager.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_material_manager.h"
#include "room/room.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(WeaponStatTrackController);

// Seconds.
static constexpr float refreshInterval = 0.3f;
static constexpr float blinkInterval = 1;

void WeaponStatTrackController::Initialize(int ownerId, InventoryItemId skinId) {
    Controller::Initialize(ownerId, skinId);
    isStatTrack = InventoryManager::Instance()->IsStatTrackSkin(skinId);
}

void WeaponStatTrackController::OnSetPlayer(const Ref<PlayerController>& player) {
    Controller::OnSetPlayer(player);
    if (!isStatTrack || OwnerId() != PlayerId() || !player->IsMine()) return;
    const RoomPlayer self = RoomClient::Current().LocalPlayer();
    const int32_t item = WeaponMaterialManager::Instance()->GetEquippedInventoryItemId(
        PlayerPropertiesExtensions::GetTeam(self), WeaponId(), SkinId());
    if (!item) return;
    StatTrackPlayerProperties::SetStatTrackValue(self, int(SkinId()),
                                                 InventoryManager::Instance()->GetStatTrackProperty(item));
}

void WeaponStatTrackController::Show() {
    if (!isStatTrack) return;
    StopAllRoutines();
    counter = WeaponManager::Instance()->BindStatTrack(*WeaponMap());
    if (!counter) return;
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    owner = room ? room->FindPlayer(OwnerId()) : RoomPlayer();
    ShowValue();
    if (OwnerId() != PlayerId()) {
        StartRoutine(Blink());
    } else if (owner) {
        StartRoutine(Refresh());
    }
}

void WeaponStatTrackController::Hide() {
    if (!counter) return;
    StopAllRoutines();
    // The weapon that came to hand after this one may have taken it already.
    if (counter->GetObject().Parent() == Ref<Object>(&GetObject()))
        WeaponManager::Instance()->UnbindStatTrack();
    counter = nullptr;
}

void WeaponStatTrackController::ShowValue() {
    counter->SetValue(owner ? StatTrackPlayerProperties::GetStatTrackValue(owner, int(SkinId())) : 0);
}

Routine WeaponStatTrackController::Refresh() {
    while (counter) {
        ShowValue();
        co_yield Wait::Seconds(refreshInterval);
    }
}

Routine WeaponStatTrackController::Blink() {
    for (bool unknown = false; counter; unknown = !unknown) {
        counter->SetUnknownState(unknown);
        co_yield Wait::Seconds(blinkInterval);
    }
}

}  // namespace game

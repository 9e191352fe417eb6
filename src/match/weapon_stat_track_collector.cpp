#include "match/weapon_stat_track_collector.h"

#include "inventory/inventory_manager.h"
#include "match/game_controller.h"
#include "matchdata/stat_track_player_properties.h"
#include "player/weapons/weapon_material_manager.h"
#include "weapons/weapon_parameters.h"

namespace game {

void WeaponStatTrackCollector::OnCreate() {
    GameController::Instance()->PlayerKilledEvent.AddListener(&WeaponStatTrackCollector::OnPlayerKilled);
}

void WeaponStatTrackCollector::OnPlayerKilled(const HitEventArgs& kill) {
    const Ref<InventoryManager>& inventory = InventoryManager::Instance();
    const RoomPlayer player = GameController::Instance()->Player();
    if (!kill.SkinDefinition || !inventory->IsStatTrack(kill.SkinDefinition->NumId()) ||
        kill.WeaponOwnerId != player.Number())
        return;
    const int item = WeaponMaterialManager::Instance()->GetEquippedInventoryItemId(
        GameController::Instance()->GetTeam(), kill.WeaponParameters->Id(), kill.SkinDefinition->Id());
    if (!item) return;
    StatTrackPlayerProperties::SetStatTrackValue(player, kill.SkinDefinition->NumId(),
                                                 inventory->IncStatTrackProperty(item));
}

}  // namespace game

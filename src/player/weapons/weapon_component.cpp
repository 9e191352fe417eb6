/*
 * Keeps what the components of a weapon have in common: its data and map, its owner and skin, and
 * the player and view it serves now. PreInitialize sets what belongs to the weapon itself, the
 * later calls what belongs to its use, and OnReturnToPool clears the player's side again. Most
 * getters throw when their value isn't set, so a call out of order shows at once.
 */
#include "player/weapons/weapon_component.h"

#include "core/world/component_extensions.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_assets.h"
#include "player/weapons/weapon_map.h"
#include "weapons/weapon_parameters.h"

namespace game::Inventory {

template <class T>
static const Ref<T>& Required(const Ref<T>& value, const char* name) {
    // The name is there for the message, such as "Player is not set".
    if (!value) throw Exception(std::string(name) + " is not set");
    return value;
}

void Controller::PreInitialize(const WeaponAssets& assets) {
    weaponParameters = assets.WeaponParameters;
    // The namespace is needed, since inside this class WeaponMap is the getter.
    weaponMap = GetRequiredComponent<game::WeaponMap>(*this);
}

void Controller::Initialize(int owner, InventoryItemId skin) {
    ownerId = owner;
    skinId = skin;
}

void Controller::OnSetPlayer(const Ref<PlayerController>& value) {
    player = value;
}

void Controller::OnViewModeSet(ViewMode mode) {
    // None stands for "not set" in GetViewMode. The check comes first, so a refused call keeps the
    // old mode.
    if (mode == ViewMode::None) throw Exception("Invalid ViewMode.None");
    viewMode = mode;
}

// The parameters and the map of the weapon stay, so it can be used again without another
// PreInitialize.
void Controller::OnReturnToPool() {
    viewMode = ViewMode::None;
    skinId = InventoryItemId::None;
    bipedMap = nullptr;
    player = nullptr;
}

WeaponId Controller::WeaponId() const {
    return weaponParameters->Id();
}

int Controller::PlayerId() const {
    // Unlike Player(), this may be asked without a player and then gives -1.
    return player ? player->PlayerId() : -1;
}

const Ref<PlayerController>& Controller::Player() const {
    return Required(player, "Player");
}

const Ref<BipedMap>& Controller::BipedMap() const {
    return Required(bipedMap, "BipedMap");
}

const Ref<WeaponMap>& Controller::WeaponMap() const {
    return Required(weaponMap, "WeaponMap");
}

ViewMode Controller::GetViewMode() const {
    if (viewMode == ViewMode::None) throw Exception("ViewMode is not set");
    return viewMode;
}

}  // namespace game::Inventory

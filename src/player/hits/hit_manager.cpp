#include "player/hits/hit_manager.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/log/tagged_logger.h"
#include "inventory/inventory_manager.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/biped_map.h"
#include "player/weapons/weapon_manager.h"

namespace game {

namespace {

constexpr int64_t Most = std::numeric_limits<int32_t>::max();

// Numbers of other players may be anything: none of them heals, and none runs over.
int32_t Saturate(int64_t value) {
    return int32_t(std::clamp(value, -Most, Most));
}

// What armour holds back of one record's damage, cut to a whole number.
int64_t Absorb(const HitInfoMessage& hit) {
    const float penetration =
        std::isfinite(hit.ArmorPenetration) ? std::clamp(hit.ArmorPenetration, 0.0f, 100.0f) : 0;
    return int64_t((100 - penetration) * float(hit.Damage) / 100);
}

struct Wound {
    int64_t damage = 0;
    int64_t armor;
};

// One point of armour for each point that it holds back, as long as there is any. Legs have none, the head
// only a helmet.
Wound Apply(std::vector<HitInfoMessage>& hits, int armor, bool hasHelmet) {
    Wound wound{.armor = armor};
    for (HitInfoMessage& hit : hits) {
        hit.Damage = Saturate(std::abs(int64_t(hit.Damage)));
        wound.damage += hit.Damage;
        if (BipedMap::IsLegs(hit.Bone) || (BipedMap::IsHead(hit.Bone) && !hasHelmet)) continue;
        const int64_t absorbed = std::min(Absorb(hit), wound.armor);
        wound.damage -= absorbed;
        wound.armor -= absorbed;
    }
    return wound;
}

// Missing for none, and for one that this client doesn't know.
Ref<SkinDefinition> FindSkin(int32_t id) {
    if (id == 0) return nullptr;
    const Ref<InventoryManager>& inventory = InventoryManager::Instance();
    return inventory->IsSkinItemDefinition(id) ? inventory->GetSkinDefinition(id) : nullptr;
}

}  // namespace

void HitManager::Init(bool friendlyFire) {
    if (isInitialized) throw InvalidOperationException("HitManager already initialized");
    isInitialized = true;
    friendlyFireOn = friendlyFire;
}

void HitManager::Hit(const RoomPlayer& shooter, const RoomPlayer& victim, double time, HitsMessage hitData,
                     const std::function<void(const HitEventArgs&)>& onHit) {
    if (!shooter) throw ArgumentNullException("shooter");
    if (!victim) throw ArgumentNullException("victim");
    if (!onHit) throw ArgumentNullException("onHit");

    if (PlayerProperties::IsDead(victim) || PlayerProperties::IsUntouchable(victim, time)) return;
    if (!WeaponIdExtensions::IsGrenade(hitData.weaponId) && PlayerProperties::IsDead(shooter)) return;
    if (shooter != victim && !CanGiveDamage(shooter, victim)) return;

    // Whatever may be missing is looked up before anything changes.
    const Ref<WeaponManager>& weapons = WeaponManager::Instance();
    if (!weapons->Has(hitData.weaponId)) {
        LoggerOf<HitManager>().Warning("A hit by the unknown weapon " + ToText(hitData.weaponId));
        return;
    }
    HitEventArgs event{.Shooter = shooter,
                       .Victim = victim,
                       .Damage = 0,
                       .WeaponParameters = weapons->GetParameters(hitData.weaponId),
                       .SkinDefinition = FindSkin(hitData.skinId),
                       .WeaponOwnerId = hitData.weaponOwnerId,
                       .Time = time,
                       .HitsMessage = std::move(hitData)};
    std::vector<HitInfoMessage>& hits = event.HitsMessage.hits;
    event.IsHeadshot = std::ranges::any_of(hits, &BipedMap::IsHead, &HitInfoMessage::Bone);
    event.IsPenetrated = std::ranges::any_of(hits, &HitInfoMessage::Penetrated);

    const Wound wound = Apply(hits, PlayerProperties::GetArmor(victim), PlayerProperties::HasHelmet(victim));
    event.Damage = Saturate(wound.damage);
    PlayerProperties::SetHealth(victim,
                                Saturate(int64_t(PlayerProperties::GetHealth(victim)) - event.Damage));
    PlayerProperties::SetArmor(victim, Saturate(wound.armor));
    if (PlayerProperties::IsDead(victim)) PlayerProperties::SetDeathTime(victim, time);

    onHit(event);
    for (size_t i = 0; i < listeners.size(); ++i) {
        if (const Ref<IHitListener> listener = listeners[i]) listener->OnHitEvent(event);
    }
}

bool HitManager::CanGiveDamage(const RoomPlayer& shooter, const RoomPlayer& victim) const {
    return friendlyFireOn ||
           PlayerPropertiesExtensions::GetTeam(shooter) != PlayerPropertiesExtensions::GetTeam(victim);
}

void HitManager::Suicide(const RoomPlayer& player) {
    PlayerProperties::SetHealth(player, 0);
    PlayerProperties::SetArmor(player, 0);
    for (size_t i = 0; i < listeners.size(); ++i) {
        if (const Ref<IHitListener> listener = listeners[i]) listener->OnSuicideEvent(player);
    }
}

void HitManager::AddListener(const Ref<IHitListener>& listener) {
    if (std::ranges::find(listeners, listener) == listeners.end()) listeners.push_back(listener);
}

}  // namespace game

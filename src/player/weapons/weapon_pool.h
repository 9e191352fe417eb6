#pragma once

#include <map>
#include <variant>
#include <vector>

#include "core/pools/keyed_object_pool.h"
#include "player/weapons/weapon_assets.h"
#include "player/weapons/weapon_controller.h"

namespace game {

struct WeaponTemplate {
    game::WeaponId WeaponId{};
    WeaponAssets Assets;
    // The inactive model; every weapon of its kind is a copy.
    Ref<Object> Model;
};

// The object pool of a match's weapons. Each is made once; in the pool it stands below the parent and can't
// be seen. The WeaponManager lends them.
class WeaponPool : public KeyedObjectPool<WeaponId, Ref<WeaponController>, WeaponTemplate, std::monostate> {
public:
    // Makes so many of each. ResourceNotFoundException when one lacks its data.
    WeaponPool(std::vector<Ref<WeaponParameters>> weapons, int capacity, const Ref<Object>& parent);

    // Takes a weapon back. One that isn't lent is put out of sight, too, before this fails.
    void Return(const Ref<WeaponController>& weapon) override;

    bool Has(WeaponId id) const { return templates.contains(id); }
    // The data of a weapon. KeyNotFoundException for one that the match doesn't have.
    const WeaponAssets& GetAssets(WeaponId id) const;
    // All weapons, as given, in order.
    const std::vector<Ref<WeaponParameters>>& Weapons() const { return weapons; }
    // The sounds of weapons whose hits, or whose marks on surfaces, have their own.
    const std::map<WeaponId, Ref<WeaponSoundParameters>>& CustomHitSounds() const { return customHitSounds; }
    const std::map<WeaponId, Ref<WeaponSoundParameters>>& CustomImpactSounds() const {
        return customImpactSounds;
    }
    // Called after the detail of models has changed in the video settings.
    void ReloadLods();

protected:
    std::map<WeaponId, WeaponTemplate> LoadTemplates() override;
    PooledInstance Create(const WeaponId& id, WeaponTemplate& weapon) override;
    void SetupTemplate(WeaponTemplate&) override {}
    void SetupInstance(const Ref<WeaponController>&, std::monostate&, WeaponTemplate&) override {}

private:
    std::vector<Ref<WeaponParameters>> weapons;
    Ref<Object> parent;
    std::map<WeaponId, Ref<WeaponSoundParameters>> customHitSounds;
    std::map<WeaponId, Ref<WeaponSoundParameters>> customImpactSounds;
};

}  // namespace game

#pragma once

#include <map>
#include <memory>
#include <span>
#include <vector>

#include "core/signal.h"
#include "core/singleton.h"
#include "core/world/team.h"
#include "inventory/inventory_item_id.h"
#include "weapons/weapon_id.h"

namespace game {

class StatTrackController;
class WeaponController;
class WeaponMap;
class WeaponParameters;
class WeaponPool;
class WeaponSoundParameters;

// All weapons of a match: their data, and the objects that players borrow and give back. It goes with the
// scene. Everything fails with InvalidOperationException before Init, and with KeyNotFoundException for a
// weapon that the match doesn't have.
class WeaponManager : public LazySingleton<WeaponManager> {
public:
    static constexpr WeaponId DefaultWeaponId = WeaponId::Knife;

    WeaponManager();
    ~WeaponManager() override;

    // Makes everything that can be held, one object of each: for tests and samples.
    void Init();
    // Called once in a match, with so many objects of each weapon; more are made when they run out.
    void Init(std::vector<Ref<WeaponParameters>> weapons, int capacity);
    bool IsReady() const { return pool != nullptr; }

    // --- weapons out and in ---

    // Lends a weapon. It belongs to nobody yet and can't be seen: give it to WeaponryController::SetWeapon.
    Ref<WeaponController> Get(WeaponId id, int ownerId, InventoryItemId skinId);
    // Lends the local player's own, in the skin that they have equipped.
    Ref<WeaponController> GetLocal(WeaponId id);
    // Lends the knife that everybody begins with.
    Ref<WeaponController> GetPrimaryWeapon();
    void Return(const Ref<WeaponController>& weapon);

    // --- what is known of them ---

    bool Has(WeaponId id) const;
    const Ref<WeaponParameters>& GetParameters(WeaponId id) const;
    const Ref<WeaponSoundParameters>& GetSoundParameters(WeaponId id) const;
    // The sounds of weapons whose hits, or whose marks on surfaces, have their own.
    const std::map<WeaponId, Ref<WeaponSoundParameters>>& GetCustomHitSoundParameters() const;
    const std::map<WeaponId, Ref<WeaponSoundParameters>>& GetCustomImpactSoundParameters() const;
    // All weapons of the match, as given to Init.
    const std::vector<Ref<WeaponParameters>>& Weapons() const;
    // The skin that the local player has equipped on a weapon, for their present team; None for no skin.
    InventoryItemId GetEquippedSkinId(WeaponId id) const;
    // A gun of one of these kinds; with a team, one that it may have. InvalidOperationException when there is
    // none.
    WeaponId GetRandomGunId(Team team, std::span<const GunType> gunTypes) const;
    WeaponId GetRandomGunId(std::span<const GunType> gunTypes) const;

    // Guns that are handed out from now on never run out of rounds.
    void SetInfinityAmmo(bool value) { infinityAmmo = value; }
    bool HasInfinityAmmo() const { return infinityAmmo; }

    // --- the one counter of kills ---

    // Puts the counter of kills on this weapon; missing, and nothing changed, when the model has no place for
    // it.
    Ref<StatTrackController> BindStatTrack(const WeaponMap& map);
    void UnbindStatTrack();

    // --- what happens to weapons ---

    // A gun has fired.
    Signal<Ref<WeaponController>> ShootEvent;
    // A player was given a weapon.
    Signal<Ref<WeaponController>> SetWeaponEvent;
    void OnShootEvent(const Ref<WeaponController>& weapon) { ShootEvent.Invoke(weapon); }
    void OnSetWeaponEvent(const Ref<WeaponController>& weapon) { SetWeaponEvent.Invoke(weapon); }

    void OnRemoved() override;

private:
    WeaponPool& Pool() const;
    template <class F>
    WeaponId PickGun(std::span<const GunType> gunTypes, F&& fits) const;
    void OnModelDetailChanged();
    void OnShaderDetailChanged();

    bool infinityAmmo = false;
    std::unique_ptr<WeaponPool> pool;
    Ref<StatTrackController> statTrackController;
};

}  // namespace game

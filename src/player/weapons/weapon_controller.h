#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "inventory/inventory_item_id.h"
#include "player/view_mode.h"
#include "player/weapons/weapon_input_flags.h"
#include "player/weapons/weapon_type.h"
#include "weapons/weapon_id.h"

namespace game {

namespace Inventory {
class Controller;
}
class BipedMap;
class MecanimController;
class PlayerController;
class WeaponAnimationController;
class WeaponAnimationParameters;
class WeaponLodGroup;
class WeaponMap;
class WeaponMaterialController;
class WeaponParameters;
struct AccuracyData;
struct MecanimLayerState;
struct WeaponAssets;
struct WeaponDropMessage;
struct WeaponSnapshot;

// Where a weapon is on its player: in hand, carried, or not settled yet.
enum class WeaponRole : int32_t { Primary, Secondary, NotStated };

// Whatever a player can carry: guns, knives, grenades, the bomb, the defuse kit. It stands on a weapon's
// object, which the WeaponManager keeps for the whole match and lends to players. The WeaponryController of
// the player drives it.
//
// On the player's own client it acts by ExecuteCommands and tells its state by GetSnapshot; everywhere else
// SetSnapshot plays that back. Overrides call their base first.
class WeaponController : public Component {
public:
    // --- what it is ---

    virtual game::WeaponType WeaponType() const = 0;
    const Ref<game::WeaponParameters>& WeaponParameters() const { return weaponParameters; }
    game::WeaponId WeaponId() const { return weaponId; }
    uint8_t SlotIndex() const { return WeaponIdExtensions::GetSlot(weaponId); }
    InventoryItemId SkinId() const;
    // The number of the player who got the weapon first.
    int OwnerId() const { return ownerId; }
    // Whether its holder is its owner.
    bool IsOwnerMe() const;
    // The weapon whose animations it uses, and the name that the character's state machine has for it.
    game::WeaponId AnimationWeaponId() const { return animationWeaponId; }
    const std::string& AnimationWeaponName() const { return animationWeaponName; }

    const Ref<WeaponLodGroup>& LodGroup() const { return lodGroup; }
    const Ref<game::WeaponMap>& WeaponMap() const { return weaponMap; }
    const Ref<WeaponMaterialController>& MaterialController() const { return materialController; }

    // --- its way to a player and back ---

    // Called once, when the object is made. RequiredComponentException when it lacks a part.
    virtual void PreInitialize(const WeaponAssets& assets);
    // Called each time the weapon is lent.
    virtual void Initialize(int ownerId, InventoryItemId skinId);
    // Puts the weapon into the player's right hand.
    virtual void SetPlayer(const Ref<PlayerController>& player);
    // Called when the player changes to first or third person. Exception for ViewMode::None.
    virtual void OnViewModeSet(ViewMode mode);
    void OnBipedMapSet(const Ref<BipedMap>& map);
    virtual void OnReturnToPool();

    // --- in hand or carried ---

    WeaponRole HandlingState() const { return handlingState; }
    // The weapon is taken in hand, and shown.
    virtual void SetAsPrimary(float localTime);
    // The weapon is put away, and hidden.
    virtual void SetAsSecondary();
    // Whether it is shown and animated.
    bool IsActive() const { return active; }
    void SetActive(bool value);
    // Shows or hides the weapon with the character. Only what is in hand can be shown.
    virtual void SetVisible(bool visible);

    // --- over time ---

    // The player's clock, in seconds, at the last command, snapshot or take, and the step that led there.
    float LocalTime() const { return localTime; }
    float DeltaTime() const { return deltaTime; }
    virtual void ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime);
    // The weapon's present state. Valid until the next call.
    virtual std::shared_ptr<WeaponSnapshot> GetSnapshot() = 0;
    // Shows a state of another client, of the class that belongs to WeaponType(). The weapon may keep it
    // until the next one.
    virtual void SetSnapshot(const std::shared_ptr<WeaponSnapshot>& snapshot);
    // The character's animator has been set for this frame: the weapon's own animation follows it.
    virtual void OnAnimatorStateSet();
    // The character's animator has moved the bones.
    void OnAnimatorUpdated();
    // The character has been turned to where they aim.
    void OnCharacterTpsRotationOverride() { RunOnce(pendingTpsRotationAction); }
    void OnCharacterFpsRotationOverride() { RunOnce(pendingFpsRotationAction); }

    // The present spread and recoil: how far shots may go astray. 0 for what doesn't shoot.
    virtual AccuracyData GetAccuracyData() const;

    // --- dropping ---

    // How the weapon leaves its player: thrown from before the eyes, or let go where it is. An error line and an
    // empty record while nobody has it.
    WeaponDropMessage GetDropData(bool thrown) const;
    // Whether the player can drop the weapon, by hand or for another one.
    virtual bool CanBeDropped() const { return true; }
    // Whether the weapon falls when its player dies.
    virtual bool IsDroppable() const { return true; }

    bool IsFpsViewMode() const { return viewMode == ViewMode::FPS; }
    bool IsTpsViewMode() const { return viewMode == ViewMode::TPS; }
    // The render layer of its parts.
    int GetLayer() const { return IsFpsViewMode() ? FpsLayer : 0; }

    // The render layer that only the camera of the own player's hands shows.
    static constexpr int FpsLayer = 8;

protected:
    // Who holds the weapon; missing in the pool.
    const Ref<PlayerController>& Player() const { return player; }
    const Ref<MecanimController>& Mecanim() const { return mecanimController; }
    const Ref<WeaponAnimationController>& AnimationController() const { return animationController; }
    // The buttons of the last ExecuteCommands.
    const WeaponInputFlags& InputFlags() const { return inputFlags; }
    // Has the holder's hands take the weapon out, unless they are at it: then it is true. Called again until that
    // is so, since the animator may have been busy.
    bool BeginTaking();

    // What waits for OnCharacterTpsRotationOverride and OnCharacterFpsRotationOverride. It runs once.
    std::function<void()> pendingTpsRotationAction;
    std::function<void()> pendingFpsRotationAction;

private:
    static void RunOnce(std::function<void()>& action);
    void PlayAnimation(const MecanimLayerState& state, bool evaluateNow);

    Ref<game::WeaponParameters> weaponParameters;
    Ref<WeaponAnimationParameters> animationParameters;
    std::string animationWeaponName;
    game::WeaponId weaponId{};
    game::WeaponId animationWeaponId{};

    Ref<PlayerController> player;
    Ref<MecanimController> mecanimController;
    Ref<WeaponAnimationController> animationController;
    Ref<WeaponLodGroup> lodGroup;
    Ref<game::WeaponMap> weaponMap;
    Ref<WeaponMaterialController> materialController;
    std::vector<Ref<Inventory::Controller>> components;

    WeaponInputFlags inputFlags;
    ViewMode viewMode = ViewMode::None;
    WeaponRole handlingState = WeaponRole::NotStated;
    bool active = true;
    // True while the animation waits for OnAnimatorUpdated.
    bool forcedAnimationPending = false;
    int ownerId = 0;
    float localTime = 0;
    float deltaTime = 0;
};

// What is carried but never taken in hand.
class KitController : public WeaponController {
public:
    // Whether its work may begin now.
    virtual bool CanPerformAction() const = 0;

    // Always throws NotImplementedException.
    void SetAsPrimary(float localTime) override;
    void SetAsSecondary() override;
};

}  // namespace game

#pragma once

#include "player/markers/marker_trigger.h"

namespace game {

class BoxCollider;
class WeaponDropController;
class WeaponOcclusionController;

// The marker over a weapon that lies in the level. Whoever looks at it from near enough can take it.
class WeaponMarkerTrigger : public MarkerTrigger {
public:
    // The camera is near enough to take the weapon. Never true for the bomb.
    bool IsInPickArea() const;
    // The player can take it: they look at it as well, or did a moment ago.
    bool CanTake() const;
    // Called when the weapon has begun to lie there, after MarkerControls heard of it.
    void OnDrop();
    // When it was dropped last, in seconds of the game's clock; 0 before the first time.
    float DropTime() const { return dropTime; }
    const Ref<game::WeaponDropController>& WeaponDropController() const { return dropController; }

    void OnPreInitialize() override;
    Box GetBounds() const override;
    Ref<Collider> GetTrigger() const override;
    Vector3 GetScreenPoint() override;
    bool IsVisible() const override;
    bool CanCastTrigger() const override { return IsVisible(); }

private:
    bool IsWithin(float distance) const;

    Ref<BoxCollider> triggerBox;
    Ref<WeaponOcclusionController> occlusionController;
    Ref<game::WeaponDropController> dropController;
    float dropTime = 0;
};

}  // namespace game

#pragma once

#include "player/markers/marker_trigger.h"

namespace game {

class PlayerController;

// The name tag over another player's head. Stands on the player's object, beside its PlayerController.
class PlayerMarkerTrigger : public MarkerTrigger {
public:
    const Ref<PlayerController>& GetPlayerController() const { return playerController; }

    void OnPreInitialize() override;
    Box GetBounds() const override;
    Ref<Collider> GetTrigger() const override { return playerCollider; }
    // A point above the head; above the feet, at a height that eases, while nobody sees where the head is.
    Vector3 GetScreenPoint() override;
    bool IsVisible() const override { return FrustumVisibility() == VisibilityState::Visible; }
    bool CanCastTrigger() const override { return Visibility() == VisibilityState::Visible; }

private:
    Ref<PlayerController> playerController;
    Ref<Collider> playerCollider;
    float markerHeight = 0;
};

}  // namespace game

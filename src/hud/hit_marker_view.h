#pragma once

#include "hud/hud_component_view.h"
#include "player/hits/hit_listener.h"

namespace game {

class Animator;
class CanvasGroup;

// The hit marker: flashes in the middle of the picture when the player hits somebody, and otherwise when that
// kills.
//
// The player of this client sees their hits at once, as they are sent. Kills, and the hits of somebody who is
// being watched, come with the room's word.
class HitMarkerView : public HudComponentView, public IHitListener {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override {}
    void OnHitEvent(const HitEventArgs& hit) override;
    void OnSuicideEvent(const RoomPlayer& player) override {}

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void HideMarkers();
    void Play(bool kill);
    void OnHitCharacter(const Ref<PlayerController>& target);

    Ref<CanvasGroup> _hitGroup;
    Ref<Animator> _hitAnimator;
    Ref<CanvasGroup> _killGroup;
    Ref<Animator> _killAnimator;
    bool listenerAdded = false;
    // The player's number in the room; 0 without a player.
    int playerId = 0;
    Ref<PlayerController> playerController;
};

}  // namespace game

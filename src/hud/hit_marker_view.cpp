#include "hud/hit_marker_view.h"

#include "engine/animation/animator.h"
#include "engine/widgets/canvas.h"
#include "matchdata/player_properties.h"
#include "player/hits/hit_manager.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"

namespace game {

REGISTER_CLASS(HitMarkerView);

void HitMarkerView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_hitGroup));
    visit(FIELD(_hitAnimator));
    visit(FIELD(_killGroup));
    visit(FIELD(_killAnimator));
}

void HitMarkerView::OnCreate() {
    HideMarkers();
}

void HitMarkerView::HideMarkers() {
    _hitAnimator->SetEnabled(false);
    _killAnimator->SetEnabled(false);
    _hitGroup->SetAlpha(0);
    _killGroup->SetAlpha(0);
}

void HitMarkerView::Play(bool kill) {
    HideMarkers();
    (kill ? _killGroup : _hitGroup)->SetAlpha(1);
    const Ref<Animator>& animator = kill ? _killAnimator : _hitAnimator;
    animator->SetEnabled(true);
    animator->SetTrigger(kill ? "PlayKill" : "PlayHit");
}

void HitMarkerView::SetPlayerController(const Ref<PlayerController>& player) {
    if (!listenerAdded) HitManager::Instance()->AddListener(this);
    listenerAdded = true;
    HideMarkers();
    playerId = player ? player->PlayerId() : 0;
    if (playerController)
        playerController->HitController()->OnHitCharacter.Remove(this, &HitMarkerView::OnHitCharacter);
    playerController = player;
    if (player) player->HitController()->OnHitCharacter.Add(this, &HitMarkerView::OnHitCharacter);
}

void HitMarkerView::OnHitCharacter(const Ref<PlayerController>& target) {
    if (!target->Player()) return;
    if (HitManager::Instance()->CanGiveDamage(target->Player(), playerController->Player())) Play(false);
}

void HitMarkerView::OnHitEvent(const HitEventArgs& hit) {
    if (hit.Shooter.Number() != playerId) return;
    const bool killed = PlayerProperties::IsDead(hit.Victim);
    if (killed || !hit.Shooter.IsLocal()) Play(killed);
}

}  // namespace game

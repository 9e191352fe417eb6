#include "hud/bomb_owner_indicator.h"

#include "core/world/component_extensions.h"
#include "engine/animation/animator.h"
#include "player/bomb/bomb_manager.h"
#include "player/player_controller.h"

namespace game {

REGISTER_CLASS(BombOwnerIndicator);

void BombOwnerIndicator::OnCreate() {
    animator = GetRequiredComponent<Animator>(*this);
    Hide();
}

void BombOwnerIndicator::Hide() {
    HudComponentView::Hide();
    isShown = inBombSite = false;
}

void BombOwnerIndicator::SetPlayerController(const Ref<PlayerController>& player) {
    if (!player) Hide();
}

void BombOwnerIndicator::UpdateView(PlayerController& player) {
    if (!BombManager::IsInitialized()) return;
    const BombManager& bomb = *BombManager::Instance();
    const bool isBomber = bomb.IsBomber(player.PlayerViewId());
    if (isShown && !isBomber) Hide();
    if (!isBomber) return;
    if (!isShown) {
        GetObject().SetActive(true);
        animator->SetTrigger("BombStart");
        isShown = true;
    }
    const bool isInSite = bomb.IsInBombSite(player.Transform());
    if (std::exchange(inBombSite, isInSite) != isInSite)
        animator->SetTrigger(isInSite ? "BombSite" : "Default");
}

}  // namespace game

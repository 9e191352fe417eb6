#include "match/flags/flag_state_view.h"

#include "core/texts/localized_texts.h"
#include "core/world/component_extensions.h"
#include "hud/alert_state_view.h"
#include "match/flags/flag_manager.h"
#include "player/player_controller.h"

namespace game {

void FlagStateView::OnCreate() {
    alertView = GetRequiredComponent<AlertStateView>(*this);
    alertView->SetText(LocalizedTexts::CaptureTheFlag::YourFlagHaveBeenCaptured());
    alertView->SetGraphicOn(false);
}

void FlagStateView::UpdateView(PlayerController& player) {
    const bool isAway = FlagManager::Instance()->GetFlagState(player.GetTeam()).IsAway();
    if (isAway == isShown) return;
    isShown = isAway;
    GetObject().SetActive(isAway);
    alertView->SetGraphicOn(isAway);
}

}  // namespace game

#include "hud/progress_view.h"

#include <algorithm>

#include "core/texts/text_utils.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "player/weapons/progress_source.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(ProgressView);

void ProgressView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_actionImage));
    visit(FIELD(_actionText));
    visit(FIELD(_timeText));
    visit(FIELD(_progressIndicator));
}

void ProgressView::SetPlayerController(const Ref<PlayerController>& player) {
    GetObject().SetActive(false);
}

void ProgressView::UpdateView(PlayerController& player) {
    WeaponController* item = player.WeaponryController()->CurrentWeapon().OrNull();
    auto* source = dynamic_cast<IProgressSource*>(item);
    if (!source) {
        item = player.WeaponryController()->CurrentKit().OrNull();
        source = dynamic_cast<IProgressSource*>(item);
    }
    if (!source) {
        // What is hidden with the whole HUD stays as it is.
        if (GetObject().IsActive()) GetObject().SetActive(false);
        return;
    }
    const bool isAtWork = source->HasProgress();
    GetObject().SetActive(isAtWork);
    if (!isAtWork) return;
    _actionImage->SetSprite(item->WeaponParameters()->Sprites().Icon());
    _actionText->SetText(source->GetProgressDisplayName());
    _progressIndicator->SetFillAmount(source->GetProgress());
    // The end may be on its way yet.
    _timeText->SetText(TextUtils::FormatMinutesSeconds(std::max(source->GetProgressTime(), 0.0f)));
}

}  // namespace game

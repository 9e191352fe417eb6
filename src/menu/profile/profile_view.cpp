/*
 * Shows one player's profile and, for the local player, turns taps on the picture and the name
 * into calls to the owner. SetPlayer stores whether the player is local, and the handlers from
 * OnCreate read that at each tap, so one view can show different players in turn.
 */
#include "menu/profile/profile_view.h"

#include "core/world/component_extensions.h"
#include "inventory/inventory_manager.h"

namespace game {

REGISTER_CLASS(ProfileView);

void ProfileView::OnCreate() {
    GetRequiredComponent<Button>(*_avatarImage)->Clicked.Add([this] {
        if (isLocal) AvatarChangeEvent();
    });
    GetRequiredComponent<Button>(*_nameText)->Clicked.Add([this] {
        if (isLocal) NameChangeHandler();
    });
    // The lambda looks the event up at the press, so listeners may be attached after OnCreate.
    _levelView->GetVeteranMedalHandler = [this] { GetVeteranMedalEvent(); };
}

void ProfileView::SetPlayer(const std::shared_ptr<OrvexPlayer>& player, const OrvexPlayerStats& stats,
                            bool isLocalPlayer) {
    isLocal = isLocalPlayer;
    _idText->SetText(player->Uid);
    _nameText->SetText(player->Name);
    _avatarImage->SetPlayer(player);
    _maskedAvatarImage->SetAvatar(player);
    _levelView->SetPlayer(*player, stats);
    _rankView->SetStats(stats);
    // The badge comes from the inventory on this device, not from the player passed in.
    if (isLocal) ShowBadge();
}

void ProfileView::ShowBadge() {
    const InventoryManager& inventory = *InventoryManager::Instance();
    const InventoryItemId badge = inventory.GetMainBadgeId();
    // Without a main badge the image is switched off, and no definition is looked up.
    _badgeImage->SetEnabled(badge != InventoryItemId::None);
    if (_badgeImage->IsEnabled()) _badgeImage->SetSprite(inventory.GetBadgeItemDefinition(badge)->Sprite());
}

void ProfileView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_avatarImage));
    visit(FIELD(_maskedAvatarImage));
    visit(FIELD(_idText));
    visit(FIELD(_nameText));
    visit(FIELD(_badgeImage));
    visit(FIELD(_levelView));
    visit(FIELD(_rankView));
}

}  // namespace game

#include "social/lobby/lobby_member_view.h"

#include "backend/services/friends/orvex_friends_service.h"
#include "inventory/inventory_manager.h"

namespace game {

REGISTER_CLASS(LobbySpectatorView);
REGISTER_CLASS(LobbyMemberView);

void LobbySpectatorView::SetSpectator(const std::shared_ptr<OrvexFriend>& newPlayer, InventoryItemId badgeId,
                                      bool isJoined) {
    if (!newPlayer) throw ArgumentNullException("member");
    if (!joinedLook) joinedLook = {_avatarImage->GetColour(), _nameText->GetColour()};
    player = newPlayer;
    _avatarImage->GetObject().SetActive(true);
    _avatarImage->SetPlayer(player);
    _avatarImage->SetColour(isJoined ? joinedLook->avatar : _waitAvatarColor);
    _nameText->SetText(player->Name);
    _nameText->SetColour(isJoined ? joinedLook->name : _waitNameColor);
    // Theirs may be newer than this game.
    const InventoryManager& inventory = *InventoryManager::Instance();
    _badgeImage->SetEnabled(inventory.IsBadgeItemDefinition(badgeId));
    if (_badgeImage->IsEnabled()) _badgeImage->SetSprite(inventory.GetBadgeItemDefinition(badgeId)->Sprite());
}

void LobbySpectatorView::Clear() {
    player = nullptr;
    _avatarImage->GetObject().SetActive(false);
    _nameText->SetText("");
    _badgeImage->SetEnabled(false);
}

void LobbySpectatorView::OnPointerClick(const PointerEvent& event) {
    if (!player) return;
    // The lobby doesn't hear who has become a friend since.
    const std::shared_ptr<OrvexFriend> known = OrvexFriendsService::Instance()->GetFriend(player->Id);
    _lobbyMemberPopup->Show(known ? known : player, event.position);
}

void LobbySpectatorView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_avatarImage));
    visit(FIELD(_nameText));
    visit(FIELD(_waitAvatarColor));
    visit(FIELD(_waitNameColor));
    visit(FIELD(_badgeImage));
    visit(FIELD(_lobbyMemberPopup));
}

void LobbyMemberView::SetMember(const std::shared_ptr<OrvexFriend>& newPlayer, InventoryItemId badgeId,
                                bool isOwner, bool isJoined) {
    SetSpectator(newPlayer, badgeId, isJoined);
    _lobbyLeaderGlowImage->GetObject().SetActive(isOwner);
}

void LobbyMemberView::SetEmpty() {
    Clear();
    _lobbyLeaderGlowImage->GetObject().SetActive(false);
}

void LobbyMemberView::VisitFields(FieldVisitor& visit) {
    LobbySpectatorView::VisitFields(visit);
    visit(FIELD(_lobbyLeaderGlowImage));
}

}  // namespace game

#include "hud/player_view.h"

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "matchdata/avatar_support.h"
#include "matchdata/player_properties_extensions.h"

namespace game {

REGISTER_CLASS(PlayerView);
REGISTER_CLASS(PlayerNameText);

void PlayerView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_uidText));
    visit(FIELD(_nameText));
    visit(FIELD(_iconImage));
    visit(FIELD(_badgeImage));
    visit(FIELD(_trColor));
    visit(FIELD(_ctColor));
}

void PlayerView::Show(const RoomPlayer& player) {
    _nameText->SetText(player.Nickname());
    _uidText->SetText("ID " + PlayerPropertiesExtensions::GetUid(player));
    _uidText->GetObject().SetActive(PlayerPropertiesExtensions::IsHuman(player));
    _iconImage->SetSprite(AvatarSupport::GetAvatar(player));
    if (_badgeImage) PlayerAvatarImages::SetBadge(_badgeImage, player);
    _nameText->SetColour(PlayerPropertiesExtensions::GetTeam(player) == Team::Ct ? _ctColor : _trColor);
    Show();
}

void PlayerNameText::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_tagText));
    visit(FIELD(_nameText));
}

void PlayerNameText::SetPlayer(const RoomPlayer& player) {
    _tagText->SetText("");
    _nameText->SetText(player.Nickname());
}

}  // namespace game

#include "hud/spectator/spectator_players_view.h"

#include <algorithm>

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "matchdata/avatar_support.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/player_controller.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(SpectatorPlayerView2);
REGISTER_CLASS(SpectatorPlayersView);

void SpectatorPlayerView2::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_avatarImage));
    visit(FIELD(_deadImage));
    visit(FIELD(_playerNameText));
    visit(FIELD(_healthImage));
}

void SpectatorPlayerView2::Refresh(const RoomPlayer& newPlayer, const Handler& onClick) {
    _onClick = onClick;
    player = newPlayer;
    _playerNameText->SetText(player.Nickname());
    const Team team = PlayerPropertiesExtensions::GetTeam(player);
    _healthImage->SetFillAmount(float(PlayerProperties::GetHealth(player)) /
                                float(PlayerController::Limits->Of(team)));
    const bool isDead = PlayerProperties::IsDead(player);
    _avatarImage->GetObject().SetActive(!isDead);
    _deadImage->GetObject().SetActive(isDead);
    if (!isDead) _avatarImage->SetSprite(AvatarSupport::GetAvatar(player));
}

void SpectatorPlayerView2::OnPointerClick(const PointerEvent&) {
    const RoomPlayer viewer = RoomClient::Current().LocalPlayer();
    const bool isTeammate =
        PlayerPropertiesExtensions::GetTeam(player) == PlayerPropertiesExtensions::GetTeam(viewer);
    if (isTeammate && !PlayerProperties::IsDead(player) && _onClick) _onClick(player);
}

void SpectatorPlayersView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_playerView));
}

void SpectatorPlayersView::OnCreate() {
    rows = std::make_unique<ViewPool<SpectatorPlayerView2>>(_playerView, MaxPlayers);
}

void SpectatorPlayersView::Refresh(const std::vector<RoomPlayer>& players,
                                   const SpectatorPlayerView2::Handler& onClick) {
    const auto& views = rows->GetItems(std::min(int(players.size()), MaxPlayers));
    for (size_t i = 0; i < views.size(); ++i) views[i]->Refresh(players[i], onClick);
}

}  // namespace game

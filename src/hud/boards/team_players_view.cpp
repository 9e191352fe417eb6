#include "hud/boards/team_players_view.h"

#include <algorithm>

#include "engine/widgets/image.h"
#include "matchdata/avatar_support.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/player_controller.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(TeamPlayerView);
REGISTER_CLASS(TeamPlayersView);

void TeamPlayerView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_iconImage));
    visit(FIELD(_alive));
    visit(FIELD(_localMarker));
    visit(FIELD(_healthImage));
}

void TeamPlayerView::Refresh(const Ref<Sprite>& icon, const RoomPlayer& player) {
    _iconImage->SetSprite(icon);
    _localMarker->SetActive(player.IsLocal());
    const bool isDead = PlayerProperties::IsDead(player);
    _alive->SetActive(!isDead);
    if (isDead) return;
    const bool isTeammate = PlayerPropertiesExtensions::GetTeam(player) ==
                            PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer());
    _healthImage->GetObject().Parent()->SetActive(isTeammate);
    if (!isTeammate) return;
    const Team team = PlayerPropertiesExtensions::GetTeam(player);
    _healthImage->SetFillAmount(float(PlayerProperties::GetHealth(player)) /
                                float(PlayerController::Limits->Of(team)));
}

void TeamPlayersView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_playerViewPrefab));
}

void TeamPlayersView::Refresh(const std::vector<RoomPlayer>& players) {
    if (!_viewPool) _viewPool = std::make_unique<ViewPool<TeamPlayerView>>(_playerViewPrefab, MaxPlayers);
    _viewsByActor.clear();
    const auto& views = _viewPool->GetItems(std::min(int(players.size()), MaxPlayers));
    for (size_t i = 0; i < views.size(); ++i) {
        _viewsByActor[players[i].Number()] = views[i];
        Refresh(players[i]);
    }
}

void TeamPlayersView::Refresh(const RoomPlayer& player) {
    const auto found = _viewsByActor.find(player.Number());
    if (found != _viewsByActor.end()) found->second->Refresh(AvatarSupport::GetAvatar(player), player);
}

}  // namespace game

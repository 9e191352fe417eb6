#include "match/team_select_players_view.h"

#include <algorithm>

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "match/game_controller.h"
#include "matchdata/avatar_support.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(TeamSelectPlayerView);
REGISTER_CLASS(TeamSelectPlayersView);

void TeamSelectPlayerView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_avatarImage));
    visit(FIELD(_playerNameText));
    visit(FIELD(_mateMark));
}

void TeamSelectPlayerView::Refresh(const RoomPlayer& player) {
    _playerNameText->SetText(player.Nickname());
    _avatarImage->SetSprite(AvatarSupport::GetAvatar(player));
    _mateMark->SetActive(GameController::IsFriendPlayer(player));
}

void TeamSelectPlayersView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(playerPrefab));
}

void TeamSelectPlayersView::OnCreate() {
    rows = std::make_unique<ViewPool<TeamSelectPlayerView>>(playerPrefab, RowCount);
}

void TeamSelectPlayersView::Refresh(const std::vector<RoomPlayer>& players) {
    const auto& items = rows->GetItems(std::min(int(players.size()), RowCount));
    for (size_t i = 0; i < items.size(); ++i) items[i]->Refresh(players[i]);
}

void TeamSelectPlayersView::Refresh(Team team, Team selectedTeam) {
    const RoomClient& client = RoomClient::Current();
    std::vector<RoomPlayer> players = PlayerPropertiesExtensions::GetByTeam(client.Players(), team, true);
    if (selectedTeam == team) players.push_back(client.LocalPlayer());
    Refresh(players);
}

}  // namespace game

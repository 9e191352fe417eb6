#include "hud/boards/personal_leader_board_view.h"

#include <algorithm>

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "matchdata/avatar_support.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/player_score_comparer.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(PersonalLeaderBoardPlayerView);
REGISTER_CLASS(PersonalLeaderBoardView);

void PersonalLeaderBoardPlayerView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_iconImage));
    visit(FIELD(_healthImage));
    visit(FIELD(_scoreText));
    visit(FIELD(_leaderImage));
    visit(FIELD(_localMarker));
}

void PersonalLeaderBoardPlayerView::Refresh(const RoomPlayer& player, const Ref<Sprite>& icon,
                                            const Colour& colour, int score, bool scoreVisible, bool isLeader,
                                            bool isDead) {
    _iconImage->SetSprite(icon);
    // The mark of the dead is no square.
    _iconImage->SetPreservesAspect(isDead);
    _healthImage->SetColour(colour);
    _leaderImage->GetObject().SetActive(isLeader);
    _localMarker->SetActive(player.IsLocal());
    _scoreText->SetEnabled(scoreVisible);
    if (scoreVisible) _scoreText->SetText(std::to_string(score));
}

void PersonalLeaderBoardView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_trColor));
    visit(FIELD(_ctColor));
    visit(FIELD(_deathIcon));
    visit(FIELD(_playerViewPrefab));
}

Ref<Sprite> PersonalLeaderBoardView::GetIcon(const RoomPlayer& player) const {
    return PlayerProperties::IsDead(player) ? _deathIcon : AvatarSupport::GetAvatar(player);
}

Colour PersonalLeaderBoardView::GetColor(const RoomPlayer& player) const {
    if (PlayerProperties::IsDead(player)) return Colour::Clear;
    return PlayerPropertiesExtensions::GetTeam(player) == Team::Ct ? _ctColor : _trColor;
}

void PersonalLeaderBoardView::Refresh(bool scoreVisible, bool highlightLeaders,
                                      const PlayerScoreComparer& comparer) {
    using Properties = PlayerPropertiesExtensions;
    const std::vector<RoomPlayer> players = comparer.Order(RoomClient::Current().Players());
    const auto leaderOf = [&](Team team) {
        const auto found = std::ranges::find_if(players, [&](const RoomPlayer& player) {
            return Properties::GetTeam(player) == team && Properties::GetScore(player) > 0;
        });
        return highlightLeaders && found != players.end() ? *found : RoomPlayer();
    };
    const RoomPlayer trLeader = leaderOf(Team::Tr);
    const RoomPlayer ctLeader = leaderOf(Team::Ct);
    if (!_viewPool) {
        _viewPool = std::make_unique<ViewPool<PersonalLeaderBoardPlayerView>>(_playerViewPrefab, MaxPlayers);
    }
    const auto& rows = _viewPool->GetItems(std::min(int(players.size()), MaxPlayers));
    for (size_t i = 0; i < rows.size(); ++i) {
        const RoomPlayer& player = players[i];
        rows[i]->Refresh(player, GetIcon(player), GetColor(player), Properties::GetScore(player),
                         scoreVisible, player == trLeader || player == ctLeader,
                         PlayerProperties::IsDead(player));
    }
}

}  // namespace game

#include "hud/boards/statistics_players_view.h"

#include <algorithm>

#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(StatisticsPlayersView);

void StatisticsPlayersView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_poolSize));
    visit(FIELD(_normalColor));
    visit(FIELD(_currentColor));
    visit(FIELD(_normalTextColor));
    visit(FIELD(_deathTextColor));
    visit(FIELD(_playerViewPrefab));
    visit(FIELD(_deathSprite));
    visit(FIELD(_deathIconColor));
}

void StatisticsPlayersView::OnCreate() {
    _rowPool = std::make_unique<ViewPool<StatisticsPlayerView>>(_playerViewPrefab, _poolSize);
    // Shown once, rows are ready before the board is needed.
    _rowPool->GetItems(5);
    _rowPool->HideAll();
}

void StatisticsPlayersView::Refresh(const std::vector<RoomPlayer>& players, bool moneyEnabled) {
    const Team ownTeam = PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer());
    const auto& rows = _rowPool->GetItems(std::min(int(players.size()), _poolSize));
    for (size_t i = 0; i < rows.size(); ++i) {
        const RoomPlayer& player = players[i];
        const bool isTeammate = PlayerPropertiesExtensions::GetTeam(player) == ownTeam;
        const bool isDead = PlayerProperties::IsDead(player);
        StatisticsPlayerView::Look look;
        look.Background = player.IsLocal() ? _currentColor : _normalColor;
        look.Text = isDead ? _deathTextColor : _normalTextColor;
        look.MoneyVisible = moneyEnabled && isTeammate;
        look.StateColour = isDead ? _deathIconColor : look.Text;
        if (isDead) {
            look.State = _deathSprite;
        } else if (isTeammate && StateProvider) {
            look.State = StateProvider(player);
        }
        rows[i]->Refresh(player, look);
    }
}

}  // namespace game

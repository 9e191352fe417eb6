#include "hud/boards/team_game_stats_view.h"

#include "core/texts/text_utils.h"
#include "hud/boards/team_players_view.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"
#include "ui/text_view.h"

namespace game {

REGISTER_CLASS(TeamGameStatsView);

void TeamGameStatsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_criticalTimeColor));
    visit(FIELD(_timeText));
    visit(FIELD(_bombTimer));
    visit(FIELD(_ctScoreText));
    visit(FIELD(_trScoreText));
    visit(FIELD(_ctTeamPlayersView));
    visit(FIELD(_trTeamPlayersView));
}

void TeamGameStatsView::OnCreate() {
    _timeText->SetText("");
    _normalTimeColor = _timeText->GetColour();
    SetCtScore(0);
    SetTrScore(0);
    SetTimerVisible(false);
}

std::vector<std::string> TeamGameStatsView::SensitivePlayerProperties() const {
    return {"team", "health", "isDeath"};
}

void TeamGameStatsView::Show() {
    View::Show();
    Refresh();
}

void TeamGameStatsView::Refresh() {
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    _ctTeamPlayersView->Refresh(PlayerPropertiesExtensions::GetByTeam(players, Team::Ct, false));
    _trTeamPlayersView->Refresh(PlayerPropertiesExtensions::GetByTeam(players, Team::Tr, false));
}

// The health of enemies isn't shown: of them only a death or a spawn matters, which "isDeath" tells.
void TeamGameStatsView::Refresh(const RoomPlayer& player, const RoomTable& changes) {
    const bool isHealth = changes.Has("health");
    if (!isHealth && !changes.Has("isDeath")) return Refresh();
    const bool isTeammate = PlayerPropertiesExtensions::GetTeam(player) ==
                            PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer());
    if (isTeammate == isHealth) RefreshPlayer(player);
}

void TeamGameStatsView::RefreshPlayer(const RoomPlayer& player) {
    const Team team = PlayerPropertiesExtensions::GetTeam(player);
    if (team == Team::Ct) _ctTeamPlayersView->Refresh(player);
    if (team == Team::Tr) _trTeamPlayersView->Refresh(player);
}

void TeamGameStatsView::SetCtScore(int score) {
    _ctScoreText->SetText(std::to_string(score));
}

void TeamGameStatsView::SetTrScore(int score) {
    _trScoreText->SetText(std::to_string(score));
}

void TeamGameStatsView::SetTime(double seconds) {
    _timeText->SetText(TextUtils::FormatMinutesSeconds(seconds));
}

void TeamGameStatsView::SetCriticalTime(bool critical) {
    _timeText->SetColour(critical ? _criticalTimeColor : _normalTimeColor);
}

void TeamGameStatsView::SetTimerVisible(bool visible) {
    _timeText->SetVisible(visible);
    _bombTimer->SetActive(false);
}

void TeamGameStatsView::SetBombTimerVisible(bool visible) {
    _bombTimer->SetActive(visible);
    _timeText->Hide();
}

}  // namespace game

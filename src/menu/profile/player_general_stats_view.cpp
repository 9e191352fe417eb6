/*
 * Shows a player's totals as texts and as two diagrams for kills and deaths. SetPlayer takes the
 * figures from PlayerStatistics, except for the play time, which comes from the player and goes
 * through FormatPlayTime.
 */
#include "menu/profile/player_general_stats_view.h"

#include "backend/services/player/orvex_player.h"
#include "engine/text/number_text.h"
#include "profile/player_statistics.h"

namespace game {

REGISTER_CLASS(PlayerGeneralStatsView);

void PlayerGeneralStatsView::SetPlayer(const OrvexPlayer& player, const OrvexPlayerStats& stats) {
    using Get = PlayerStatistics;
    _overallPlayTime->SetText(FormatPlayTime(player.TimeInGame));
    _matchesPlayed->SetText(ToText(Get::GetGamesPlayed(stats)));
    _accuracy->SetText(ToText(Get::GetAccuracy(stats), "0.0"));
    _headshotsPercentage->SetText(ToText(Get::GetHeadshotRate(stats), "0.0"));
    _kdr->SetText(ToText(Get::GetKillDeathRatio(stats), "0.00"));

    const int kills = Get::GetKills(stats);
    const int deaths = Get::GetDeaths(stats);
    const int total = kills + deaths;
    // 30 kills and 10 deaths fill the diagrams to 0.75 and 0.25. With neither, both stay empty, as
    // zero divided by zero would give no number.
    _killsDiagram->SetFillAmount(total >= 1 ? float(kills) / float(total) : 0);
    _deathsDiagram->SetFillAmount(total >= 1 ? float(deaths) / float(total) : 0);
    _kills->SetText(ToText(kills));
    _deaths->SetText(ToText(deaths));
    _assists->SetText(ToText(Get::GetAssists(stats)));
    _shots->SetText(ToText(Get::GetShots(stats)));
    _hits->SetText(ToText(Get::GetHits(stats)));
    _headshots->SetText(ToText(Get::GetHeadshots(stats)));
}

std::string PlayerGeneralStatsView::FormatPlayTime(int seconds) {
    // Dividing by a double keeps the part of an hour: 27000 seconds give 7.5. The limit is tested
    // before rounding, so 359999 seconds, just under 100 hours, still take the format with one
    // decimal.
    const double hours = seconds / 3600.0;
    return ToText(hours, hours >= 100 ? "0" : "0.0");
}

void PlayerGeneralStatsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_overallPlayTime));
    visit(FIELD(_matchesPlayed));
    visit(FIELD(_accuracy));
    visit(FIELD(_headshotsPercentage));
    visit(FIELD(_deathsDiagram));
    visit(FIELD(_killsDiagram));
    visit(FIELD(_kdr));
    visit(FIELD(_kills));
    visit(FIELD(_deaths));
    visit(FIELD(_assists));
    visit(FIELD(_shots));
    visit(FIELD(_hits));
    visit(FIELD(_headshots));
}

}  // namespace game

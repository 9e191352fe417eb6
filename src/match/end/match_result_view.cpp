#include "match/end/match_result_view.h"

#include "core/texts/localized_texts.h"
#include "engine/widgets/text.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"

namespace game {

REGISTER_CLASS(MatchResultView);

static std::string NameOutcome(const RoundOutcome& outcome) {
    if (outcome.IsDraw) return LocalizedTexts::Statistics::Draw();
    return outcome.Team == Team::Ct ? LocalizedTexts::Winners::CounterTerroristsWin()
                                    : LocalizedTexts::Winners::TerroristsWin();
}

void MatchResultView::Show(const Room& room, const RoomPlayer& player) {
    View::Show();
    const bool isOfTeams = RoomPropertiesExtensions::HasFinalWinTeam(room);
    _teamScores->SetActive(isOfTeams);
    _outcomeText->SetText(isOfTeams ? NameOutcome(RoomPropertiesExtensions::GetFinalWinTeam(room))
                                    : LocalizedTexts::Final::Result());
    const auto write = [](const Ref<Text>& text, int number) { text->SetText(std::to_string(number)); };
    write(_ctScoreText, RoomPropertiesExtensions::GetTeamScore(room, Team::Ct));
    write(_trScoreText, RoomPropertiesExtensions::GetTeamScore(room, Team::Tr));
    write(_killsText, PlayerPropertiesExtensions::GetKills(player));
    write(_deathsText, PlayerPropertiesExtensions::GetDeaths(player));
    write(_assistsText, PlayerPropertiesExtensions::GetAssists(player));
    write(_scoreText, PlayerPropertiesExtensions::GetScore(player));
}

void MatchResultView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_outcomeText));
    visit(FIELD(_teamScores));
    visit(FIELD(_ctScoreText));
    visit(FIELD(_trScoreText));
    visit(FIELD(_killsText));
    visit(FIELD(_deathsText));
    visit(FIELD(_assistsText));
    visit(FIELD(_scoreText));
}

}  // namespace game

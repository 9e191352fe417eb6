#include "match/end/match_result_view.h"

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "engine/widgets/text.h"
#include "hud/boards/winners_view.h"
#include "match/game_controller.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"

namespace game {

REGISTER_CLASS(MatchResultView);

void MatchResultView::ShowWinners(const Room& room) {
    if (RoomPropertiesExtensions::HasWinPlayers(room)) {
        const WinnersPodium podium = RoomPropertiesExtensions::GetWinPlayers(room);
        return _winnersView->Show(podium.FirstPlace(), podium.SecondPlace(), podium.ThirdPlace());
    }
    if (!RoomPropertiesExtensions::HasFinalWinTeam(room)) return _winnersView->Hide();
    const RoundOutcome outcome = RoomPropertiesExtensions::GetFinalWinTeam(room);
    if (outcome.IsDraw) return _winnersView->ShowDraw();
    const std::vector<RoomPlayer> best =
        PlayerPropertiesExtensions::GetByTeam(GameController::Instance()->GetPlayerComparer()->Order(
                                                  RoomPropertiesExtensions::GetFinalPlayers(room)),
                                              outcome.Team, false);
    if (best.empty()) return _winnersView->Show(outcome.Team, nullptr, "");
    _winnersView->Show(outcome.Team, best.front(),
                       FormatText(LocalizedTexts::Deathmatch::Mvp(), best.front().Nickname()));
}

void MatchResultView::Show(const Room& room, const RoomPlayer& player) {
    View::Show();
    ShowWinners(room);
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
    visit(FIELD(_winnersView));
    visit(FIELD(_ctScoreText));
    visit(FIELD(_trScoreText));
    visit(FIELD(_killsText));
    visit(FIELD(_deathsText));
    visit(FIELD(_assistsText));
    visit(FIELD(_scoreText));
}

}  // namespace game

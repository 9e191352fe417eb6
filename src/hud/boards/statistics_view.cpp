#include "hud/boards/statistics_view.h"

#include "engine/widgets/image.h"
#include "hud/boards/statistics_players_view.h"
#include "hud/boards/statistics_texts.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(StatisticsView);

void StatisticsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_header));
    visit(FIELD(_ctScore));
    visit(FIELD(_ctWinView));
    visit(FIELD(_ctPlayerStatistics));
    visit(FIELD(_trScore));
    visit(FIELD(_trPlayerStatistics));
    visit(FIELD(_trWinView));
    visit(FIELD(_headerImage));
    visit(FIELD(_backgroundImage));
}

void StatisticsView::OnCreate() {
    _ctWinView->Hide();
    _trWinView->Hide();
}

void StatisticsView::Init(const std::string& gameMode, const std::string& level) {
    liveRefresh = true;
    _header->Init(gameMode, level);
}

std::vector<std::string> StatisticsView::SensitivePlayerProperties() const {
    return {"team", "isDeath", "score", "kills", "death", "ping", "money", "mvp"};
}

void StatisticsView::Show() {
    if (IsVisible()) return;
    Refresh();
    View::Show();
}

void StatisticsView::Refresh() {
    if (liveRefresh) Fill(PlayerComparer->Order(RoomClient::Current().Players()));
}

void StatisticsView::GameFinished(const std::vector<RoomPlayer>& finalPlayers) {
    liveRefresh = false;
    Fill(PlayerPropertiesExtensions::OrderByScore(finalPlayers));
}

void StatisticsView::Fill(const std::vector<RoomPlayer>& ordered) {
    const auto ofTeam = [&](Team team) {
        return PlayerPropertiesExtensions::GetByTeam(ordered, team, false);
    };
    _ctPlayerStatistics->Refresh(ofTeam(Team::Ct), MoneyEnabled);
    _trPlayerStatistics->Refresh(ofTeam(Team::Tr), MoneyEnabled);
}

void StatisticsView::SetStateProvider(const std::function<Ref<Sprite>(const RoomPlayer&)>& provider) {
    _ctPlayerStatistics->StateProvider = provider;
    _trPlayerStatistics->StateProvider = provider;
}

void StatisticsView::SetScoreEnabled(bool enabled) {
    _ctScore->SetActive(enabled);
    _trScore->SetActive(enabled);
}

void StatisticsView::SetCtScore(int score) {
    _ctScore->SetScore(std::to_string(score));
}

void StatisticsView::SetTrScore(int score) {
    _trScore->SetScore(std::to_string(score));
}

void StatisticsView::SetGameDescription(const std::string& text) {
    _header->SetDescription(text);
}

void StatisticsView::SetCtHighlightText(const std::string& text) {
    _ctWinView->Show(text, false);
    _ctPlayerStatistics->SetHighlight();
}

void StatisticsView::SetTrHighlighText(const std::string& text) {
    _trWinView->Show(text, false);
    _trPlayerStatistics->SetHighlight();
}

void StatisticsView::SetFinalState(const Colour& background, const Colour& header) {
    _backgroundImage->SetColour(background);
    _headerImage->SetColour(header);
}

}  // namespace game

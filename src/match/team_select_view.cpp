#include "match/team_select_view.h"

#include "core/log/tagged_logger.h"
#include "engine/base/error.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "match/game_controller.h"
#include "match/team_select_players_view.h"

namespace game {

REGISTER_CLASS(TeamSelectView);

void TeamSelectView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_background));
    visit(FIELD(_teamActiveColor));
    visit(FIELD(_teamInactiveColor));
    visit(FIELD(_ctBorderActiveColor));
    visit(FIELD(_ctBorderInActiveColor));
    visit(FIELD(_trBorderActiveColor));
    visit(FIELD(_trBorderInactiveColor));
    visit(FIELD(_trButton));
    visit(FIELD(_trBorder));
    visit(FIELD(_trPlayers));
    visit(FIELD(_trSelectButton));
    visit(FIELD(_ctButton));
    visit(FIELD(_ctBorder));
    visit(FIELD(_ctPlayers));
    visit(FIELD(_ctSelectButton));
}

void TeamSelectView::Init(const Ref<GameController>& controller) {
    if (!controller) throw ArgumentNullException("gameController");
    gameController = controller;
    _trButton->Clicked.Add(this, &TeamSelectView::OnClickTrButton);
    _ctButton->Clicked.Add(this, &TeamSelectView::OnClickCtButton);
    _trSelectButton->Clicked.Add(this, &TeamSelectView::OnSelectTrButton);
    _ctSelectButton->Clicked.Add(this, &TeamSelectView::OnSelectCtButton);
}

void TeamSelectView::OnSelectTrButton() {
    gameController->ChangeTeamTo(Team::Tr);
}

void TeamSelectView::OnSelectCtButton() {
    gameController->ChangeTeamTo(Team::Ct);
}

void TeamSelectView::SetLevelImage(const Ref<Texture>& texture) {
    _background->SetTexture(texture);
}

void TeamSelectView::Show() {
    View::Show();
    selectedTeam = gameController->GetTeam();
    SetTrActive(selectedTeam == Team::Tr);
    SetCtActive(selectedTeam == Team::Ct);
    Refresh();
}

void TeamSelectView::Refresh() {
    if (!IsVisible()) return LoggerOf<TeamSelectView>().Error("Can't refresh inactive team select view");
    _ctPlayers->Refresh(Team::Ct, selectedTeam);
    _trPlayers->Refresh(Team::Tr, selectedTeam);
}

void TeamSelectView::OnClick(Team team) {
    if (gameController->GetTeam() == team || !gameController->CanChangeTeamTo(team)) return;
    selectedTeam = team;
    SetTrActive(team == Team::Tr);
    SetCtActive(team == Team::Ct);
    Refresh();
}

void TeamSelectView::SelectCtTeam() {
    SetTrActive(false);
    SetCtActive(true);
}

void TeamSelectView::SelectNonTeam() {
    SetTrActive(false);
    SetCtActive(false);
}

void TeamSelectView::SetTrActive(bool active) {
    _trBorder->SetColour(active ? _trBorderActiveColor : _trBorderInactiveColor);
    _trButton->Find<Image>()->SetColour(active ? _teamActiveColor : _teamInactiveColor);
    _trSelectButton->GetObject().SetActive(active);
}

void TeamSelectView::SetCtActive(bool active) {
    _ctBorder->SetColour(active ? _ctBorderActiveColor : _ctBorderInActiveColor);
    _ctButton->Find<Image>()->SetColour(active ? _teamActiveColor : _teamInactiveColor);
    _ctSelectButton->GetObject().SetActive(active);
}

}  // namespace game

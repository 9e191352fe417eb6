#include "match/team_select_hud.h"

#include "core/log/tagged_logger.h"
#include "engine/animation/animator.h"
#include "engine/widgets/control.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/team_select_players_view.h"

namespace game {

REGISTER_CLASS(TeamSelectHud);

void TeamSelectHud::VisitFields(FieldVisitor& visit) {
    HudBase::VisitFields(visit);
    visit(FIELD(_trPlayers));
    visit(FIELD(_trSelectButton));
    visit(FIELD(_trFull));
    visit(FIELD(_ctPlayers));
    visit(FIELD(_ctSelectButton));
    visit(FIELD(_ctFull));
    visit(FIELD(_spectatorSelectButton));
}

void TeamSelectHud::Init() {
    HudBase::Init();
    gameController = GameController::Instance();
    _spectatorSelectButton->GetObject().SetActive(false);
    _trSelectButton->Clicked.Add(this, &TeamSelectHud::OnSelectTrButton);
    _ctSelectButton->Clicked.Add(this, &TeamSelectHud::OnSelectCtButton);
}

void TeamSelectHud::OnOpen() {
    HudBase::OnOpen();
    WaitFor(Team::None);
    Refresh();
    selectionEnabled = true;
    _trSelectButton->SetInteractable(true);
    _ctSelectButton->SetInteractable(true);
}

void TeamSelectHud::Select(Team team) {
    if (!selectionEnabled) return;
    if (gameController->CanChangeTeamTo(team)) {
        Join(team);
    } else if (gameController->GetTeam() == team) {
        Close();
    } else {
        WaitFor(team);
        FullMark(team)->SetTrigger("team_full");
    }
}

void TeamSelectHud::WaitFor(Team team) {
    awaitedTeam = team;
    for (const Team side : {Team::Tr, Team::Ct}) FullMark(side)->GetObject().SetActive(side == team);
}

void TeamSelectHud::Join(Team team) {
    WaitFor(Team::None);
    selectedTeam = team;
    gameController->ChangeTeamTo(team);
    // The player may have spawned, and the screen be closed.
    if (IsOpen()) Refresh();
    selectionEnabled = false;
    SelectButton(team)->SetInteractable(false);
}

void TeamSelectHud::OnBack() {
    if (gameController->GetTeam() == Team::None) {
        GameManager::Instance()->ExitGameWithConfirm();
    } else {
        Close();
    }
}

void TeamSelectHud::Refresh() {
    if (!IsOpen()) return LoggerOf<TeamSelectHud>().Error("Can't refresh inactive team select view");
    if (awaitedTeam != Team::None && gameController->CanChangeTeamTo(awaitedTeam)) return Join(awaitedTeam);
    _ctPlayers->Refresh(Team::Ct, selectedTeam);
    _trPlayers->Refresh(Team::Tr, selectedTeam);
}

}  // namespace game

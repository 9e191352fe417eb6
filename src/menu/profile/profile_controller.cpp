/*
 * Shows the signed-in player and their statistics while its tab is open, and leads to the medals.
 * OnOpen makes both views visible and fills them, and OnClose hides them again.
 */
#include "menu/profile/profile_controller.h"

#include "backend/services/player/orvex_player_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "items/medals_controller.h"
#include "player/weapons/weapon_asset_names.h"

namespace game {

REGISTER_CLASS(ProfileController);

void ProfileController::Init() {
    TabController::Init();
    // So that the screen opens at once.
    WeaponAssetNames::GetBaseWeaponParameters();
    _medalsButton->Clicked.Add(this, &ProfileController::OnMedalsClick);
}

void ProfileController::OnMedalsClick() {
    MedalsController::Instance()->Open();
}

void ProfileController::OnOpen() {
    _shortProfileController->GetObject().SetActive(true);
    _playerStatsView->Show();
    // Fetched at each opening and not kept, so the screen shows the objects that the services hold
    // at that time.
    const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
    const std::shared_ptr<OrvexPlayerStats> stats = OrvexPlayerStatsService::Instance()->Stats;
    _shortProfileController->SetPlayer(player, stats);
    // Both pointers are dereferenced here, so the services need to have a player and stats before
    // the tab opens.
    _playerStatsView->SetPlayer(*player, *stats);
}

void ProfileController::OnClose() {
    _shortProfileController->GetObject().SetActive(false);
    _playerStatsView->Hide();
}

void ProfileController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_shortProfileController));
    visit(FIELD(_playerStatsView));
    visit(FIELD(_medalsButton));
}

}  // namespace game

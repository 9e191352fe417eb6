#include "match/flags/capture_the_flag_controller.h"

#include "core/texts/localized_texts.h"
#include "engine/objects/scene.h"
#include "hud/alert_state_view.h"
#include "hud/alert_view.h"
#include "hud/game_hud.h"
#include "hud/level_up_indicator.h"
#include "hud/radar/radar_view.h"
#include "match/flags/capture_the_flag_running_state.h"
#include "match/flags/flag_manager.h"
#include "match/flags/flag_spawn_point.h"
#include "match/flags/flag_state_view.h"
#include "match/flags/player_flag_controller.h"
#include "matchdata/game_template_pool.h"
#include "matchdata/player_properties_extensions.h"

namespace game {

REGISTER_CLASS(CaptureTheFlagController);

// For the player who brings a flag home.
static constexpr int capturePoints = 5;

void CaptureTheFlagController::VisitFields(FieldVisitor& visit) {
    Event2YearsController::VisitFields(visit);
    visit(FIELD(_baseSprite));
    visit(FIELD(_ctColor));
    visit(FIELD(_trColor));
    visit(FIELD(_flagSoundEvents));
}

void CaptureTheFlagController::InitViews() {
    // The base asks for the components of the HUD.
    flagStateView = GameHud()->GetView<AlertStateView>()->GetObject().Add<FlagStateView>();
    flagStateView->Show();
    Event2YearsController::InitViews();
}

std::vector<Ref<HudComponentView>> CaptureTheFlagController::GetHudComponents() const {
    std::vector<Ref<HudComponentView>> components = Event2YearsController::GetHudComponents();
    components.push_back(flagStateView);
    return components;
}

std::vector<const ClassInfo*> CaptureTheFlagController::GetPlayerControllerTypes() const {
    return {&ClassInfo::Of<PlayerFlagController>()};
}

void CaptureTheFlagController::PostInitManagers() {
    Event2YearsController::PostInitManagers();
    LoadSound(_flagSoundEvents.FlagScoredEvent());
    LoadSound(_flagSoundEvents.CrowedEvent());
}

void CaptureTheFlagController::RegisterSceneManagers(GameTemplatePool& pool) {
    Event2YearsController::RegisterSceneManagers(pool);
    pool.RegisterTemplate<FlagManager>();
}

Routine CaptureTheFlagController::InstantiateSceneManagers() {
    co_yield Event2YearsController::InstantiateSceneManagers();
    co_yield FlagManager::Instantiate();
    BindFlagHandlers();
    MarkBases();
}

void CaptureTheFlagController::MarkBases() {
    for (const Ref<FlagSpawnPoint>& base : Scenes::FindComponents<FlagSpawnPoint>())
        radarView->Metadata().AddMarker(base->GetObject().Position(), _baseSprite,
                                        base->Team() == Team::Ct ? _ctColor : _trColor);
}

void CaptureTheFlagController::BindFlagHandlers() {
    FlagManager& flags = *FlagManager::Instance();
    flags.FlagPickedHandler = {this, &CaptureTheFlagController::OnFlagPicked};
    flags.FlagReturnedHandler = {this, &CaptureTheFlagController::OnFlagReturned};
    flags.FlagCapturedHandler = {this, &CaptureTheFlagController::OnFlagCaptured};
}

void CaptureTheFlagController::CreateStates(GameStateMachine& machine) {
    Event2YearsController::CreateStates(machine);
    machine.AddState(std::make_shared<CaptureTheFlagRunningState>(RunningDuration()));
}

// --- what becomes of the flags ---

void CaptureTheFlagController::OnFlagPicked(Team flagTeam, const RoomPlayer& sender) {
    if (sender && sender.IsLocal()) {
        alertView->ShowAttention(LocalizedTexts::CaptureTheFlag::YouHaveCapturedTheFlag());
    } else if (TeamUtils::GetOpposite(flagTeam) == GetTeam()) {
        alertView->ShowAttention(LocalizedTexts::CaptureTheFlag::YourTeammatesHaveCapturedTheFlag());
    }
}

void CaptureTheFlagController::OnFlagReturned(Team flagTeam, const RoomPlayer&) {
    if (TeamUtils::GetOpposite(flagTeam) != GetTeam()) PlaySound(_flagSoundEvents.CrowedEvent());
}

void CaptureTheFlagController::OnFlagCaptured(Team flagTeam, const RoomPlayer& sender) {
    const Team scorers = TeamUtils::GetOpposite(flagTeam);
    if (sender && sender.IsLocal()) {
        levelUpIndicator->Show(capturePoints);
        PlayerPropertiesExtensions::AddScore(Player(), capturePoints);
    }
    if (scorers == GetTeam()) PlaySound(_flagSoundEvents.FlagScoredEvent());
    AddTeamPoint(scorers);
}

}  // namespace game

#include "hud/pause/pause_hud.h"

#include "core/assets/resource_paths.h"
#include "engine/widgets/control.h"
#include "hud/game_hud.h"
#include "hud/pause/pause_side_bar.h"
#include "hud/pause/pause_tab_controller.h"
#include "hud/pause/pause_view.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(PauseHud);

Routine PauseHud::InitYield() {
    // By its name: it belongs to the menu, which matches know nothing of.
    co_yield ScenePrefab::Instance()->LoadPrefab<TabControllerBase>(ResourcePaths::SettingsScene);
    if (ScenePrefab::Instance()->Has<TabControllerBase>())
        settingsController = ScenePrefab::Instance()->Singleton<TabControllerBase>(_contentTransform, false);
}

void PauseHud::Init() {
    Hud::Init();
    _pauseSideBar->SetPauseTabController(_pauseTabController);
    _pauseSideBar->SettingsTabButton()->GetObject().SetActive(bool(settingsController));
    if (settingsController) _pauseSideBar->SetSettingsController(settingsController);
    const Action<> back = [this] { Leave({this, &PauseHud::Close}); };
    _pauseSideBar->BackToGameButton()->BackKeyHandler = back;
    _pauseSideBar->BackToGameButton()->BackClickHandler = back;
    _pauseSideBar->ChangeTeamButton()->GetButton()->Clicked.Add(this, &PauseHud::OnChangeTeamClick);
    _pauseTabController->ExitGameHandler = {this, &PauseHud::OnExitGame};
    header = GameHud::Instance()->GetView<PauseView>();
    header->GetObject().SetParent(Ref<Object>(&_pauseTabController->GetObject()));
}

void PauseHud::OnOpen() {
    Hud::OnOpen();
    _pauseSideBar->Select(_pauseTabController);
    header->Show();
    SoundManager::Instance()->PlayPauseMusic();
}

void PauseHud::OnClose() {
    Hud::OnClose();
    _pauseSideBar->Unselect();
    header->Hide();
    if (SoundManager::IsInitialized()) SoundManager::Instance()->StopPauseMusic();
}

void PauseHud::Leave(Action<> next) {
    if (!IsOpen()) return;
    _pauseSideBar->CurrentController()->CanClose([self = Ref(this), next](bool canClose) {
        // The match may have closed it meanwhile.
        if (canClose && self && self->IsOpen()) next();
    });
}

void PauseHud::OnExitGame() {
    ExitGameHandler();
    Close();
}

void PauseHud::Refresh() {
    _pauseTabController->Refresh();
}

void PauseHud::SetTeamChangeEnabled(bool enabled) {
    _pauseSideBar->ChangeTeamButton()->GetObject().SetActive(enabled);
}

void PauseHud::VisitFields(FieldVisitor& visit) {
    HudBase::VisitFields(visit);
    visit(FIELD(_pauseSideBar));
    visit(FIELD(_contentTransform));
    visit(FIELD(_pauseTabController));
}

}  // namespace game

#include "options/settings_controller.h"

namespace game {

REGISTER_CLASS(SettingsTabBar);
REGISTER_CLASS(SettingsController);

void SettingsTabBar::VisitFields(FieldVisitor& visit) {
    TabBar::VisitFields(visit);
    visit(FIELD(_gameSettingsButton));
    visit(FIELD(_videoSettingsButton));
    visit(FIELD(_controlSettingsButton));
    visit(FIELD(_audioSettingsButton));
}

void SettingsController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    _settingsTab->SetGameSettingsController(_gameSettingsController);
    _settingsTab->SetVideoSettingsController(_videoSettingsController);
    _settingsTab->SetControlSettingsController(_controlsSettingsController);
    _settingsTab->SetAudioSettingsController(_audioSettingsController);
    _resetButton->Clicked.Add(this, &SettingsController::OnResetClicked);
    _applyButton->Clicked.Add(this, &SettingsController::OnApplyClicked);
    const Action<bool> dirtyChanged(this, &SettingsController::OnTabDirtyChanged);
    _gameSettingsController->DirtyChangedEvent = dirtyChanged;
    _videoSettingsController->DirtyChangedEvent = dirtyChanged;
    _controlsSettingsController->DirtyChangedEvent = dirtyChanged;
    _audioSettingsController->DirtyChangedEvent = dirtyChanged;
}

void SettingsController::OnOpen() {
    _applyButton->SetInteractable(false);
    _settingsTab->Select(_gameSettingsController);
    _videoSettingsController->GetObject().SetActive(false);
    _controlsSettingsController->GetObject().SetActive(false);
    _audioSettingsController->GetObject().SetActive(false);
    _gameSettingsController->GetObject().SetActive(true);
    GetObject().SetAsLastSibling();
}

void SettingsController::CanClose(Action<bool> answer) {
    const Ref<ITabController>& tab = _settingsTab->CurrentController();
    if (!tab) return answer(true);
    tab->CanClose(std::move(answer));
}

ISettingsTab* SettingsController::CurrentTab() const {
    const Ref<ITabController>& current = _settingsTab->CurrentController();
    return current ? dynamic_cast<ISettingsTab*>(current.Kept()) : nullptr;
}

void SettingsController::OnApplyClicked() {
    if (ISettingsTab* tab = CurrentTab()) tab->Apply();
}

void SettingsController::OnResetClicked() {
    if (ISettingsTab* tab = CurrentTab()) tab->ResetDefaults();
}

void SettingsController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_resetButton));
    visit(FIELD(_applyButton));
    visit(FIELD(_settingsTab));
    visit(FIELD(_gameSettingsController));
    visit(FIELD(_videoSettingsController));
    visit(FIELD(_controlsSettingsController));
    visit(FIELD(_audioSettingsController));
}

}  // namespace game

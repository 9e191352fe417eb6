#include "options/game_settings_controller.h"

#include "engine/platform/web_page.h"
#include "options/menu_settings.h"
#include "settings/game_settings_manager.h"

namespace game {

REGISTER_CLASS(GameSettingsController);

void GameSettingsController::Init() {
    if (IsInitialized()) return;
    SettingsTabController::Init();
    _vkButton->Clicked.Add(OpenVk);
    _facebookButton->Clicked.Add(OpenFacebook);
    _twitterButton->Clicked.Add(OpenTwitter);
    _discordButton->Clicked.Add(OpenDiscord);
    _privacyPolicyButton->Clicked.Add(OpenPrivacyPolicy);
    _fieldOfViewType->SetModels({FieldOfViewType::Standard, FieldOfViewType::Classic});
}

void GameSettingsController::OnOpen() {
    SettingsTabController::OnOpen();
    const GameSettings& stored = *GameSettingsManager::Instance()->Settings();
    ShowStored(*_regionField, ServerRegistry::GetSelectedServer(), nullptr);
    _fpsCounterToggle->SetIsOn(stored.IsFpsCounterEnabled);
    _fpsCounterToggle->ValueChanged.Add(this, &GameSettingsController::OnFieldChanged);
    ShowStored(*_fieldOfViewType, stored.FieldOfViewType, FieldOfViewType::Standard);
    _switchWeaponOnPickupToggle->SetIsOn(stored.SwitchWeaponOnPickup);
    _switchWeaponOnPickupToggle->ValueChanged.Add(this, &GameSettingsController::OnFieldChanged);

    _signOutButton->GetObject().SetActive(bool(session.SignOut));
    if (!session.SignOut) return;
    _signOutButton->ClickHandler = {this, &GameSettingsController::OnSignOutClicked};
    _signOutButton->SetAccount(session.AccountName());
}

void GameSettingsController::OnClose() {
    _regionField->ValueChangedHandler = nullptr;
    _fpsCounterToggle->ValueChanged.Remove(this, &GameSettingsController::OnFieldChanged);
    _fieldOfViewType->ValueChangedHandler = nullptr;
    _switchWeaponOnPickupToggle->ValueChanged.Remove(this, &GameSettingsController::OnFieldChanged);
    _signOutButton->ClickHandler = nullptr;
}

Routine GameSettingsController::ApplyInternal() {
    const std::shared_ptr<GameSettings> record = GameSettingsManager::Instance()->Settings();
    const ServerRegistry::Server region = _regionField->GetValue();
    record->Region = region ? region->Location : "";
    record->IsFpsCounterEnabled = _fpsCounterToggle->IsOn();
    record->SwitchWeaponOnPickup = _switchWeaponOnPickupToggle->IsOn();
    record->FieldOfViewType = _fieldOfViewType->GetValue();
    return GameSettingsManager::Instance()->Save(record);
}

bool GameSettingsController::IsStored() const {
    return GameSettingsManager::Instance()->IsStored();
}

void GameSettingsController::ResetDefaults() {
    const GameSettings standard;
    // Where there is nothing to choose, it stays.
    const std::vector<ServerRegistry::Server> servers = ServerRegistry::GetServers();
    _regionField->SetValue(servers.size() == 1 ? servers.front() : nullptr);
    _fpsCounterToggle->SetIsOn(standard.IsFpsCounterEnabled);
    _switchWeaponOnPickupToggle->SetIsOn(standard.SwitchWeaponOnPickup);
    _fieldOfViewType->SetValue(standard.FieldOfViewType);
}

void GameSettingsController::OnSignOutClicked() {
    BackendActionRunner::AsyncComplete(session.SignOut());
}

void GameSettingsController::OpenVk() {
    WebPage::Open(MenuSettings::Load()->VkUrl());
}

void GameSettingsController::OpenFacebook() {
    WebPage::Open(MenuSettings::Load()->FacebookUrl());
}

void GameSettingsController::OpenTwitter() {
    WebPage::Open(MenuSettings::Load()->TwitterUrl());
}

void GameSettingsController::OpenDiscord() {
    WebPage::Open(MenuSettings::Load()->DiscordUrl());
}

void GameSettingsController::OpenPrivacyPolicy() {
    WebPage::Open(MenuSettings::Load()->PrivacyPolicyUrl());
}

void GameSettingsController::VisitFields(FieldVisitor& visit) {
    SettingsTabController::VisitFields(visit);
    visit(FIELD(_regionField));
    visit(FIELD(_fpsCounterToggle));
    visit(FIELD(_fieldOfViewType));
    visit(FIELD(_switchWeaponOnPickupToggle));
    visit(FIELD(_signOutButton));
    visit(FIELD(_vkButton));
    visit(FIELD(_facebookButton));
    visit(FIELD(_twitterButton));
    visit(FIELD(_discordButton));
    visit(FIELD(_privacyPolicyButton));
}

}  // namespace game

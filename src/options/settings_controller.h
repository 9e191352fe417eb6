#pragma once

#include "engine/widgets/control.h"
#include "options/audio_settings_controller.h"
#include "options/controls_settings_controller.h"
#include "options/game_settings_controller.h"
#include "options/video_settings_controller.h"

namespace game {

// The tabs of the settings.
class SettingsTabBar : public TabBar {
public:
    void SetGameSettingsController(const Ref<ITabController>& tab) { Add(_gameSettingsButton, tab); }
    void SetVideoSettingsController(const Ref<ITabController>& tab) { Add(_videoSettingsButton, tab); }
    void SetControlSettingsController(const Ref<ITabController>& tab) { Add(_controlSettingsButton, tab); }
    void SetAudioSettingsController(const Ref<ITabController>& tab) { Add(_audioSettingsButton, tab); }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<TabButton> _gameSettingsButton;
    Ref<TabButton> _videoSettingsButton;
    Ref<TabButton> _controlSettingsButton;
    Ref<TabButton> _audioSettingsButton;
};

// The settings, in the menu and in a match. It always opens on the game's tab, and closing it drops what has
// not been applied.
class SettingsController : public TabController<SettingsController> {
public:
    void Init() override;
    // Asks the open tab, so that changes aren't lost on the way to another screen.
    void CanClose(Action<bool> answer) override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override { _settingsTab->Unselect(); }

private:
    void OnApplyClicked();
    void OnResetClicked();
    void OnTabDirtyChanged(bool dirty) { _applyButton->SetInteractable(dirty); }
    // The open tab; none while the screen is closed.
    ISettingsTab* CurrentTab() const;

    Ref<Button> _resetButton;
    Ref<Button> _applyButton;
    Ref<SettingsTabBar> _settingsTab;
    Ref<GameSettingsController> _gameSettingsController;
    Ref<VideoSettingsController> _videoSettingsController;
    Ref<ControlsSettingsController> _controlsSettingsController;
    Ref<AudioSettingsController> _audioSettingsController;
};

}  // namespace game

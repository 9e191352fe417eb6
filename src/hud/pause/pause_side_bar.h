#pragma once

#include "hud/pause/back_to_game_button.h"
#include "ui/tabs/tab_bar.h"

namespace game {

// The areas of the pause menu.
class PauseSideBar : public TabBar {
public:
    // Adds the tab with which the menu opens.
    void SetPauseTabController(const Ref<ITabController>& controller) { Add(_pauseTabButton, controller); }
    void SetSettingsController(const Ref<ITabController>& controller) { Add(_settingsTabButton, controller); }
    // The buttons of these two are hidden.
    void SetChatController(const Ref<ITabController>& controller) { Add(_chatTabButton, controller); }
    void SetBattlePassMissionsTabController(const Ref<ITabController>& controller) {
        Add(battlePassButton, controller);
    }

    const Ref<game::BackToGameButton>& BackToGameButton() const { return _backToGameButton; }
    // A button that is no tab: it leads out of the menu.
    const Ref<TabButton>& ChangeTeamButton() const { return _changeTeamButton; }
    const Ref<TabButton>& SettingsTabButton() const { return _settingsTabButton; }
    const Ref<TabButton>& BattlePassButton() const { return battlePassButton; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<game::BackToGameButton> _backToGameButton;
    Ref<TabButton> _pauseTabButton;
    Ref<TabButton> _changeTeamButton;
    Ref<TabButton> _settingsTabButton;
    Ref<TabButton> _chatTabButton;
    Ref<TabButton> battlePassButton;
};

}  // namespace game

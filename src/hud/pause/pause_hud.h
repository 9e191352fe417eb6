#pragma once

#include "ui/hud.h"

namespace game {

class PauseSideBar;
class PauseTabController;
class PauseView;
class TabControllerBase;

// The menu over a running match, which goes on meanwhile: who plays, the way out, another team, the settings.
//
//     co_yield PauseHud::CreateInstance(canvas, "PauseHud");
//     co_yield PauseHud::Instance()->InitYield();
//     PauseHud::Instance()->Init();
class PauseHud : public Hud<PauseHud> {
public:
    // Loads the screens of other areas that it shows. Without them the menu still works.
    Routine InitYield();
    void Init() override;
    // Of the lists of players.
    void Refresh();

    // The player wants another team; wants to leave, and hasn't confirmed it yet.
    Action<> TeamChangeHandler;
    Action<> ExitGameHandler;
    // Whether the mode lets them choose.
    void SetTeamChangeEnabled(bool enabled);

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void OnExitGame();
    void OnChangeTeamClick() { TeamChangeHandler(); }

    Ref<PauseSideBar> _pauseSideBar;
    // Where those screens go.
    Ref<Object> _contentTransform;
    Ref<PauseTabController> _pauseTabController;
    Ref<TabControllerBase> settingsController;
    // Of the first page; a view of the match's HUD, since others add to it.
    Ref<PauseView> header;
};

}  // namespace game

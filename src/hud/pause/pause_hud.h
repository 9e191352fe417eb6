#pragma once

#include <memory>

#include "ui/hud.h"

namespace game {

class OrvexFriend;
class PauseSideBar;
class PauseTabController;
class PauseView;
class TabControllerBase;

// The pause menu over a running match, which goes on meanwhile: who plays, the way out, another team, the
// settings.
//
//     co_yield PauseHud::CreateInstance(canvas, "PauseHud");
//     co_yield PauseHud::Instance()->InitYield();
//     PauseHud::Instance()->Init();
class PauseHud : public Hud<PauseHud> {
public:
    // Loads the screens of other areas that it shows. Without them the menu still works.
    Routine InitYield();
    void Init() override;
    // Shows the lists of players anew.
    void Refresh();
    // Opens the screen with the player's messages on the chat with a friend.
    void OpenChat(const std::shared_ptr<OrvexFriend>& player);
    int GetNotificationsCount() const { return 0; }

    // Called for each new message, if it is set before Init.
    Action<> NewMessageHandler;
    // The player wants another team; wants to leave, and hasn't confirmed it yet.
    Action<> TeamChangeHandler;
    Action<> ExitGameHandler;
    // Shows the way to another team if the mode lets players choose.
    void SetTeamChangeEnabled(bool enabled);

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    // Goes on once the open page may be closed: settings that were changed ask first.
    void Leave(Action<> next);
    void OnExitGame();
    void OnChangeTeamClick() { Leave(TeamChangeHandler); }

    Ref<PauseSideBar> _pauseSideBar;
    // The parent of the screens of other areas.
    Ref<Object> _contentTransform;
    Ref<PauseTabController> _pauseTabController;
    Ref<TabControllerBase> messagesController;
    Ref<TabControllerBase> settingsController;
    // The first page with its buttons: a view of the match's HUD, since others add to it.
    Ref<PauseView> header;
};

}  // namespace game

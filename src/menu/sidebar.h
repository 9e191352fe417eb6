#pragma once

#include "ui/tabs/tab_bar.h"

namespace game {

// The way to the messages, which looks different while there are unread ones.
class SidebarMessagesButton : public TabButton {
public:
    void SetSelected(bool) override {}
    void SetNotificationCount(int count) override;
    // The one beside it.
    Ref<Button> GetButton() const override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _button;
    Ref<Object> _buttonWithNotification;
    Ref<Text> _notificationCountText;
};

// The menu's root tab bar: a button for each of its screens.
class Sidebar : public TabBar {
public:
    void SetPlayController(const Ref<ITabController>& controller) { Add(_playButton, controller); }
    void SetProfileController(const Ref<ITabController>& controller) { Add(_profileButton, controller); }
    void SetInventoryController(const Ref<ITabController>& controller) { Add(_inventoryButton, controller); }
    void SetClanController(const Ref<ITabController>& controller) { Add(_clanButton, controller); }
    void SetFriendController(const Ref<ITabController>& controller) { Add(_friendsButton, controller); }
    void SetSettingsController(const Ref<ITabController>& controller) { Add(_settingsButton, controller); }
    void SetMessagesController(const Ref<ITabController>& controller) { Add(_messagesButton, controller); }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<TabButton> _playButton;
    Ref<TabButton> _profileButton;
    Ref<TabButton> _inventoryButton;
    Ref<TabButton> _clanButton;
    Ref<TabButton> _friendsButton;
    Ref<TabButton> _settingsButton;
    Ref<TabButton> _messagesButton;
};

}  // namespace game

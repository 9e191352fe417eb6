#pragma once

#include "ui/tabs/tab_bar.h"

namespace game {

// The way to the messages, which looks different while there are unread ones.
class SidebarMessagesButton : public TabButton {
public:
    void SetSelected(bool) override {}
    void SetNotificationCount(int count) override;
    // The button beside it.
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
    struct Tab {
        // The name of the button's object.
        const char* name;
        // The icon's path below "UI/Icons".
        const char* icon;
        const char* term;
        // The path of a template with a TabButton, an "Icon" and a "Text".
        const char* look = "UI/SidebarTab";
    };

    // Makes the button of a screen, below those that are there. What is missing for it is named in the
    // failure.
    void AddScreen(const Tab& tab, const Ref<ITabController>& screen);
};

}  // namespace game

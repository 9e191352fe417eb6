#pragma once

#include "engine/base/event.h"

namespace game {

class TabBar;

// What a tab bar needs of a screen. UI::Controller has most of it.
class ITabController {
public:
    virtual ~ITabController() = default;

    // Raised when the number of notifications has changed.
    Event<> NewNotificationEvent;

    // Whether it opens over the current tab without taking its place.
    virtual bool IsFullScreen() const = 0;
    virtual void Init() = 0;
    virtual void Open() = 0;
    virtual void Close() = 0;
    // Answers, at once or later, whether the screen may be left now.
    virtual void CanClose(Action<bool> answer) = 0;
    virtual int GetNotificationsCount() const = 0;
    // Whether the player sees it; the back key asks this.
    virtual bool IsCanvasGroupVisible() const = 0;
    virtual void SetTabBar(const Ref<TabBar>& bar) = 0;
};

// A screen shown over the tabs, which goes when another tab opens.
class IOverlayController {
public:
    virtual ~IOverlayController() = default;
    virtual bool IsTabOpen() const = 0;
    virtual void CloseHandler() = 0;
};

}  // namespace game

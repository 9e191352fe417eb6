#pragma once

#include "ui/controller.h"
#include "ui/tabs/tab_bar.h"

namespace game {

// The part of TabController that is the same for all screens.
class TabControllerBase : public UI::Controller, public ITabController {
public:
    // A full-screen tab moves to the end of the main canvas. Overrides call their base first.
    void Init() override;
    void Open() override { Controller::Open(); }
    void Close() override { Controller::Close(); }

    bool IsFullScreen() const override { return false; }
    // Answers whether the screen may be closed: yes, unless it has to ask first.
    void CanClose(Action<bool> answer) override { answer(true); }
    int GetNotificationsCount() const override { return 0; }
    // Leads back to what the player has open inside the screen, such as a chat, once it was closed and opened
    // again. Tabs of a TabBar aren't meant.
    virtual Action<> WayBack() { return nullptr; }
    bool IsCanvasGroupVisible() const final;
    void SetTabBar(const Ref<TabBar>& bar) final { tabBar = bar; }

    // OnRemoved and OnQuit close an open screen. Overrides call their base.
    void OnRemoved() override { End("OnRemoved"); }
    void OnQuit() override { End("OnQuit"); }

protected:
    // To be called when GetNotificationsCount may give something else.
    virtual void RaiseNewNotification() { NewNotificationEvent(); }
    // Plays the animation: below the menu's own bar a tab comes in from the side on which it stands.
    void PlayOpenAnimation(bool open, bool skip) override;
    // Missing until the screen is added to a bar.
    const Ref<TabBar>& GetTabBar() const { return tabBar; }

    virtual void BecomeInstance() = 0;
    virtual void LeaveInstance() = 0;

private:
    void End(const char* hook);

    Ref<TabBar> tabBar;
};

// The base of all screens that a tab bar opens. There is one of each class, known to everybody:
//
//     class LobbyController : public TabController<LobbyController> { ... };
//     if (LobbyController::Instance()) LobbyController::Instance()->Open();
template <class T>
class TabController : public TabControllerBase {
public:
    // The screen from its Init until it is destroyed; missing otherwise.
    static const Ref<T>& Instance() { return *instance; }

protected:
    void BecomeInstance() override {
        T* self = dynamic_cast<T*>(this);
        if (!self) throw InvalidCastException(Describe() + " is no " + ShortTypeName<T>());
        *instance = Ref<T>(self);
    }
    void LeaveInstance() override {
        // Another one may have taken its place.
        if (instance->Kept() == dynamic_cast<T*>(this)) *instance = nullptr;
    }

private:
    static inline ClientLocal<Ref<T>> instance;
};

}  // namespace game

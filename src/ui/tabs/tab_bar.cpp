/*
 * Switches between the tabs of a bar. A click on a button that Add has tied to a controller leads
 * to Select, which asks the open tab through CanClose; once it agrees, SwitchTo closes it and Open
 * shows the new one. Open closes the overlays first, and it makes the controller current unless
 * that is full-screen.
 */
#include "ui/tabs/tab_bar.h"

namespace game {

REGISTER_CLASS(TabBar);

void TabBar::OnCreate() {
    if (!_rootTab) return;
    // The reference reads as empty once its bar is destroyed, so a new root bar can follow an old
    // one.
    if (*RootTab) throw Exception("RootTab already set");
    *RootTab = this;
}

void TabBar::Add(const Ref<TabButton>& button, const Ref<ITabController>& controller) {
    if (!button) throw ArgumentNullException("button");
    if (!controller) throw ArgumentNullException("controller");
    // Emptied, not erased, so the other tabs keep their indices: adding a again to a, b, c gives
    // an empty place, b, c, a.
    if (const int old = IndexOf(controller); old >= 0) tabs[old] = {};

    controller->Init();
    const auto showCount = [button, controller] {
        if (button && controller) button->SetNotificationCount(controller->GetNotificationsCount());
    };
    button->SetSelected(false);
    showCount();
    button->GetButton()->Clicked.Add([self = Ref(this), controller] {
        if (self) self->Select(controller);
    });
    button->SetTabController(controller);
    controller->NewNotificationEvent.Add(showCount);
    // Has to be tested before the push below, or no tab would ever count as the first.
    if (tabs.empty()) defaultController = controller;
    controller->SetTabBar(this);
    tabs.push_back({controller, button});
}

void TabBar::Select(const Ref<ITabController>& controller) {
    if (!controller) throw ArgumentNullException("controller");
    if (controller == currentController) return;
    // Nobody needs asking when no tab is open, or when the open one stays beneath a full-screen
    // controller.
    if (!currentController || controller->IsFullScreen()) return Open(controller);
    currentController->CanClose([self = Ref(this), controller](bool canClose) {
        if (canClose && self && controller) self->SwitchTo(controller);
    });
}

void TabBar::SwitchTo(const Ref<ITabController>& controller) {
    // Whatever was asked may have been left meanwhile.
    if (currentController) {
        currentController->Close();
        SetSelected(currentController, false);
        // Going from tab 1 to tab 0 gives 1 and 0. Both are set before Open, so the new screen can
        // already read them as it opens.
        previousTabIndex = tabIndex;
        tabIndex = IndexOf(controller);
    }
    Open(controller);
}

void TabBar::CloseOverlays() {
    // Collected first, since a CloseHandler that changes OverlayControllers would upset a loop
    // over it.
    std::vector<Ref<IOverlayController>> open;
    for (const Ref<IOverlayController>& overlay : OverlayControllers) {
        if (overlay && overlay->IsTabOpen()) open.push_back(overlay);
    }
    for (const Ref<IOverlayController>& overlay : open) overlay->CloseHandler();
}

void TabBar::Open(const Ref<ITabController>& controller) {
    CloseOverlays();
    controller->Open();
    if (controller->IsFullScreen()) return;
    currentController = controller;
    SetSelected(controller, true);
}

void TabBar::Unselect() {
    if (!currentController) return;
    currentController->Close();
    SetSelected(currentController, false);
    currentController = nullptr;
}

Ref<ITabController> TabBar::GetByIndex(int index) const {
    return index >= 0 && index < int(tabs.size()) ? tabs[index].controller : nullptr;
}

int TabBar::IndexOf(const Ref<ITabController>& controller) const {
    for (size_t i = 0; i < tabs.size(); ++i) {
        // The null check keeps a null controller from matching an emptied place.
        if (tabs[i].controller && tabs[i].controller == controller) return int(i);
    }
    return -1;
}

void TabBar::SetSelected(const Ref<ITabController>& controller, bool selected) {
    const int index = IndexOf(controller);
    if (index < 0) throw KeyNotFoundException("The tab bar has no such controller");
    tabs[index].button->SetSelected(selected);
}

void TabBar::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_rootTab));
}

}  // namespace game

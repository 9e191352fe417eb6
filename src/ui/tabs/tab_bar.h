#pragma once

#include <vector>

#include "engine/base/client.h"
#include "ui/tabs/tab_button.h"

namespace game {

// Switches between the screens of one area. One tab is open at a time, and its button is the selected one; a
// full-screen controller opens above it.
//
//     bar->Add(weaponsButton, weapons);
//     bar->Add(skinsButton, skins);
//     bar->SelectDefaultTab();
class TabBar : public View {
public:
    // The bar of the whole menu, where overlay screens register. Missing when its scene is gone.
    static inline ClientLocal<Ref<TabBar>> RootTab;

    // Screens over the tabs. Those that are open are closed before a tab opens.
    std::vector<Ref<IOverlayController>> OverlayControllers;

    // Adds a tab: initialises the controller and takes the button's clicks. ArgumentNullException for either.
    virtual void Add(const Ref<TabButton>& button, const Ref<ITabController>& controller);

    // Opens a tab. Asks the open one, which may answer later, before it is closed. Does nothing for the open
    // tab itself.
    void Select(const Ref<ITabController>& controller);
    // Closes the open tab without asking.
    void Unselect();
    // Closes the screens over the tabs.
    void CloseOverlays();
    // Opens the tab that was added first.
    void SelectDefaultTab() { Select(defaultController); }

    // A tab by its place in the order of adding; missing when there is none.
    Ref<ITabController> GetByIndex(int index) const;
    const Ref<ITabController>& CurrentController() const { return currentController; }
    // Where the last switch from one open tab to another came from and led to. Screens choose their animation
    // by these.
    int PreviousTabIndex() const { return previousTabIndex; }
    int TabIndex() const { return tabIndex; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    bool _rootTab = false;

private:
    struct Tab {
        Ref<ITabController> controller;
        Ref<TabButton> button;
    };
    int IndexOf(const Ref<ITabController>& controller) const;
    void SetSelected(const Ref<ITabController>& controller, bool selected);
    void SwitchTo(const Ref<ITabController>& controller);
    void Open(const Ref<ITabController>& controller);

    // A controller added again moves to the end and leaves its old place empty.
    std::vector<Tab> tabs;
    Ref<ITabController> defaultController;
    Ref<ITabController> currentController;
    int previousTabIndex = 0;
    int tabIndex = 0;
};

}  // namespace game

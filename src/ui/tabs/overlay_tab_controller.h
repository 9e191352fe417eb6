#pragma once

#include "ui/tabs/popup_tab_controller.h"

namespace game {

// A screen with a close button in place of the menu's current tab, which is closed meanwhile and comes back
// after it.
template <class T>
class OverlayTabController : public PopupTabController<T> {
public:
    void Init() override {
        PopupTabController<T>::Init();
        this->OpenStateChangedEvent.Add(this, &OverlayTabController::OnOverlayStateChanged);
    }

    // Brings back what the screen covers, unless that goes as well.
    void OnRemoved() override {
        const Ref<TabBar>& bar = *TabBar::RootTab;
        if (!bar || !bar->GetObject().IsActive()) StopListening();
        PopupTabController<T>::OnRemoved();
    }
    void OnQuit() override {
        StopListening();
        PopupTabController<T>::OnQuit();
    }

private:
    void StopListening() {
        this->OpenStateChangedEvent.Remove(this, &OverlayTabController::OnOverlayStateChanged);
    }
    void OnOverlayStateChanged(bool open) {
        const Ref<TabBar>& bar = *TabBar::RootTab;
        const Ref<ITabController> covered = bar ? bar->GetByIndex(bar->TabIndex()) : nullptr;
        if (!covered) return;
        if (open) {
            covered->Close();
        } else {
            covered->Open();
        }
    }
};

}  // namespace game

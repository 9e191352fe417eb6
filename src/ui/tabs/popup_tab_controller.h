#pragma once

#include "ui/close_button.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// A screen with a close button that pops up over the others and leaves them alone. It goes when the player
// turns to another area of the menu.
template <class T>
class PopupTabController : public TabController<T>, public IOverlayController {
public:
    void Init() override {
        TabController<T>::Init();
        _backButton->CloseHandler = Action<>(this, &PopupTabController::OnBackButton);
        if (*TabBar::RootTab) (*TabBar::RootTab)->OverlayControllers.push_back(Ref<IOverlayController>(this));
    }
    void CloseHandler() final { this->Close(); }
    bool IsTabOpen() const override { return this->IsOpen(); }
    const Ref<CloseButton>& GetCloseButton() const { return _backButton; }

    void VisitFields(FieldVisitor& visit) override {
        TabController<T>::VisitFields(visit);
        visit(FIELD(_backButton));
    }

protected:
    // Called by the close button. Overrides call their base, which closes the screen.
    virtual void OnBackButton() { this->Close(); }

private:
    Ref<CloseButton> _backButton;
};

}  // namespace game

#pragma once

#include "ui/close_button.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// A screen with a close button that pops up over the others and leaves them alone.
template <class T>
class PopupTabController : public TabController<T> {
public:
    void Init() override {
        TabController<T>::Init();
        _backButton->CloseHandler = Action<>(this, &PopupTabController::OnBackButton);
    }
    void CloseHandler() { this->Close(); }
    virtual bool IsTabOpen() const { return this->IsOpen(); }
    const Ref<CloseButton>& GetCloseButton() const { return _backButton; }

    void VisitFields(FieldVisitor& visit) override {
        TabController<T>::VisitFields(visit);
        visit(FIELD(_backButton));
    }

protected:
    // Overrides call their base, which closes the screen.
    virtual void OnBackButton() { this->Close(); }

private:
    Ref<CloseButton> _backButton;
};

}  // namespace game

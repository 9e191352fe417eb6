#pragma once

#include "ui/close_button.h"

namespace game {

// The base of dialogs that are part of a screen's template and are shown many times.
class BaseDialog : public View {
public:
    // Shows the dialog above all else on the canvas around it.
    void Show() override;
    const Ref<CloseButton>& GetCloseButton() const { return _closeButton; }

    // Overrides call this first.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    // What the close button does: Hide.
    virtual void OnClose() { Hide(); }

private:
    Ref<CloseButton> _closeButton;
    Ref<Object> canvas;
};

}  // namespace game

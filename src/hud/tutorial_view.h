#pragma once

#include "ui/view.h"

namespace game {

class Button;

// Shows the controls over the first match on this device. Nothing else can be done until it is closed, which
// destroys it.
class TutorialView : public View {
public:
    void OnCreate() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Button> _closeButton;
};

}  // namespace game

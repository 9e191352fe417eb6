#pragma once

#include "ui/view.h"

namespace game {

class Button;

// Shows the controls over the first match on this device, while the player already uses them. It goes by
// itself, or when it is closed.
class TutorialView : public View {
public:
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Close() { Object::Destroy(Ref<Object>(&GetObject())); }

    Ref<Button> _closeButton;
};

}  // namespace game

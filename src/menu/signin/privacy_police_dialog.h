#pragma once

#include "engine/widgets/control.h"
#include "ui/view.h"

namespace game {

// Asks once per installation whether ads may be chosen by the player's data. The answer is stored before it
// hides.
class PrivacyPoliceDialog : public View {
public:
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Answer(bool consent);

    Ref<Button> _noButton;
    Ref<Button> _yesButton;
};

}  // namespace game

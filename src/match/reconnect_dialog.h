#pragma once

#include "room/room_options.h"
#include "ui/dialogs/base_dialog.h"

namespace game {

class Text;

// Shown while a lost room is looked for.
class ReconnectDialog : public BaseDialog {
public:
    using BaseDialog::Show;
    // Says why the room was lost, and how many seconds the search may take; they are counted down.
    void Show(DisconnectCause cause, float seconds);

    void VisitFields(FieldVisitor& visit) override;

private:
    Routine CountDown();

    Ref<Text> _labelText;
    Ref<Text> _timerText;
    float timeout = 0;
};

}  // namespace game

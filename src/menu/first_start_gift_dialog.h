#pragma once

#include "engine/base/task.h"
#include "engine/widgets/control.h"
#include "ui/view.h"

namespace game {

// The welcome gift: its button opens the page of the game's community and claims what the back end has for
// new players.
class OnFirstStartGiftDialog : public View {
public:
    // Shows the dialog, with one claim behind the button, however often it was shown before.
    void Show() override;

    void VisitFields(FieldVisitor& visit) override;

private:
    // Claims the gift, and then hides. The player reads when it has failed.
    Task<> Claim();

    Ref<Button> _subButton;
    bool isListening = false;
};

}  // namespace game

/*
 * Turns a confirmation dialog with three buttons into one of two callbacks: Yes runs apply and
 * leaves answer uncalled here, while No and Cancel go straight to answer.
 */
#include "options/settings_tab.h"

#include "core/texts/localized_texts.h"
#include "ui/dialogs/dialogs.h"

namespace game {

void AskToApplyChanges(Action<> apply, Action<bool> answer) {
    const auto yes = std::make_shared<DialogButton>(LocalizedTexts::Common::Yes());
    const auto no = std::make_shared<DialogButton>(LocalizedTexts::Common::No());
    const Ref<Dialog> question =
        Dialogs::Create(LocalizedTexts::Common::Confirmation(),
                        LocalizedTexts::Common::DoYouWantApplyChanges(), {yes, no, Dialogs::Cancel});
    question->Show([=](const DialogButtonRef& pressed) {
        // Buttons are compared by pointer, so the lambda keeps its own copies of both.
        if (pressed == yes) {
            apply();
        } else {
            answer(pressed == no);
        }
    });
}

}  // namespace game

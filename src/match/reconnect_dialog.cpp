#include "match/reconnect_dialog.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "core/texts/text_utils.h"
#include "engine/objects/loop.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(ReconnectDialog);

void ReconnectDialog::VisitFields(FieldVisitor& visit) {
    BaseDialog::VisitFields(visit);
    visit(FIELD(_labelText));
    visit(FIELD(_timerText));
}

void ReconnectDialog::Show(DisconnectCause cause, float seconds) {
    timeout = seconds;
    _labelText->SetText(LocalizedTexts::Dialogs::TryingToReconnect() + "(" + ToText(cause) + ")");
    BaseDialog::Show();
    StartRoutine(CountDown());
}

Routine ReconnectDialog::CountDown() {
    const float start = Time::Now();
    while (IsVisible()) {
        _timerText->SetText(TextUtils::FormatMinutesSeconds(std::max(timeout - (Time::Now() - start), 0.0f)));
        co_yield Wait::Seconds(1);
    }
}

}  // namespace game

#include "hud/connection_issue_view.h"

#include "core/texts/text_utils.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(ConnectionIssueView);

void ConnectionIssueView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
}

void ConnectionIssueView::Show(const std::string& newMessage, float seconds) {
    message = newMessage;
    _text->SetText(message);
    // The counter comes back with the new message, whatever it showed last.
    shownSeconds = 0;
    SetTimer(seconds);
    Show();
}

void ConnectionIssueView::SetTimer(float seconds) {
    const int whole = int(seconds);
    if (whole == shownSeconds) return;
    shownSeconds = whole;
    _text->SetText(message + " " + TextUtils::PadTwoDigits(whole));
}

}  // namespace game

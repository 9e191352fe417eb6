/*
 * Fills in a notice, shows it and starts a routine that hides it after the set time. A notice
 * without a title gets the localized one in capitals.
 */
#include "hud/alert_view.h"

#include "core/texts/localized_texts.h"
#include "engine/text/letter_case.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(AlertView);

static std::string AttentionTitle() {
    return ToUpper(LocalizedTexts::Common::Attention());
}

void AlertView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_messageText));
    visit(FIELD(_time));
}

void AlertView::OnCreate() {
    _titleText->SetText(AttentionTitle());
}

void AlertView::ShowAttention(const std::string& message) {
    ShowAttention(AttentionTitle(), message);
}

void AlertView::ShowAttention(const std::string& title, const std::string& message) {
    Show();
    // Ends the last notice's countdown. Otherwise a notice shown 1 second after another would
    // vanish after 2 seconds instead of 3.
    StopAllRoutines();
    _titleText->SetText(title);
    _messageText->SetText(message);
    StartRoutine(HideRoutine());
}

Routine AlertView::HideRoutine() {
    co_yield Wait::Seconds(_time);
    Hide();
}

}  // namespace game

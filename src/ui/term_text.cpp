/*
 * Puts the localized text of a term into the Text on the same object when the component is
 * enabled, in capitals if asked.
 */
#include "ui/term_text.h"

#include "core/component_extensions.h"
#include "core/tagged_logger.h"
#include "engine/assets/localization.h"
#include "engine/text/letter_case.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(TermText);

static const TaggedLogger Logger = TaggedLogger::Create<TermText>();

void TermText::OnEnabled() {
    const std::optional<std::string> text = Localization::Find(_term);
    // Leaves before the Text is looked up, so that keeps what it held.
    if (!text) return Logger.Error("There is no text " + _term, *this);
    GetRequiredComponent<Text>(*this)->SetText(_capitals ? ToUpper(*text) : *text);
}

void TermText::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_term));
    visit(FIELD(_capitals));
}

}  // namespace game

/*
 * Looks up a term when the component is enabled and puts its text into the Text on the same
 * object, which must have one.
 */
#include "ui/term_label.h"

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/assets/localization.h"
#include "engine/text/letter_case.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(TermLabel);

void TermLabel::OnEnabled() {
    const std::optional<std::string> text = Localization::Find(_term);
    if (!text) LoggerOf<TermLabel>().Warning(Describe() + " has no text for " + _term);
    // Without a text the term itself is shown: "Settings/Title" reads "SETTINGS/TITLE" with
    // _capitals.
    GetRequiredComponent<Text>(*this)->SetText(_capitals ? ToUpper(text.value_or(_term))
                                                         : text.value_or(_term));
}

void TermLabel::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_term));
    visit(FIELD(_capitals));
}

}  // namespace game

#include "ui/value_debugger_view.h"

#include "core/log/debug_values.h"

namespace game {

REGISTER_CLASS(ValueDebuggerView);

void ValueDebuggerView::OnFrame() {
    _text->SetText(DebugValues::ToText());
}

void ValueDebuggerView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
}

}  // namespace game

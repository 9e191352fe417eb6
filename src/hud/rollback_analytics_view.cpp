#include "hud/rollback_analytics_view.h"

#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(RollbackAnalyticsView);

static std::string GetReasonName(int reason) {
    constexpr const char* names[] = {"PacketLoss", "ClientTime", "ServerDeltaTime", "InvalidPosition"};
    return reason >= 1 && reason <= int(std::size(names)) ? names[reason - 1] : std::to_string(reason);
}

void RollbackAnalyticsView::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_text));
}

void RollbackAnalyticsView::OnFrame() {
    if (*RollbackAnalytics::Last == shownRecord) return;
    shownRecord = *RollbackAnalytics::Last;
    _text->SetText(shownRecord ? "[" + GetReasonName(shownRecord->Reason) +
                                     "]=" + std::to_string(shownRecord->Value) + ";\n"
                               : "");
}

}  // namespace game

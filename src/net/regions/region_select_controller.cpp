#include "net/regions/region_select_controller.h"

#include <algorithm>

#include "net/delay.h"

namespace game {

REGISTER_CLASS(RegionSelectController);

// Seconds between two looks at the measurements.
static constexpr float lookTime = 0.3f;

void RegionSelectController::Open(SelectHandler handler, bool saveSelection) {
    _selectHandler = std::move(handler);
    _saveSelection = saveSelection;
    PopupTabController::Open();
}

void RegionSelectController::Init() {
    PopupTabController::Init();
    rows.Build({this, &RegionSelectController::SelectServer});
}

void RegionSelectController::OnOpen() {
    GetObject().SetActive(true);
    StartRoutine(MeasurePingsRoutine());
}

void RegionSelectController::OnBackButton() {
    _selectHandler(nullptr);
    PopupTabController::OnBackButton();
}

void RegionSelectController::SelectServer(ServerRegistry::Server server) {
    if (_saveSelection) {
        StartRoutine(SaveAndReportRoutine(server));
    } else {
        ReportAndClose(server);
    }
}

Routine RegionSelectController::SaveAndReportRoutine(ServerRegistry::Server server) {
    co_yield ServerRegistry::SaveSelectedServer(server);
    ReportAndClose(server);
}

void RegionSelectController::ReportAndClose(const ServerRegistry::Server& server) {
    _selectHandler(server);
    Close();
}

Routine RegionSelectController::MeasurePingsRoutine() {
    RegionPings pings;
    for (const auto& entry : rows.Entries()) pings.emplace(entry.server, Ping(entry.server->Dns));
    for (;;) {
        co_yield Delay(lookTime);
        const bool isAnyUnderWay =
            std::any_of(pings.begin(), pings.end(), [](const auto& ping) { return !ping.second.IsDone(); });
        if (isAnyUnderWay) co_yield Wait::Seconds(lookTime);
        for (const auto& entry : rows.Entries()) {
            Ping& ping = pings.at(entry.server);
            if (ping.IsDone() && ping.Time() >= 0) {
                rows.ShowPing(entry, ping.Time());
            } else {
                ping = Ping(entry.server->Dns);
            }
        }
        co_yield nullptr;
    }
}

void RegionSelectController::VisitFields(FieldVisitor& visit) {
    PopupTabController::VisitFields(visit);
    rows.VisitFields(visit);
}

}  // namespace game

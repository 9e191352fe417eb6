#pragma once

#include "net/regions/region_rows.h"
#include "ui/tabs/popup_tab_controller.h"

namespace game {

// Lets the player choose a region by its ping.
//
//     RegionSelectController::Instance()->Open([this](ServerRegistry::Server server) { ... }, true);
class RegionSelectController : public PopupTabController<RegionSelectController> {
public:
    using SelectHandler = Action<ServerRegistry::Server>;
    using PopupTabController::Open;

    // Opens the screen. The handler gets the choice, or none when the screen is closed without one. If asked
    // for, the choice is stored as the player's region before. On an open screen both are replaced.
    void Open(SelectHandler handler, bool saveSelection);

    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override { StopAllRoutines(); }
    void OnBackButton() override;

private:
    void SelectServer(ServerRegistry::Server server);
    Routine SaveAndReportRoutine(ServerRegistry::Server server);
    void ReportAndClose(const ServerRegistry::Server& server);
    // Measures pings until the screen is closed. What was measured once stays.
    Routine MeasurePingsRoutine();

    RegionRows rows;
    SelectHandler _selectHandler;
    bool _saveSelection = false;
};

}  // namespace game

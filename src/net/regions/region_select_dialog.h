#pragma once

#include "net/regions/region_rows.h"
#include "ui/close_button.h"

namespace game {

// Asks for a region on top of everything else on its canvas:
//
//     co_await dialog->ShowAndWait();
//     if (dialog->Server()) ...
class RegionSelectDialog : public View {
public:
    // Whether a choice is also stored as the player's region.
    bool SaveSelection = false;

    // Shows the dialog and ends with the choice.
    Routine ShowAndWait();
    // The choice; none when the dialog was closed without one.
    const ServerRegistry::Server& Server() const { return server; }

    void OnCreate() override;
    void Hide() override;
    // Throws NotImplementedException: without somebody who waits there is nothing to choose for.
    void Show() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Choose(ServerRegistry::Server choice);
    void OnCloseClicked() { Choose(nullptr); }
    Routine HideNextFrameRoutine();
    // Measures pings every 3 seconds anew, as long as the dialog is seen.
    Routine MeasurePingsRoutine();

    RegionRows rows;
    Ref<CloseButton> _closeButton;
    Ref<Object> _canvasTransform;
    ServerRegistry::Server server;
    bool _isDone = false;
};

}  // namespace game

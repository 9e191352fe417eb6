/*
 * Runs one region choice as a routine for a waiting caller. ShowAndWait shows the view, starts the
 * ping measurement and waits frame by frame until Choose sets _isDone; a row passes its server
 * there, the close button passes null. If asked for, the choice is stored before the routine ends,
 * and the view is hidden a frame later.
 */
#include "net/regions/region_select_dialog.h"

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "ui/canvas_utils.h"

namespace game {

REGISTER_CLASS(RegionSelectDialog);

// Seconds.
static constexpr float cycleTime = 3;
static constexpr float resultPollTime = 0.3f;

void RegionSelectDialog::OnCreate() {
    rows.Build({this, &RegionSelectDialog::Choose});
    const Ref<Canvas> canvas = CanvasUtils::GetCanvas(GetObject());
    if (!canvas) throw RequiredComponentException(&GetObject(), typeid(Canvas));
    _canvasTransform = Ref<Object>(&canvas->GetObject());
    _closeButton->CloseHandler = Action<>(this, &RegionSelectDialog::OnCloseClicked);
}

Routine RegionSelectDialog::ShowAndWait() {
    View::Show();
    rows.ShowNoPings();
    StartRoutine(MeasurePingsRoutine());
    _isDone = false;
    server = nullptr;
    // As the canvas's last child the dialog is drawn over its siblings, wherever it was placed
    // before.
    GetObject().SetParent(_canvasTransform);
    GetObject().SetAsLastSibling();
    // The dialog's screen may go away meanwhile.
    while (!_isDone && !IsMissing()) co_yield nullptr;
    if (IsMissing()) co_return;
    if (SaveSelection && server) co_yield ServerRegistry::SaveSelectedServer(server);
    // Hiding has a routine of its own, so this one ends first and its caller goes on without
    // waiting another frame.
    StartRoutine(HideNextFrameRoutine());
}

void RegionSelectDialog::Choose(ServerRegistry::Server choice) {
    _isDone = true;
    server = std::move(choice);
}

Routine RegionSelectDialog::HideNextFrameRoutine() {
    co_yield nullptr;
    Hide();
}

Routine RegionSelectDialog::MeasurePingsRoutine() {
    while (IsVisible()) {
        RegionPings pings;
        for (const auto& entry : rows.Entries()) pings.emplace(entry.server, Ping(entry.server->Dns));
        const float start = Time::UnscaledNow();
        while (Time::UnscaledNow() - start < cycleTime && IsVisible()) {
            for (const auto& entry : rows.Entries()) {
                // A finished ping with a negative time has failed and is replaced at once, without
                // waiting for the next cycle; a pending one is looked at again 0.3 seconds later.
                Ping& ping = pings.at(entry.server);
                if (!ping.IsDone()) continue;
                if (ping.Time() >= 0) {
                    rows.ShowPing(entry, ping.Time());
                } else {
                    ping = Ping(entry.server->Dns);
                }
            }
            co_yield Wait::Seconds(resultPollTime);
        }
    }
}

void RegionSelectDialog::Hide() {
    StopAllRoutines();
    View::Hide();
}

void RegionSelectDialog::Show() {
    throw NotImplementedException("Use ShowAndWait");
}

void RegionSelectDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    rows.VisitFields(visit);
    visit(FIELD(_closeButton));
}

}  // namespace game

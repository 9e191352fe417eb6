#pragma once

#include "engine/base/event.h"
#include "ui/view.h"

namespace game {

class Button;
class CanvasGroup;

// What follows a match, in two tabs: the FinalHud without ranks, for a place in another screen.
class FinalView : public View {
public:
    // Called by the close button; nothing happens until somebody sets it.
    Action<> CloseHandler;

    const Ref<game::CanvasGroup>& CanvasGroup() const { return canvasGroup; }
    const Ref<Object>& StatisticsTabView() const { return _statisticsTabView; }
    // A view of the first tab, hidden or not; missing when it has none of that class.
    template <class T>
    Ref<T> GetView() const {
        return _resultTabView->FindInChildren<T>(true);
    }

    // RequiredComponentException without a CanvasGroup.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void SelectResult(bool isResult);

    Ref<Button> _resultButton;
    Ref<Button> _statisticsButton;
    Ref<Button> _closeButton;
    Ref<Object> _resultTabView;
    Ref<Object> _statisticsTabView;
    Ref<game::CanvasGroup> canvasGroup;
};

// Marks the tab with the scoreboard.
class FinalStatisticsView : public View {};

}  // namespace game

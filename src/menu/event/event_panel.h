#pragma once

#include "engine/base/task.h"
#include "menu/event/event_give_item_view.h"
#include "menu/event/event_score_views.h"
#include "play/event_2years_game_mode_dialog.h"

namespace game {

// The two-years event on the play screen: a banner while it lasts, and the dialog behind it with the player's
// score, the rewards and the modes that count.
class EventPanel : public View {
public:
    // Called when the player wants to play a mode.
    Action<const std::string&> PlayHandler;

    // Hides the banner when there is no event.
    void Refresh();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OpenDialog();
    void ShowProgress();
    Task<> Take(EventGiveItem item);

    Ref<Button> _openButton;
    Ref<Event2YearsView> _daysLeft;
    Ref<Event2YearsGameModeDialog> _dialog;
    Ref<EventStateView> _state;
    Ref<EventScoreProgressView> _progress;
    // The template of a reward, copied for each step.
    Ref<EventGiveItemView> _freeItem;
    Ref<EventGiveItemView> _goldItem;

    std::optional<ViewPool<EventGiveItemView>> freeItems;
    std::optional<ViewPool<EventGiveItemView>> goldItems;
};

}  // namespace game

#pragma once

#include "engine/widgets/back_handler.h"
#include "ui/hud.h"

namespace game {

class Button;
class LevelDefinition;
class RawImage;
class SimpleTabButton;

// What follows a match: what the player has earned, the vote for the next level and the chat in one tab, the
// final scoreboard in another one. The last states of the match fill it one after the other.
class FinalHud : public Hud<FinalHud>, public BackHandler {
public:
    // Called by the close button and the back key; nothing happens until somebody sets it.
    Action<> CloseHandler;

    void Init() override;
    void OnBack() override { CloseHandler(); }
    // Shows the picture of a level behind everything.
    void SetLevel(const LevelDefinition& level);

    // A view of the first tab, hidden or not; missing when it has none of that class.
    template <class T>
    Ref<T> GetView() const {
        return _resultTabView->FindInChildren<T>(true);
    }
    // The same for the whole HUD.
    template <class T>
    Ref<T> GetView2() const {
        return GetObject().FindInChildren<T>(true);
    }
    const Ref<Object>& StatisticsTabView() const { return _statisticsTabView; }

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;

private:
    void Select(const Ref<Object>& tab);
    void ShowResultTab() { Select(_resultTabView); }
    void ShowStatisticsTab() { Select(_statisticsTabView); }
    void ShowRanksTab() { Select(_ranksTabView); }
    void OnCloseClicked() { CloseHandler(); }

    Ref<RawImage> _levelImage;
    Ref<Button> _resultButton;
    Ref<Button> _statisticsButton;
    // A hidden button: there are no ranks yet.
    Ref<Button> _rankButton;
    Ref<Button> _closeButton;
    Ref<SimpleTabButton> _resultTabButton;
    Ref<SimpleTabButton> _statisticsTabButton;
    Ref<SimpleTabButton> _rankTabButton;
    Ref<Object> _resultTabView;
    Ref<Object> _statisticsTabView;
    Ref<Object> _ranksTabView;
};

}  // namespace game

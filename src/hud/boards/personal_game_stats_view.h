#pragma once

#include <memory>

#include "hud/refreshable_view.h"
#include "matchdata/player_score_comparer.h"
#include "ui/view.h"

namespace game {

class PersonalLeaderBoardView;
class TextView;

// The upper edge of a match in which everybody fights for themselves: the best players, and the time that is
// left.
class PersonalGameStatsView : public View, public IRefreshableView {
public:
    // What is shown, and how players are ranked, from the next Refresh on.
    bool ScoreVisible = false;
    bool HighlightLeaders = false;
    std::shared_ptr<PlayerScoreComparer> PlayerComparer = std::make_shared<PlayerScoreComparer>();

    void Show() override;
    bool IsVisible() const override { return View::IsVisible(); }
    std::vector<std::string> SensitivePlayerProperties() const override;
    void Refresh() override;
    void Refresh(const RoomPlayer&, const RoomTable&) override { Refresh(); }

    // Shows the seconds that are left.
    void SetTime(double seconds);
    void SetTimeVisible(bool visible);
    // The panel in which the time stands.
    void SetTimerVisible(bool visible);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _timerPanel;
    Ref<TextView> _timeText;
    Ref<PersonalLeaderBoardView> _personalLeaderBoardView;
};

}  // namespace game

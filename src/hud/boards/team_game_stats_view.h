#pragma once

#include "engine/maths/colour.h"
#include "hud/refreshable_view.h"
#include "ui/view.h"

namespace game {

class TeamPlayersView;
class TextView;

// The upper edge of a match between teams: scores, the time that is left, and who lives. It begins without a
// timer.
class TeamGameStatsView : public View, public IRefreshableView {
public:
    void Show() override;
    bool IsVisible() const override { return View::IsVisible(); }
    std::vector<std::string> SensitivePlayerProperties() const override;
    void Refresh() override;
    // Reads one player only, if their team stays the same.
    void Refresh(const RoomPlayer& player, const RoomTable& changes) override;

    void SetCtScore(int score);
    void SetTrScore(int score);
    // Shows the seconds that are left.
    void SetTime(double seconds);
    // Gives the time the colour of a warning, or its own.
    void SetCriticalTime(bool critical);
    // Show the time, or the bomb in its place: each hides what the other one shows.
    void SetTimerVisible(bool visible);
    void SetBombTimerVisible(bool visible);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void RefreshPlayer(const RoomPlayer& player);

    Colour _criticalTimeColor = Colour::White;
    Ref<TextView> _timeText;
    Ref<Object> _bombTimer;
    Ref<TextView> _ctScoreText;
    Ref<TextView> _trScoreText;
    Ref<TeamPlayersView> _ctTeamPlayersView;
    Ref<TeamPlayersView> _trTeamPlayersView;
    // The colour in which the time is drawn.
    Colour _normalTimeColor;
};

}  // namespace game

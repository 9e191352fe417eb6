#pragma once

#include <functional>
#include <memory>

#include "engine/graphics/sprite.h"
#include "engine/maths/colour.h"
#include "hud/refreshable_view.h"
#include "matchdata/player_score_comparer.h"
#include "ui/view.h"

namespace game {

class Image;
class StatisticsHeaderView;
class StatisticsPlayersView;
class StatisticsScoreView;
class WinnerTextView;

// The scoreboard: both teams, best players first. It follows the room from Init on, until GameFinished gives
// it the final result; that stays.
class StatisticsView : public View, public IRefreshableView {
public:
    // Takes the names of mode and level for the player to read.
    void Init(const std::string& gameMode, const std::string& level);
    // How players are ranked, and whether their money is shown. Set these before the next Refresh.
    std::shared_ptr<PlayerScoreComparer> PlayerComparer = std::make_shared<PlayerScoreComparer>();
    bool MoneyEnabled = false;
    // Says what living teammates are at; see StatisticsPlayersView.
    void SetStateProvider(const std::function<Ref<Sprite>(const RoomPlayer&)>& provider);
    // Whether the mode counts scores of teams.
    void SetScoreEnabled(bool enabled);

    // Shows the scoreboard, and reads the room if it was hidden.
    void Show() override;
    bool IsVisible() const override { return View::IsVisible(); }
    std::vector<std::string> SensitivePlayerProperties() const override;
    void Refresh() override;
    void Refresh(const RoomPlayer&, const RoomTable&) override { Refresh(); }
    void GameFinished(const std::vector<RoomPlayer>& finalPlayers);

    void SetCtScore(int score);
    void SetTrScore(int score);
    // Says what the match is waiting for; empty for nothing.
    void SetGameDescription(const std::string& text);
    // Show banners of the winners, which stay.
    void SetCtHighlightText(const std::string& text);
    void SetTrHighlighText(const std::string& text);
    // Makes the scoreboard a part of the last screens.
    void SetFinalState(const Colour& background, const Colour& header);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Fill(const std::vector<RoomPlayer>& ordered);

    Ref<StatisticsHeaderView> _header;
    Ref<StatisticsScoreView> _ctScore;
    Ref<WinnerTextView> _ctWinView;
    Ref<StatisticsPlayersView> _ctPlayerStatistics;
    Ref<StatisticsScoreView> _trScore;
    Ref<StatisticsPlayersView> _trPlayerStatistics;
    Ref<WinnerTextView> _trWinView;
    Ref<Image> _headerImage;
    Ref<Image> _backgroundImage;
    bool liveRefresh = false;
};

}  // namespace game

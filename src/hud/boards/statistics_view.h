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
    // How it is called to the player.
    void Init(const std::string& gameMode, const std::string& level);
    // These two before the next Refresh.
    std::shared_ptr<PlayerScoreComparer> PlayerComparer = std::make_shared<PlayerScoreComparer>();
    bool MoneyEnabled = false;
    // What living teammates are at; see StatisticsPlayersView.
    void SetStateProvider(const std::function<Ref<Sprite>(const RoomPlayer&)>& provider);
    // Whether the mode counts scores of teams.
    void SetScoreEnabled(bool enabled);

    // Reads the room if it was hidden.
    void Show() override;
    bool IsVisible() const override { return View::IsVisible(); }
    std::vector<std::string> SensitivePlayerProperties() const override;
    void Refresh() override;
    void Refresh(const RoomPlayer&, const RoomTable&) override { Refresh(); }
    void GameFinished(const std::vector<RoomPlayer>& finalPlayers);

    void SetCtScore(int score);
    void SetTrScore(int score);
    // What the match is waiting for; empty for nothing.
    void SetGameDescription(const std::string& text);
    // Banners of the winners; they stay.
    void SetCtHighlightText(const std::string& text);
    void SetTrHighlighText(const std::string& text);
    // As a part of the last screens.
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

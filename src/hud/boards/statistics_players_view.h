#pragma once

#include <functional>

#include "hud/boards/statistics_player_view.h"

namespace game {

// The players of one team on the scoreboard, in the order in which they are given.
class StatisticsPlayersView : public View {
public:
    // Shows these players. Those who find no row aren't shown. Only teammates show their money.
    void Refresh(const std::vector<RoomPlayer>& players, bool moneyEnabled);
    // Nothing marks a team's rows so far.
    void SetHighlight() {}
    // What a living teammate is at: what the mode wants to show before the name, or nothing.
    std::function<Ref<Sprite>(const RoomPlayer&)> StateProvider;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // How many rows there are; at least 5.
    int32_t _poolSize = 7;
    Colour _normalColor = Colour::White;
    // The colour of the local player's row.
    Colour _currentColor = Colour::White;
    Colour _normalTextColor = Colour::White;
    Colour _deathTextColor = Colour::White;
    Ref<StatisticsPlayerView> _playerViewPrefab;
    Ref<Sprite> _deathSprite;
    Colour _deathIconColor = Colour::White;
    std::unique_ptr<ViewPool<StatisticsPlayerView>> _rowPool;
};

}  // namespace game

#pragma once

#include "menu/profile/player_general_stats_view.h"
#include "menu/profile/weapons_stats_view.h"

namespace game::Profile {

// A player's statistics. Files name it "Profile.PlayerStatsView": a match has a view of that name, too.
class PlayerStatsView : public View {
public:
    void SetPlayer(const OrvexPlayer& player, const OrvexPlayerStats& stats) {
        _playerGeneralStatsView->SetPlayer(player, stats);
        _weaponsStatsView->SetPlayer(stats);
    }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<PlayerGeneralStatsView> _playerGeneralStatsView;
    Ref<WeaponsStatsView> _weaponsStatsView;
};

}  // namespace game::Profile

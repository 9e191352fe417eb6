/*
 * Registers the view that joins general and weapon statistics, and lists its two parts.
 */
#include "menu/profile/player_stats_view.h"

namespace game::Profile {

REGISTER_CLASS(PlayerStatsView);

void PlayerStatsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_playerGeneralStatsView));
    visit(FIELD(_weaponsStatsView));
}

}  // namespace game::Profile

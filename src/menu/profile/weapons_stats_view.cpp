#include "menu/profile/weapons_stats_view.h"

#include <algorithm>

#include "engine/text/number_text.h"
#include "player/weapons/weapon_asset_names.h"
#include "profile/player_statistics.h"
#include "weapons/knife_parameters.h"

namespace game {

REGISTER_CLASS(WeaponStatsView);
REGISTER_CLASS(WeaponsStatsView);

WeaponStat::WeaponStat(Ref<game::WeaponParameters> weaponParameters, int kills, float accuracy)
    : weapon(std::move(weaponParameters)), kills(kills), accuracy(accuracy) {
    if (!weapon) throw ArgumentNullException("weaponParameters");
}

void WeaponStatsView::Show(int index, const WeaponStat& stat) {
    _image->SetSprite(stat.WeaponParameters()->Sprites().Line());
    _name->SetText(ToText(index + 1) + ". " + stat.WeaponParameters()->DisplayName());
    _kills->SetText(ToText(stat.Kills()));
    _accuracy->SetText(ToText(stat.Accuracy(), "0.0") + " %");
    Show();
}

void WeaponStatsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_image));
    visit(FIELD(_name));
    visit(FIELD(_kills));
    visit(FIELD(_accuracy));
}

void WeaponsStatsView::SetPlayer(const OrvexPlayerStats& stats) {
    for (const Ref<WeaponStatsView>& row : _weaponStatsViews) row->Hide();
    const std::vector<WeaponStat> best = GetBestWeapons(stats);
    const int count = int(std::min(best.size(), _weaponStatsViews.size()));
    for (int i = 0; i < count; ++i) _weaponStatsViews[i]->Show(i, best[i]);
}

std::vector<WeaponStat> WeaponsStatsView::GetBestWeapons(const OrvexPlayerStats& stats) {
    std::vector<WeaponStat> best;
    for (const Ref<WeaponParameters>& weapon : WeaponAssetNames::GetBaseWeaponParameters()) {
        if (dynamic_cast<const KnifeParameters*>(weapon.Get())) continue;
        best.emplace_back(weapon, PlayerStatistics::GetGunKills(stats, weapon->Id()),
                          PlayerStatistics::GetGunAccuracy(stats, weapon->Id()));
    }
    std::ranges::stable_sort(best, std::greater(), &WeaponStat::Kills);
    return best;
}

void WeaponsStatsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_weaponStatsViews));
}

}  // namespace game

#pragma once

#include <vector>

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/view.h"
#include "weapons/weapon_parameters.h"

namespace game {

class OrvexPlayerStats;

// What a player has done with a gun.
class WeaponStat {
public:
    // Takes the counts. ArgumentNullException without a weapon.
    WeaponStat(Ref<game::WeaponParameters> weaponParameters, int kills, float accuracy);

    const Ref<game::WeaponParameters>& WeaponParameters() const { return weapon; }
    int Kills() const { return kills; }
    // The share of shots that hit, in percent.
    float Accuracy() const { return accuracy; }

private:
    Ref<game::WeaponParameters> weapon;
    int kills;
    float accuracy;
};

// A gun and its place among the player's best; the best one has the index 0.
class WeaponStatsView : public View {
public:
    using View::Show;
    void Show(int index, const WeaponStat& stat);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _image;
    Ref<Text> _name;
    Ref<Text> _kills;
    Ref<Text> _accuracy;
};

// The guns with which a player has killed most, as many as there are rows.
class WeaponsStatsView : public View {
public:
    void SetPlayer(const OrvexPlayerStats& stats);
    // All guns, the best ones first; equal ones in the order of their numbers.
    static std::vector<WeaponStat> GetBestWeapons(const OrvexPlayerStats& stats);
    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<Ref<WeaponStatsView>> _weaponStatsViews;
};

}  // namespace game

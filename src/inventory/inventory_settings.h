#pragma once

#include "engine/assets/asset.h"
#include "inventory/skin_value.h"
#include "inventory/stat_track_controller.h"

namespace game {

// How items are shown.
class InventorySettings : public Asset {
public:
    // The colour of a rarity. Clear for None, and for a number that is no value.
    Colour GetColor(SkinValue value) const;
    Colour GetColor(BadgeValue value) const;
    const Colour& CaseColor() const { return _caseColor; }
    const Colour& BoxColor() const { return _boxColor; }
    const Colour& StatTrackColor() const { return _statTrackColor; }
    const Ref<StatTrackController>& StatTrackPrefab() const { return _statTrackPrefab; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Colour _commonColor;
    Colour _uncommonColor;
    Colour _rareColor;
    Colour _epicColor;
    Colour _legendaryColor;
    Colour _arcaneColor;
    Colour _caseColor;
    Colour _boxColor;
    Ref<StatTrackController> _statTrackPrefab;
    Colour _statTrackColor;
};

}  // namespace game

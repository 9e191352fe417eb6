#pragma once

#include <array>
#include <map>
#include <optional>

#include "core/records/transform_tr.h"
#include "engine/objects/component.h"
#include "player/weapons/sticker_slot_set.h"
#include "player/weapons/weapon_part_id.h"

namespace game {

class ParticleSystem;

// Knows the parts of a weapon's model, so that animations can hide a magazine and layers reach all of them.
class WeaponMap : public Component {
public:
    // The stickers by slot, from 0; WeaponStickerManager makes and destroys them.
    std::map<int, StickerSlotSet> Stickers;

    // Called once, by whoever owns the model: takes the direct children by their names.
    void FindParts();

    // A part that can be shown and hidden; missing for other numbers, and when the model has none.
    Ref<Object> GetWeaponPart(WeaponPartId part) const;
    // Where shots leave the gun; missing for what doesn't shoot.
    const Ref<Object>& MuzzlePoint() const { return Part(WeaponPartId::MuzzlePoint); }
    // Throws out the case of a round each time that it plays; missing for what keeps its cases.
    const Ref<ParticleSystem>& Shells() const { return shells; }
    // Where the counter of kills goes, in the weapon's own axes.
    const std::optional<TransformTR>& StatTrackPoint() const { return statTrackPoint; }
    // Sets the render layer of all parts, and not of what is below them.
    void SetLayer(int layer);

private:
    const Ref<Object>& Part(WeaponPartId part) const { return parts[size_t(part)]; }

    std::array<Ref<Object>, size_t(WeaponPartId::Blade1) + 1> parts;
    Ref<ParticleSystem> shells;
    std::optional<TransformTR> statTrackPoint;
};

}  // namespace game

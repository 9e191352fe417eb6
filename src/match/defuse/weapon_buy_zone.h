#pragma once

#include "core/world/base_zone.h"
#include "core/world/team.h"

namespace game {

// A buy zone: where a team may buy weapons at the beginning of a round.
class WeaponBuyZone : public BaseZone {
public:
    game::Team Team() const { return _team; }

    void VisitFields(FieldVisitor& visit) override;

private:
    game::Team _team{};
};

}  // namespace game

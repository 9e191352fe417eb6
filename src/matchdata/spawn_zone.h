#pragma once

#include "core/world/base_zone.h"
#include "core/world/team.h"

namespace game {

// A spawn zone: where a side enters the map.
class SpawnZone : public BaseZone {
public:
    game::Team Team() const { return _team; }
    void VisitFields(FieldVisitor& visit) override;

private:
    game::Team _team = game::Team::None;
};

}  // namespace game

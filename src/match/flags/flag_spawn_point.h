#pragma once

#include "core/world/team.h"
#include "engine/objects/component.h"

namespace game {

// A team's base in a level: where its flag stands, and where the enemy's is brought.
class FlagSpawnPoint : public Component {
public:
    game::Team Team() const { return _team; }
    // Shows what marks the place, whether the flag is there or not. Other modes don't see it.
    void ShowStand() { _stand->SetActive(true); }

    void VisitFields(FieldVisitor& visit) override;

private:
    game::Team _team = game::Team::None;
    Ref<Object> _stand;
};

}  // namespace game

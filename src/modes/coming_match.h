#pragma once

#include "engine/objects/component.h"
#include "modes/game_mode.h"

namespace game {

// Stands in for the match controller of a mode that can't be played yet: its matches can be looked for.
class ComingMatch : public Component, public IGameController {
public:
    uint8_t MaxPlayers() const override { return _maxPlayers; }
    void VisitFields(FieldVisitor& visit) override;

private:
    uint8_t _maxPlayers = 0;
};

}  // namespace game

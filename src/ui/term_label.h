#pragma once

#include <string>

#include "engine/objects/component.h"

namespace game {

// Gives the text on its object a fixed text of the game, in the player's language:
//
//     "Text": {"fontSize": "$title"}, "TermLabel": {"_term": "Settings/Title", "_capitals": true}
class TermLabel : public Component {
public:
    void OnEnabled() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    std::string _term;
    bool _capitals = false;
};

}  // namespace game

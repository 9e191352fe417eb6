#pragma once

#include "engine/objects/component.h"

namespace game {

// Shows a fixed text of the game in the Text beside it, in the player's language. For labels in template
// files:
//
//     "Text": {"fontSize": "$body"}, "TermText": {"_term": "Common/Retry", "_capitals": true}
class TermText : public Component {
public:
    void OnEnabled() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    std::string _term;
    bool _capitals = false;
};

}  // namespace game

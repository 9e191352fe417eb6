#pragma once

#include "engine/objects/component.h"

namespace game {

// Looks at a character from a fixed side, and goes with them.
class CharacterFollowCamera : public Component {
public:
    Ref<Object> targetObject;
    // The camera's height and distance in metres from the character's feet; a negative distance is on the
    // other side.
    float relativeHeight = 0;
    float relativeDistance = 0;
    // The side, in degrees.
    float angleY = 0;

    void AttachToCharacter(const Ref<Object>& character) { targetObject = character; }

    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game

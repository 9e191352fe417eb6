#pragma once

#include "engine/objects/component.h"

namespace game {

// Third-person camera (orbit camera): looks at something from behind, and around it as the player turns their
// view. On a camera's object.
class CameraCharacterFollower : public Component {
public:
    // Follows an object, from behind its back at first.
    void Follow(const Ref<Object>& value);
    void Stop() { target = nullptr; }

    void OnFrame() override;

private:
    Ref<Object> target;
};

}  // namespace game

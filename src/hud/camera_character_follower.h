#pragma once

#include "engine/objects/component.h"

namespace game {

// Looks at something from behind, and around it as the player turns their view. On a camera's object.
class CameraCharacterFollower : public Component {
public:
    // From behind its back at first.
    void Follow(const Ref<Object>& value);
    void Stop() { target = nullptr; }

    void OnFrame() override;

private:
    Ref<Object> target;
};

}  // namespace game

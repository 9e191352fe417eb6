#pragma once

#include "engine/objects/component.h"

namespace game {

// Puts the ears where its object is, each frame after everything has moved. It sits on the main camera.
class SoundListener : public Component {
public:
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    Vector3 lastPosition;
};

}  // namespace game

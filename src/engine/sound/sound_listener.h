#pragma once

#include "engine/objects/component.h"

namespace game {

// Keeps the ears where its object is. It sits on the main camera.
class SoundListener : public Component {
public:
    void OnLateFrame() override;
};

}  // namespace game

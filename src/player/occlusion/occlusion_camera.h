#pragma once

#include "engine/objects/component.h"

namespace game {

// Makes the camera on its object the one from which visibility is judged: that of the local player's view.
class OcclusionCamera : public Component {
public:
    void OnCreate() override;
};

}  // namespace game

#pragma once

#include "engine/objects/component.h"

namespace game {

// Turns the box of its object into something that nobody sees, but that hides what is behind it. It stops no
// movement and no bullet.
class Occluder : public Component {
public:
    void OnCreate() override;
};

}  // namespace game

#pragma once

namespace game {

// What a player wants of their animator: nothing. It follows what the other parts do.
struct MecanimInputs {};

}  // namespace game

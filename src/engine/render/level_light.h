#pragma once

#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace game {

class LevelMesh;
class LightField;

// The light of a level: on its meshes, and in the air between them. It takes a second or more to work out, so
// it is kept for the next time, in a file that can be deleted.
struct LevelLight {
    // Works it out, or reads it, and has it shown from now on.
    static void Show(const std::vector<Ref<LevelMesh>>& meshes, Vector3 toSun, LightField& field);
};

}  // namespace game

#pragma once

#include "engine/assets/mesh_surface.h"
#include "engine/maths/maths.h"
#include "engine/objects/component.h"

namespace game {

// The mesh that an object shows; missing when there is none, or nothing in it.
Ref<MeshSurface> HeldMesh(const Object& object);
Box BoundsOf(const MeshSurface& mesh);

}  // namespace game

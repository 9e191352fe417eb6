#pragma once

#include <vector>

#include "engine/render/mesh.h"

namespace game {

// Ambient occlusion of a mesh: how open each vertex is to the light around it, 0 to 1: less where other
// surfaces lie close before it. For meshes that are whole: every vertex has a normal, every triangle its
// vertices.
std::vector<float> FindAmbientOcclusion(const Mesh& mesh);

}  // namespace game

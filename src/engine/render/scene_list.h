#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/place_list.h"
#include "engine/render/draw_count.h"

namespace game {

class Camera;
class Light;
class Renderer;
class Sky;

// What the cameras of the current client have to look at: everything that is enabled on an active object.
struct SceneList {
    PlaceList<Renderer> renderers;
    // Raised whenever one of them comes, goes or gets another mesh.
    int changes = 0;
    std::vector<Camera*> cameras;
    std::vector<Light*> lights;
    // The last one counts.
    std::vector<Sky*> skies;
    DrawCount drawn;
    // Whether the screen knows that there is something to draw.
    bool drawsFrames = false;
    // Particle systems made so far: each flies its own way.
    uint32_t particleSystems = 0;

    static SceneList& Get() {
        static constinit ClientLocal<SceneList> list;
        return *list;
    }
};

}  // namespace game

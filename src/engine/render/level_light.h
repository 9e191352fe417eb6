#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "engine/render/light_rays.h"

namespace game {

class LevelMesh;
class LightProbes;

// Baked light of a level: lightmaps on its meshes, and light probes in the air between them. It takes seconds
// to work out, so levels come with it, in a picture that one of their meshes names; content/build.py writes
// that.
class LevelLight {
public:
    // The light of the level that the mesh is a part of; some of its other meshes may be out of sight.
    explicit LevelLight(const Ref<LevelMesh>& mesh);
    // The light of meshes that belong to no level.
    LevelLight(std::vector<Ref<LevelMesh>> meshes, Vector3 toSun);

    // Has a thread read the light of a mesh's level, for whoever shows it soon. Nothing for a mesh that no
    // level has.
    static void ReadAhead(const LevelMesh& mesh);

    // Shows the light from now on. What the level doesn't come with is worked out now.
    void Show(LightProbes& probes);
    // Whether the level comes with its light, and hasn't changed since.
    bool IsStored() const { return !Stored().empty(); }
    // Works the light out and writes it, so that the level comes with it.
    void Store();

private:
    // All lanterns, bulbs and lit panes.
    std::vector<LightRays::Lamp> Lamps() const;
    // Works out all light as bytes: a header, what is seen of each mesh, the light on each, that in the air.
    std::string WorkOut(LightProbes& probes) const;
    // The bytes that the level comes with. Empty when there are none, or they are those of another state of
    // the level.
    std::string Stored() const;
    // A checksum of the meshes' forms and of the sun, the same on all platforms.
    std::string Header() const;
    std::string File() const;
    void SetSpace(LightProbes& probes) const;

    std::vector<Ref<LevelMesh>> meshes;
    Vector3 toSun;
};

}  // namespace game

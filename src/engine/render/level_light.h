#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "engine/render/solid_tree.h"

namespace game {

class LevelMesh;
class LightField;

// The light of a level: on its meshes, and in the air between them. It takes seconds to work out, so levels come
// with it, in a picture that one of their meshes names; content/build.py writes that.
class LevelLight {
public:
    // Of the level that the mesh is a part of; some of its other meshes may be out of sight.
    explicit LevelLight(const Ref<LevelMesh>& mesh);
    // Of meshes that no level has.
    LevelLight(std::vector<Ref<LevelMesh>> meshes, Vector3 toSun);

    // A thread reads it, for whoever shows it soon. Nothing for a mesh that no level has.
    static void ReadAhead(const LevelMesh& mesh);

    // Has it shown from now on. What the level doesn't come with is worked out now.
    void Show(LightField& field);
    // Whether the level comes with its light, and hasn't changed since.
    bool IsStored() const { return !Stored().empty(); }
    // Works it out and writes it, so that the level comes with it.
    void Store();

private:
    // All of it as bytes: of what it is, what is seen of each mesh, the light on each, that in the air.
    std::string WorkOut(LightField& field) const;
    // Empty when there is none, or it is that of another state of the level.
    std::string Stored() const;
    // The same on all platforms: a sum over all that it depends on.
    std::string Header() const;
    std::string File() const;
    void SetSpace(LightField& field) const;

    std::vector<Ref<LevelMesh>> meshes;
    Vector3 toSun;
};

}  // namespace game

#pragma once

#include "engine/render/gl.h"
#include "engine/render/light_rays.h"

namespace game {

// How much sun and sky there is anywhere in the air of a level, for what moves through it.
class LightField {
public:
    LightField() = default;
    ~LightField();
    LightField(const LightField&) = delete;

    // Of the space between two corners.
    void Bake(const SolidTree& solids, const LightRays& rays, Vector3 low, Vector3 high);
    // The same everywhere: all open.
    void Clear();

    GLuint Texture() const { return texture; }
    Vector3 Corner() const { return corner; }
    Vector3 Size() const { return size; }

private:
    void Write(int x, int y, int z, const std::vector<uint8_t>& cells);

    const DeviceLife device;
    GLuint texture = 0;
    Vector3 corner;
    Vector3 size{1, 1, 1};
};

}  // namespace game

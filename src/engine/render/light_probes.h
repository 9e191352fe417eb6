#pragma once

#include <string>
#include <string_view>

#include "engine/render/gl.h"
#include "engine/render/light_rays.h"

namespace game {

// A volume of light probes: how much sun, sky and bounced light there is anywhere in the air of a level, for
// what moves through it.
class LightProbes {
public:
    LightProbes() = default;
    ~LightProbes();
    LightProbes(const LightProbes&) = delete;

    // Sets two corners of the volume. Until its light is shown, the old one stays.
    void SetSpace(Vector3 low, Vector3 high);
    // Works out the light in the volume, as bytes that stay the same for the same solids.
    std::string WorkOut(const SolidTree& solids, const LightRays& rays) const;
    size_t ByteCount() const { return size_t(columns) * layers * rows * 4; }
    void Show(std::string_view bytes);
    // Makes the light the same everywhere: all open.
    void Clear();

    GLuint Texture() const { return texture; }
    Vector3 Corner() const { return corner; }
    Vector3 Size() const { return size; }

private:
    const DeviceLife device;
    GLuint texture = 0;
    Vector3 corner;
    Vector3 size{1, 1, 1};
    // The numbers of probes along x, y and z.
    int columns = 1;
    int layers = 1;
    int rows = 1;
};

}  // namespace game

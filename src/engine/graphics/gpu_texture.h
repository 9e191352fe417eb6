#pragma once

#include <cstdint>
#include <memory>

namespace game {

// What the device holds of a texture.
struct GpuTexture {
    explicit GpuTexture(std::shared_ptr<bool> device);
    ~GpuTexture();

    // False once the context that holds it is gone.
    std::shared_ptr<bool> device;
    uint32_t name = 0;
    // The framebuffer and depth buffer of a render target; 0 for other textures.
    uint32_t frame = 0;
    uint32_t depth = 0;
    int width = 0;
    int height = 0;
    // Versions of the texture and its settings as of the last upload.
    int version = 0;
    int settingsVersion = 0;
    int mipLimit = 0;
};

}  // namespace game

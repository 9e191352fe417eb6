#pragma once

#include "engine/graphics/texture.h"

namespace game {

// A render target: a texture to draw into. It is smoothed, and has alpha.
//
//     const Ref<RenderTarget> target = RenderTarget::Take(480, 270, true);
//     ... draw into it, draw with it, read it ...
//     target->GiveBack();
class RenderTarget : public Texture {
public:
    // Takes a target from the pool of the current client; its content is anything. With a depth buffer of 24
    // bits, or none.
    static Ref<RenderTarget> Take(int width, int height, bool withDepth);
    // Gives it back to the pool. References to it read as missing from then on.
    void GiveBack();

    bool HasDepth() const { return depth; }

    // Copies a rectangle of what has been drawn into a texture, and uploads that. Black without a device.
    void Read(int x, int y, int columns, int rows, Texture& into, int intoX = 0, int intoY = 0) const;

private:
    friend class Device;
    bool depth = false;
};

}  // namespace game

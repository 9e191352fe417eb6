#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/graphics/quads.h"

namespace game {

// Draws quads over what is on the screen, many in one draw call. Needs a device.
class QuadRenderer {
public:
    // Nothing is drawn outside this rectangle with round corners; all in pixels.
    struct Clip {
        Vector2 centre;
        Vector2 halfSize{1e5f, 1e5f};
        float radius = 0;
        bool operator==(const Clip&) const = default;
    };

    QuadRenderer();
    ~QuadRenderer();

    // What later calls draw from, until it is replaced.
    void SetQuads(std::span<const QuadCorner> corners);
    void Begin();
    // A draw takes up to so many textures; each quad says which one is its own.
    static constexpr size_t MostPictures = 8;
    void Draw(int first, int count, std::span<const Ref<Texture>> pictures, const Clip& clip);
    void End();
    // Whether the context has ended in which it was made: another renderer is needed.
    bool IsOver() const { return !*device; }

private:
    void GrowIndices(int quads);

    const std::shared_ptr<const bool> device;
    uint32_t program = 0;
    uint32_t arrays = 0;
    uint32_t vertices = 0;
    uint32_t indices = 0;
    int indexedQuads = 0;
    int screenSize = -1;
    int clipBox = -1;
    int clipRadius = -1;
};

}  // namespace game

#include "engine/graphics/render_target.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/graphics/device.h"

namespace game {

namespace {

// What was given back, the latest last. More than a few that nobody takes would only keep memory.
constinit ClientLocal<std::vector<Ref<RenderTarget>>> pool;
constexpr size_t mostInPool = 8;

}  // namespace

Ref<RenderTarget> RenderTarget::Take(int width, int height, bool withDepth) {
    if (width < 1) throw ArgumentOutOfRangeException("width", std::to_string(width));
    if (height < 1) throw ArgumentOutOfRangeException("height", std::to_string(height));
    const Ref<RenderTarget> target = MakeRef<RenderTarget>();
    target->width = width;
    target->height = height;
    target->depth = withDepth;

    // What is in the pool is the memory of earlier targets.
    std::vector<Ref<RenderTarget>>& free = *pool;
    const auto fits = [&](const Ref<RenderTarget>& old) {
        return old->width == width && old->height == height && old->depth == withDepth;
    };
    if (const auto found = std::find_if(free.begin(), free.end(), fits); found != free.end()) {
        target->gpu = std::move((*found)->gpu);
        target->version = (*found)->version;
        free.erase(found);
    }
    return target;
}

void RenderTarget::GiveBack() {
    if (IsMissing()) return;
    if (gpu) {
        const Ref<RenderTarget> kept = MakeRef<RenderTarget>();
        kept->width = width;
        kept->height = height;
        kept->depth = depth;
        kept->version = version;
        kept->gpu = std::move(gpu);
        std::vector<Ref<RenderTarget>>& free = *pool;
        free.push_back(kept);
        if (free.size() > mostInPool) free.erase(free.begin());
    }
    Destroy();
}

void RenderTarget::Read(int x, int y, int columns, int rows, Texture& into, int intoX, int intoY) const {
    into.RequireInside(intoX, intoY, columns, rows);
    if (x < 0 || y < 0 || columns > width - x || rows > height - y) {
        throw ArgumentOutOfRangeException("area", std::to_string(columns) + " x " + std::to_string(rows));
    }
    std::vector<uint8_t> read(size_t(columns) * rows * 4);
    if (Device::IsPresent()) {
        const Ref<RenderTarget> before = Device::Target();
        Device::DrawTo(Ref<RenderTarget>(const_cast<RenderTarget*>(this)));
        glReadPixels(x, y, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
        Device::DrawTo(before);
    }
    for (int row = 0; row < rows; ++row) {
        const uint8_t* from = &read[size_t(row) * columns * 4];
        uint8_t* to = &into.Changeable()[(size_t(intoY + row) * into.width + intoX) * 4];
        std::copy_n(from, size_t(columns) * 4, to);
        if (into.alpha) continue;
        for (int i = 0; i < columns; ++i) to[i * 4 + 3] = 255;
    }
    into.UploadRows(intoY, rows);
}

}  // namespace game

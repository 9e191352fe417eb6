#include "engine/graphics/screen.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/graphics/device.h"
#include "engine/objects/loop.h"

namespace game {

struct Screen::State {
    State() {
        Loop::Add(FramePhase::Draw, [this] { Draw(); });
    }
    void Draw();

    int width = 1920;
    int height = 1080;
    std::array<std::vector<std::function<void()>>, size_t(DrawOrder::Count)> drawers;
};

Screen::State& Screen::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

void Screen::State::Draw() {
    if (!Device::IsPresent()) return;
    Device::DrawTo(nullptr);
    glDisable(GL_SCISSOR_TEST);
    glColorMask(true, true, true, true);
    glDepthMask(true);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    for (const auto& order : drawers) {
        for (size_t i = 0; i < order.size(); ++i) {
            try {
                order[i]();
            } catch (...) {
                Log::Unhandled("Screen", std::current_exception());
            }
        }
    }
}

int Screen::Width() { return Get().width; }
int Screen::Height() { return Get().height; }

void Screen::SetSize(int width, int height) {
    if (width < 1 || height < 1) throw ArgumentOutOfRangeException("size", std::to_string(width) + " x " + std::to_string(height));
    Get().width = width;
    Get().height = height;
}

void Screen::AddDrawer(DrawOrder order, std::function<void()> draw) { Get().drawers[size_t(order)].push_back(std::move(draw)); }

Ref<Texture> Screen::Capture() {
    const Ref<Texture> picture = Texture::Make(Width(), Height(), false);
    const std::span<uint8_t> bytes = picture->Bytes();
    if (Device::IsPresent()) {
        Device::DrawTo(nullptr);
        glReadPixels(0, 0, Width(), Height(), GL_RGBA, GL_UNSIGNED_BYTE, bytes.data());
    } else {
        std::fill(bytes.begin(), bytes.end(), uint8_t(0));
    }
    for (size_t i = 3; i < bytes.size(); i += 4) bytes[i] = 255;
    picture->Upload();
    return picture;
}

}  // namespace game

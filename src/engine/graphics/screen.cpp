#include "engine/graphics/screen.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/graphics/device.h"
#include "engine/objects/loop.h"

namespace game {

struct Screen::State {
    State() {
        Loop::Add(FramePhase::Draw, [this] { DrawWhenDue(); });
    }
    void DrawWhenDue();
    void Draw();
    void Run(DrawOrder order);

    int width = 1920;
    int height = 1080;
    Rect safeArea{0, 0, 1, 1};
    bool maySleep = true;
    float pictureInterval = 0;
    float drawnAt = 0;
    bool isDrawn = false;
    // Whether Begin was called in this frame.
    bool hasBegun = false;
    std::array<std::vector<std::function<void()>>, size_t(DrawOrder::Count)> drawers;
};

Screen::State& Screen::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

void Screen::State::DrawWhenDue() {
    isDrawn = pictureInterval <= 0 || Time::UnscaledNow() - drawnAt >= pictureInterval;
    if (isDrawn) Draw();
}

void Screen::State::Draw() {
    if (!Device::IsPresent()) return;
    isDrawn = true;
    hasBegun = false;
    drawnAt = Time::UnscaledNow();
    Run(DrawOrder::Cameras);
    Begin();
    Run(DrawOrder::Canvases);
    Device::ForgetDepth();
    Device::EndFrame();
}

void Screen::State::Run(DrawOrder order) {
    const std::vector<std::function<void()>>& all = drawers[size_t(order)];
    for (size_t i = 0; i < all.size(); ++i) {
        try {
            all[i]();
        } catch (...) {
            Log::Unhandled("Screen", std::current_exception());
        }
    }
}

void Screen::Begin() {
    Device::DrawTo(nullptr);
    if (std::exchange(Get().hasBegun, true)) return;
    glDisable(GL_SCISSOR_TEST);
    glColorMask(true, true, true, true);
    glDepthMask(true);
    glClearColor(0, 0, 0, 1);
    Device::Clear(true);
}

bool Screen::IsSmooth() {
    return Device::HasSamples();
}

int Screen::Width() {
    return Get().width;
}
int Screen::Height() {
    return Get().height;
}

Rect Screen::SafeArea() {
    return Get().safeArea;
}
void Screen::SetSafeArea(const Rect& area) {
    Get().safeArea = area;
}
bool Screen::MaySleep() {
    return Get().maySleep;
}
void Screen::SetMaySleep(bool value) {
    Get().maySleep = value;
}

void Screen::SetPictureInterval(float seconds) {
    Get().pictureInterval = seconds;
}

void Screen::SetSize(int width, int height) {
    if (width < 1 || height < 1)
        throw ArgumentOutOfRangeException("size", std::to_string(width) + " x " + std::to_string(height));
    Get().width = width;
    Get().height = height;
}

bool Screen::IsDrawn() {
    return Get().isDrawn;
}

void Screen::AddDrawer(DrawOrder order, std::function<void()> draw) {
    Get().drawers[size_t(order)].push_back(std::move(draw));
}

Ref<Texture> Screen::Capture() {
    const Ref<Texture> picture = Texture::Make(Width(), Height(), false);
    const std::span<uint8_t> bytes = picture->Bytes();
    if (Device::IsPresent()) {
        if (!Get().isDrawn) Get().Draw();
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

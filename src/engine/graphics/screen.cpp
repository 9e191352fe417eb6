#include "engine/graphics/screen.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <memory>
#include <utility>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/graphics/device.h"
#include "engine/graphics/program.h"
#include "engine/objects/loop.h"

namespace game {

namespace {

// Draws a picture over all of the display. The device can't copy to a display with several samples.
class Stretcher {
public:
    Stretcher()
        : program(MakeProgram(R"(#version 300 es
out vec2 place;
void main() {
    place = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
}
)",
                              R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec2 place;
out vec4 result;
void main() { result = texture(picture, place); }
)")) {
        glGenVertexArrays(1, &emptyArray);
    }
    ~Stretcher() {
        if (IsOver()) return;
        glDeleteProgram(program);
        glDeleteVertexArrays(1, &emptyArray);
    }
    bool IsOver() const { return !*device; }
    void Draw(const Ref<RenderTarget>& picture) {
        for (const GLenum setting : {GL_DEPTH_TEST, GL_CULL_FACE, GL_SCISSOR_TEST, GL_BLEND})
            glDisable(setting);
        glColorMask(true, true, true, true);
        glUseProgram(program);
        Device::Bind(picture, 0);
        glBindVertexArray(emptyArray);
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glBindVertexArray(0);
    }

private:
    const std::shared_ptr<const bool> device = Device::Life();
    uint32_t program;
    uint32_t emptyArray = 0;
};

}  // namespace

struct Screen::State {
    State() {
        Loop::Add(FramePhase::Draw, [this] { DrawWhenDue(); });
    }
    void DrawWhenDue();
    void Draw();
    void Run(DrawOrder order);

    int width = 1920;
    int height = 1080;
    int nativeWidth = 1920;
    int nativeHeight = 1080;
    Rect safeArea{0, 0, 1, 1};
    bool maySleep = true;
    float pictureInterval = 0;
    float drawnAt = 0;
    bool isDrawn = false;
    // In this frame, by Begin.
    bool hasBegun = false;
    // Drawn in place of the display while the sizes differ.
    Ref<RenderTarget> picture;
    std::unique_ptr<Stretcher> stretcher;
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
    return !Picture() && Device::HasSamples();
}

int Screen::Width() {
    return Get().width;
}
int Screen::Height() {
    return Get().height;
}

int Screen::NativeWidth() {
    return Get().nativeWidth;
}
int Screen::NativeHeight() {
    return Get().nativeHeight;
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

void Screen::SetNativeSize(int width, int height) {
    State& state = Get();
    // A smaller picture stays as much smaller, in the display's new proportions.
    SetSize(std::max(state.width * width / state.nativeWidth, 1),
            std::max(state.height * height / state.nativeHeight, 1));
    state.nativeWidth = width;
    state.nativeHeight = height;
}

Ref<RenderTarget> Screen::Picture() {
    State& state = Get();
    const bool isNative = state.width == state.nativeWidth && state.height == state.nativeHeight;
    if (state.picture &&
        (isNative || state.picture->Width() != state.width || state.picture->Height() != state.height)) {
        state.picture->GiveBack();
    }
    if (!isNative && !state.picture) state.picture = RenderTarget::Take(state.width, state.height, true);
    return state.picture;
}

bool Screen::Stretch() {
    State& state = Get();
    if (!state.isDrawn || !state.picture) return state.isDrawn;
    if (!state.stretcher || state.stretcher->IsOver()) state.stretcher = std::make_unique<Stretcher>();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, state.nativeWidth, state.nativeHeight);
    state.stretcher->Draw(state.picture);
    return true;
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

#include <GLES3/gl3.h>
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/graphics/device.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/platform/test_window.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/mesh_renderer.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"

namespace game {
namespace {

// Phones take the context away while the program is in the background.
TEST(PhoneTest, PictureIsTheSameAfterALostContext) {
    Client client;
    Client::Scope scope{client};
    Window window({.width = 320, .height = 180, .offscreen = true});
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    const Ref<Image> image = Object::MakeWith<Image>("Image", Ref<Object>(&canvas->GetObject()));
    image->Placement().SetSizeDelta({400, 400});
    image->SetColour({1, 0, 0, 1});
    const Ref<Text> text = Object::MakeWith<Text>("Text", Ref<Object>(&canvas->GetObject()));
    text->SetFontSize(100);
    text->SetText("Hello");
    Object::MakeWith<Camera>("Camera");
    const Ref<Mesh> mesh = MakeRef<Mesh>();
    mesh->SetVertices({{-9, -9, 0}, {0, 9, 0}, {9, -9, 0}});
    mesh->SetTriangles({0, 1, 2});
    mesh->RecalculateBounds();
    const Ref<MeshRenderer> renderer = Object::MakeWith<MeshRenderer>("Triangle");
    renderer->GetObject().Add<MeshFilter>()->SetSharedMesh(mesh);
    renderer->SetSharedMaterial(Material::Make(Assets::Load<Shader>("Shaders/Standard")));
    renderer->GetObject().SetPosition({0, 0, 20});
    const auto picture = [] {
        for (int i = 0; i < 3; ++i) Loop::Step(0.01f);
        const Ref<Texture> shown = Screen::Capture();
        const auto bytes = shown->Bytes();
        return std::vector<uint8_t>(bytes.begin(), bytes.end());
    };
    const std::vector<uint8_t> before = picture();
    SDL_Window* const system = SDL_GL_GetCurrentWindow();
    ASSERT_EQ(SDL_GL_MakeCurrent(system, nullptr), 0);
    const SDL_GLContext fresh = SDL_GL_CreateContext(system);
    ASSERT_TRUE(fresh);
    ASSERT_EQ(SDL_GL_MakeCurrent(system, fresh), 0);
    SDL_Event event{};
    event.type = SDL_RENDER_DEVICE_RESET;
    SDL_PushEvent(&event);
    window.Poll();
    const std::vector<uint8_t> after = picture();
    int different = 0;
    for (size_t i = 0; i < before.size(); ++i) different += std::abs(before[i] - after[i]) > 2;
    EXPECT_EQ(different, 0) << "of " << before.size();
    EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
}

TEST(PhoneTest, StretchesOverADisplayWithSamples) {
    Client client;
    Client::Scope scope{client};
    Window window({.width = 320, .height = 180, .offscreen = true, .samples = 4});
    GLint samples = 0, red = 0, depth = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    glGetIntegerv(GL_RED_BITS, &red);
    glGetIntegerv(GL_DEPTH_BITS, &depth);
    std::printf("samples %d, red %d, depth %d, %s, %s\n", samples, red, depth,
                (const char*)glGetString(GL_VERSION), (const char*)glGetString(GL_RENDERER));
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    const Ref<Image> image = Object::MakeWith<Image>("Image", Ref<Object>(&canvas->GetObject()));
    image->Placement().FillParent();
    image->SetColour({1, 0, 0, 1});
    Screen::SetSize(160, 90);
    Loop::Step(0.01f);
    while (glGetError()) {
    }
    Screen::Stretch();
    EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    uint8_t pixel[4] = {};
    glReadPixels(200, 100, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
    EXPECT_EQ(pixel[0], 255);
}

TEST(PhoneTest, KeepsProportionsWhenTheDisplayChanges) {
    Client client;
    Client::Scope scope{client};
    Screen::SetNativeSize(2000, 1000);
    Screen::SetSize(1200, 600);
    Screen::SetNativeSize(2000, 1800);
    EXPECT_EQ(Screen::Width(), 1200);
    EXPECT_EQ(Screen::Height(), 1080);
}

class Listener : public Component {
public:
    std::vector<std::string> heard;
    void OnPause(bool paused) override { heard.push_back(paused ? "pause" : "resume"); }
    void OnFocus(bool focused) override { heard.push_back(focused ? "focus" : "blur"); }
};
REGISTER_CLASS(Listener);

TEST(PhoneTest, TellsOfTheBackground) {
    Client client;
    Client::Scope scope{client};
    Window window({.width = 320, .height = 180, .offscreen = true});
    const Ref<Listener> listener = Object::MakeWith<Listener>("Listener");
    Loop::Step(0.01f);
    const auto push = [](std::initializer_list<SDL_EventType> types) {
        for (const SDL_EventType type : types) {
            SDL_Event event{};
            event.type = type;
            SDL_PushEvent(&event);
        }
    };
    push({SDL_APP_WILLENTERBACKGROUND, SDL_APP_DIDENTERBACKGROUND});
    window.Poll();
    Loop::Step(0.01f);
    push({SDL_APP_WILLENTERFOREGROUND, SDL_APP_DIDENTERFOREGROUND});
    window.Poll();
    Loop::Step(0.01f);
    EXPECT_EQ(listener->heard, (std::vector<std::string>{"pause", "resume"}));
}

}  // namespace
}  // namespace game

#include <GLES3/gl3.h>
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/graphics/device.h"
#include "engine/graphics/packed_picture.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/traffic.h"
#include "engine/objects/loop.h"
#include "engine/platform/test_window.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/quality.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "engine/widgets/input.h"
#include "engine/widgets/text.h"

namespace game {
namespace {

void Tell(Window& window, std::initializer_list<SDL_EventType> types) {
    for (const SDL_EventType type : types) {
        SDL_Event event{};
        event.type = type;
        SDL_PushEvent(&event);
    }
    window.Poll();
}

// A white wall in the sun; over its left half a red field of the interface, a text and a picture.
void ShowWallAndField() {
    Object::MakeWith<Camera>("Camera");
    Object::MakeWith<Light>("Sun")->kind = LightKind::Sun;
    const Ref<Mesh> mesh = MakeRef<Mesh>();
    mesh->SetVertices({{-90, -90, 0}, {0, 90, 0}, {90, -90, 0}});
    mesh->SetTriangles({0, 1, 2});
    mesh->RecalculateNormals();
    mesh->RecalculateBounds();
    const Ref<MeshRenderer> wall = Object::MakeWith<MeshRenderer>("Wall");
    wall->GetObject().Add<MeshFilter>()->SetSharedMesh(mesh);
    wall->SetSharedMaterial(Material::Make(Assets::Load<Shader>("Shaders/Standard")));
    wall->GetObject().SetPosition({0, 0, 20});
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    const Ref<Image> field = Object::MakeWith<Image>("Field", Ref<Object>(&canvas->GetObject()));
    field->Placement().SetAnchors({0, 0}, {0.5f, 1});
    field->SetColour({1, 0, 0, 1});
    const Ref<Text> text = Object::MakeWith<Text>("Text", Ref<Object>(&canvas->GetObject()));
    text->SetFontSize(100);
    text->SetText("Hello");
    const Ref<RawImage> picture = Object::MakeWith<RawImage>("Picture", Ref<Object>(&canvas->GetObject()));
    picture->SetTexture(Assets::Load<Texture>("Levels/Sandstone/Radar"));
}

TEST(PhoneTest, ThePictureIsTheSameAfterALostContext) {
    Client client;
    const Client::Scope scope(client);
    TestWindow window(320, 180);
    ShowWallAndField();
    const auto picture = [] {
        for (int i = 0; i < 3; ++i) Loop::Step(0.01f);
        const Ref<Texture> shown = Screen::Capture();
        return std::vector<uint8_t>(shown->Bytes().begin(), shown->Bytes().end());
    };
    const std::vector<uint8_t> before = picture();
    {
        const LeakPause pause;
        SDL_Window* const system = SDL_GL_GetCurrentWindow();
        SDL_GL_MakeCurrent(system, nullptr);
        ASSERT_EQ(SDL_GL_MakeCurrent(system, SDL_GL_CreateContext(system)), 0);
    }
    Tell(window, {SDL_RENDER_DEVICE_RESET});
    EXPECT_TRUE(picture() == before);
    EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
}

// Each way in which a frame gets to the display.
TEST(PhoneTest, SceneAndInterfaceReachEveryDisplay) {
    for (const int samples : {0, 4}) {
        for (const bool isSmaller : {false, true}) {
            for (const bool isFine : {false, true}) {
                SCOPED_TRACE(testing::Message() << samples << " " << isSmaller << " " << isFine);
                Client client;
                const Client::Scope scope(client);
                TestWindow window(320, 180, samples);
                CapturedLog log;
                Quality::SetFineSurfaces(isFine);
                ShowWallAndField();
                if (isSmaller) Quality::SetSceneScale(0.5f);
                for (int i = 0; i < 2; ++i) Loop::Step(0.01f);
                glBindFramebuffer(GL_FRAMEBUFFER, 0);
                uint8_t field[4] = {}, wall[4] = {};
                glReadPixels(40, 20, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, field);
                glReadPixels(280, 20, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, wall);
                EXPECT_TRUE(field[0] == 255 && field[1] == 0);
                EXPECT_TRUE(wall[0] > 100 && wall[1] > 100);
                EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
                EXPECT_EQ(log.Text(), "");
            }
        }
    }
}

// A cheap phone's memory gives about 30 MB for whole pictures in a frame, before it gets hot.
TEST(PhoneTest, AFrameOfAMatchMovesFewPictures) {
    Client client;
    const Client::Scope scope(client);
    TestWindow window(2340, 1080);
    // As the settings have it there.
    Quality::SetSceneScale(0.8f);
    ShowWallAndField();
    // What the player holds, and a flash over all.
    const Ref<Camera> held = Object::MakeWith<Camera>("Held");
    held->SetOrder(1);
    held->SetBackground(CameraBackground::Picture);
    const Ref<RenderTarget> before = RenderTarget::Take(585, 270, true);
    held->SetTarget(before);
    held->Render();
    held->SetTarget(nullptr);
    const Ref<RawImage> flash = Object::MakeWith<RawImage>("Flash", Object::FindByName("Canvas"));
    flash->Placement().FillParent();
    flash->SetTexture(before);
    flash->SetColour({1, 1, 1, 0.5f});
    for (int i = 0; i < 2; ++i) Loop::Step(0.01f);
    const Traffic traffic = Traffic::LastFrame();
    // The scene is written once and fetched once, the screen is written once.
    EXPECT_GT(traffic.fetched, 1872 * 864 * 4);
    EXPECT_GT(traffic.written, (1872 * 864 + 2340 * 1080) * 4);
    EXPECT_LT(traffic.fetched + traffic.written, 30'000'000);
}

// Content comes packed as the device draws it.
TEST(PhoneTest, PackedPicturesLookLikeTheirSource) {
    Client client;
    const Client::Scope scope(client);
    const TestWindow window(64, 64);
    // Hard borders, soft changes, and colours that have nothing in common; a width that isn't made of whole
    // blocks.
    const Ref<Texture> source = Texture::Make(62, 64);
    for (int y = 0; y < 64; ++y) {
        for (int x = 0; x < 62; ++x) {
            const float across = float(x) / 61, up = float(y) / 63;
            const bool isBox = x / 8 % 2 == y / 8 % 2;
            source->SetPixel(x, y, {isBox ? 0.9f : across, up, isBox ? 0.2f : 1 - across, 0.5f + up / 2});
        }
    }
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    const Ref<RawImage> image = Object::MakeWith<RawImage>("Picture", Ref<Object>(&canvas->GetObject()));
    image->Placement().FillParent();
    const auto seen = [&](const Ref<Texture>& texture) {
        image->SetTexture(texture);
        Loop::Step(0.01f);
        return Screen::Capture();
    };
    const std::string file = testing::TempDir() + "picture.packed";
    for (const std::string kind : {"clear", "opaque", "relief"}) {
        SCOPED_TRACE(kind);
        if (kind != "clear") {
            for (size_t i = 3; i < source->Bytes().size(); i += 4) source->Bytes()[i] = 255;
            source->Upload();
        }
        const Ref<Texture> wanted = seen(source);
        const std::string head = kind + " 62 64 \n";
        const std::span<const uint8_t> pixels = std::as_const(*source).Bytes();
        ASSERT_TRUE(
            Files::Write(file, head + PackedPicture::ReadHead(head)->Pack({pixels.begin(), pixels.end()})));
        const Ref<Texture> packed = Texture::Open(file);
        ASSERT_TRUE(packed);
        EXPECT_EQ(packed->Width(), 62);
        EXPECT_EQ(packed->HasAlpha(), kind == "clear");
        const Ref<Texture> shown = seen(packed);
        double error = 0;
        for (size_t i = 0; i < shown->Bytes().size(); ++i)
            error += std::abs(int(shown->Bytes()[i]) - int(wanted->Bytes()[i]));
        EXPECT_LT(error / double(shown->Bytes().size()), 4);
        EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
    }
    for (const char* const head : {"opaque 0 4", "opaque 4 9000", "sound 4 4", "opaque", ""})
        EXPECT_FALSE(PackedPicture::ReadHead(head)) << head;
}

TEST(PhoneTest, PicturesAreReadAheadAndForgotten) {
    Client client;
    const Client::Scope scope(client);
    const TestWindow window(16, 16);
    const std::string file = testing::TempDir() + "ahead.png";
    const Colour red{1, 0, 0, 1}, blue{0, 0, 1, 1};
    const auto write = [&](const Colour& colour) {
        const Ref<Texture> picture = Texture::Make(1, 1, false);
        picture->SetPixel(0, 0, colour);
        const std::vector<uint8_t> png = picture->EncodePng();
        ASSERT_TRUE(Files::Write(file, {reinterpret_cast<const char*>(png.data()), png.size()}));
    };
    write(red);
    const Ref<Texture> texture = Texture::Open(file);
    const Task<> reading = Device::ReadAhead(texture);
    client.WaitForWorkers();
    Loop::Step(0.01f);
    EXPECT_TRUE(reading.IsCompleted());

    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    const Ref<RawImage> image = Object::MakeWith<RawImage>("Picture", Ref<Object>(&canvas->GetObject()));
    image->Placement().FillParent();
    image->SetTexture(texture);
    const auto seen = [] {
        Loop::Step(0.01f);
        return Screen::Capture()->Pixel(8, 8);
    };
    // A picture's file isn't looked at again while the device has it.
    write(blue);
    EXPECT_EQ(seen(), red);
    EXPECT_EQ(seen(), red);
    Device::Forget(*texture);
    EXPECT_EQ(seen(), blue);
}

TEST(PhoneTest, ScreensStayClearOfTheNotch) {
    Client client;
    const Client::Scope scope(client);
    const LeakPause pause;
    Window window({.width = 800, .height = 400, .offscreen = true, .insets = {100, 0, 200, 100}});
    EXPECT_EQ(Screen::SafeArea(), (Rect{0.125f, 0.25f, 0.625f, 0.75f}));
    SDL_Event turn{};
    turn.type = SDL_DISPLAYEVENT;
    turn.display.event = SDL_DISPLAYEVENT_ORIENTATION;
    turn.display.data1 = SDL_ORIENTATION_LANDSCAPE_FLIPPED;
    SDL_PushEvent(&turn);
    window.Poll();
    EXPECT_EQ(Screen::SafeArea(), (Rect{0.25f, 0, 0.625f, 0.75f}));
}

TEST(PhoneTest, TheGameFeelsHowItIsHeld) {
    Client client;
    const Client::Scope scope(client);
    TestWindow window(320, 180);
    EXPECT_EQ(Input::Acceleration(), Vector2());
    SDL_Event event{};
    event.type = SDL_SENSORUPDATE;
    event.sensor.data[1] = SDL_STANDARD_GRAVITY;
    SDL_PushEvent(&event);
    window.Poll();
    EXPECT_EQ(Input::Acceleration(), Vector2(0, -1));
}

class PauseListener : public Component {
public:
    std::string heard;
    void OnPause(bool paused) override { heard += paused ? "pause " : "resume "; }
};
REGISTER_CLASS(PauseListener);

TEST(PhoneTest, TheGameHearsOfTheBackground) {
    Client client;
    const Client::Scope scope(client);
    TestWindow window(320, 180);
    const Ref<PauseListener> listener = Object::MakeWith<PauseListener>("PauseListener");
    Loop::Step(0.01f);
    Tell(window, {SDL_APP_WILLENTERBACKGROUND, SDL_APP_DIDENTERBACKGROUND});
    Loop::Step(0.01f);
    Tell(window, {SDL_APP_WILLENTERFOREGROUND, SDL_APP_DIDENTERFOREGROUND});
    Loop::Step(0.01f);
    EXPECT_EQ(listener->heard, "pause resume ");
}

}  // namespace
}  // namespace game

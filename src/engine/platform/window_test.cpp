#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/graphics/device.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/platform/frame_pace.h"
#include "engine/platform/test_window.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"

namespace game {
namespace {

class WindowTest : public testing::Test {
protected:
    Ref<Image> MakeImage(Vector2 size, const Colour& colour, const Ref<Object>& parent) {
        const Ref<Image> image = Object::MakeWith<Image>("Image", parent);
        image->Placement().SetSizeDelta(size);
        image->SetColour(colour);
        return image;
    }
    // After one more frame. 540 pixels high, so a canvas unit is half a pixel.
    Colour ColourAt(int x, int y) {
        Loop::Step(1.0f / 60);
        return Screen::Capture()->Pixel(x, y);
    }
    static constexpr Colour red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

    Client client;
    Client::Scope scope{client};
    TestWindow window{960, 540};
    Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    Ref<Object> root{&canvas->GetObject()};
};

TEST(WithoutDisplay, ThereIsNoWindow) {
    const LeakPause pause;
    for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY"}) setenv(name, ":nowhere", 1);
    EXPECT_THROW(Window({.title = "Nowhere"}), NotSupportedException);
}

TEST_F(WindowTest, DrawsInSiblingOrderWithGroupsAndMasks) {
    ASSERT_TRUE(Device::IsPresent());
    const Ref<Image> below = MakeImage({400, 400}, red, root);
    const Ref<Image> above = MakeImage({200, 200}, green, root);
    EXPECT_EQ(ColourAt(480, 270), green);
    EXPECT_EQ(ColourAt(390, 180), red);
    EXPECT_EQ(ColourAt(370, 270), Colour::Black);
    above->GetObject().SetAsFirstSibling();
    EXPECT_EQ(ColourAt(480, 270), red);

    // Half the red over the green.
    const Ref<CanvasGroup> group = below->GetObject().Add<CanvasGroup>();
    group->SetAlpha(0.5f);
    const Colour mixed = ColourAt(480, 270);
    EXPECT_NEAR(mixed.r, 0.5f, 0.01f);
    EXPECT_NEAR(mixed.g, 0.5f, 0.01f);
    group->SetAlpha(1);

    const Ref<Image> child = MakeImage({800, 20}, blue, Ref<Object>(&below->GetObject()));
    EXPECT_EQ(ColourAt(350, 270), blue);
    const Ref<Mask> mask = below->GetObject().Add<Mask>();
    EXPECT_EQ(ColourAt(350, 270), Colour::Black);
    EXPECT_EQ(ColourAt(385, 270), blue);
    child->Placement().FillParent();
    EXPECT_EQ(ColourAt(385, 175), blue);
    mask->SetCornerRadius(200);
    EXPECT_EQ(ColourAt(385, 175), red);
}

TEST_F(WindowTest, DrawsPicturesPanelsAndTexts) {
    const Ref<Texture> texture = Texture::Make(2, 1);
    texture->SetSmooth(false);
    const Colour halves[] = {red, green};
    texture->SetPixels(0, 0, 2, 1, halves);
    const Ref<RawImage> picture = Object::MakeWith<RawImage>("Picture", root);
    picture->Placement().SetSizeDelta({200, 200});
    picture->SetTexture(texture);
    EXPECT_EQ(ColourAt(440, 270), red);
    EXPECT_EQ(ColourAt(520, 270), green);
    texture->SetPixel(0, 0, blue);
    EXPECT_EQ(ColourAt(440, 270), red);
    texture->Upload();
    EXPECT_EQ(ColourAt(440, 270), blue);
    // A tint above 1 brightens.
    texture->SetPixel(0, 0, {0.25f, 0.25f, 0.25f, 1});
    texture->Upload();
    picture->CrossFadeColour({2, 1, 1, 1}, 0, true, true);
    EXPECT_NEAR(ColourAt(440, 270).r, 0.5f, 0.01f);
    picture->SetTexture(nullptr);
    picture->SetColour(Colour::Clear);

    const Ref<Image> panel = MakeImage({200, 200}, red, root);
    panel->SetPanel({.cornerRadius = 100});
    EXPECT_EQ(ColourAt(480, 220), red);
    EXPECT_EQ(ColourAt(433, 223), Colour::Black);
    panel->SetFillMode(FillMode::Clockwise);
    panel->SetFillAmount(0.25f);
    EXPECT_EQ(ColourAt(500, 290), red);
    EXPECT_EQ(ColourAt(460, 290), Colour::Black);
    panel->GetObject().SetActive(false);

    const Ref<Text> text = Object::MakeWith<Text>("Text", root);
    text->SetFontSize(400);
    text->SetWraps(false);
    text->SetAlignment(Alignment::Centre);
    text->SetText("I");
    EXPECT_EQ(ColourAt(480, 270), Colour::White);
    text->SetText("O");
    EXPECT_EQ(ColourAt(480, 270), Colour::Black);
}

TEST_F(WindowTest, SmallPicturesShowTheMeanOfTheirPixels) {
    const Ref<Texture> texture = Texture::Make(8, 8, false);
    for (int y = 0; y < 8; ++y) {
        for (int x = 0; x < 8; ++x)
            texture->SetPixel(x, y, x >= 4 ? green : (x + y) % 2 ? red : Colour::Black);
    }
    texture->SetMipMaps(true);
    texture->Upload();
    const Ref<RawImage> picture = Object::MakeWith<RawImage>("Picture", root);
    // Two pixels wide.
    picture->Placement().SetSizeDelta({4, 4});
    picture->SetTexture(texture);
    EXPECT_NEAR(ColourAt(479, 270).r, 0.5f, 0.01f);
    EXPECT_EQ(ColourAt(480, 270), green);
}

TEST_F(WindowTest, FewFramesAreDrawnWhileSomethingLoads) {
    int drawn = 0;
    Screen::AddDrawer(DrawOrder::Canvases, [&] { ++drawn; });
    const Ref<Image> image = MakeImage({200, 200}, red, root);
    {
        const LoadingPace outer;
        {
            const LoadingPace inner;
        }
        for (int frame = 0; frame < 60; ++frame) {
            Loop::Step(1.0f / 60);
            window.Present();
        }
        EXPECT_GE(drawn, 8);
        EXPECT_LE(drawn, 10);
        // A capture shows the frame it is taken in.
        image->SetColour(green);
        EXPECT_EQ(ColourAt(480, 270), green);
        image->SetColour(blue);
        EXPECT_EQ(ColourAt(480, 270), blue);
    }
    drawn = 0;
    for (int frame = 0; frame < 3; ++frame) Loop::Step(1.0f / 60);
    EXPECT_EQ(drawn, 3);
}

TEST_F(WindowTest, WhatRestsIsNotPaintedAnew) {
    class Counted : public Image {
    public:
        int painted = 0;
        void Paint(Painter& painter) override {
            ++painted;
            Image::Paint(painter);
        }
    };
    const Ref<Counted> image = Object::MakeWith<Counted>("Image", root);
    Loop::Step(1.0f / 60);
    EXPECT_EQ(image->painted, 1);
    // An animation that has come to its end goes on writing its last values.
    Object& object = image->GetObject();
    object.SetLocalPosition(object.LocalPosition());
    object.SetLocalRotation(object.LocalRotation());
    object.SetLocalScale(object.LocalScale());
    Loop::Step(1.0f / 60);
    EXPECT_EQ(image->painted, 1);
    // Another size in the same place.
    image->Placement().SetSizeDelta({300, 300});
    Loop::Step(1.0f / 60);
    EXPECT_EQ(image->painted, 2);
}

TEST_F(WindowTest, TargetsAreDrawnReadAndReused) {
    const Ref<RenderTarget> target = RenderTarget::Take(64, 32, true);
    const Ref<Texture> read = Texture::Make(64, 32, false);
    Device::DrawTo(target);
    Device::DrawTo(nullptr);
    target->Read(0, 0, 64, 32, *read);
    target->GiveBack();
    EXPECT_EQ(RenderTarget::Take(64, 32, true)->Width(), 64);
}

}  // namespace
}  // namespace game

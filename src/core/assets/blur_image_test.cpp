/*
 * Checks the blurred background by its pixels, once for the whole screen and once for a camera
 * alone, and then the count of uses behind the shared texture. The fixture opens a window of 1920
 * by 1080 with a canvas, and the tests read back what the raw image shows.
 */
#include "core/assets/blur_image.h"

#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/platform/test_window.h"
#include "engine/render/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"

namespace game {
namespace {

class BlurImageTest : public testing::Test {
protected:
    Ref<BlurImage> Make() { return Object::MakeWith<BlurImage>("blur", Ref<Object>(&canvas->GetObject())); }
    // Copies the shown render target into a texture whose pixels can be read. The result is null
    // when the raw image shows no render target.
    static Ref<Texture> Read(const BlurImage& blur) {
        const Texture* const shown = blur.Find<RawImage>()->GetTexture().OrNull();
        const RenderTarget* const blurred = dynamic_cast<const RenderTarget*>(shown);
        if (!blurred) return nullptr;
        const Ref<Texture> picture = Texture::Make(blurred->Width(), blurred->Height(), true);
        blurred->Read(0, 0, picture->Width(), picture->Height(), *picture);
        return picture;
    }

    // Fields are made in this order, so the client and its scope are there before the window, the
    // canvas and the profile.
    Client client;
    Client::Scope scope{client};
    TestWindow window{1920, 1080};
    Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    Ref<BlurProfile> profile = Assets::Load<BlurProfile>("Settings/BlurHud");
};

TEST_F(BlurImageTest, ShowsTheScreenWithoutSharpEdges) {
    const Ref<BlurImage> blur = Make();
    // Without Init this returns early. The Init below throws before it takes a use of the shared
    // texture.
    blur->Blur();
    EXPECT_THROW(blur->Init(nullptr, true, nullptr), ArgumentNullException);

    // The left half is white, the right half black.
    const Ref<Image> half = Object::MakeWith<Image>("half", Ref<Object>(&canvas->GetObject()));
    // Anchors from 0 to 0.5 across and 0 to 1 upwards, with no extra size, cover exactly the left
    // half.
    half->Placement().SetAnchors({0, 0}, {0.5f, 1});
    half->Placement().SetSizeDelta({0, 0});
    blur->Init(nullptr, true, profile);
    // The capture waits for the end of a frame, so there is no picture before this step.
    Loop::Step(0.01f);
    const Ref<Texture> picture = Read(*blur);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width(), 480);
    EXPECT_EQ(picture->Height(), 270);
    // The edge lies at 480 / 2 = 240. Pixels 100 and 380 are too far away for the blur to reach; a
    // sharp edge would give about 0 or 1 at 240, outside the allowed 0.3 to 0.7.
    EXPECT_NEAR(picture->Pixel(100, 135).r, 1, 0.02f);
    EXPECT_NEAR(picture->Pixel(380, 135).r, 0, 0.02f);
    EXPECT_NEAR(picture->Pixel(240, 135).r, 0.5f, 0.2f);
    EXPECT_GT(picture->Pixel(236, 135).r, picture->Pixel(244, 135).r);
}

TEST_F(BlurImageTest, OrWhatTheCameraAloneSees) {
    // The only bool that BlurImage visits is _blurUi, so this visitor switches it off without a
    // setter.
    struct CameraOnly : FieldVisitor {
        void Visit(const char*, bool& blursInterface) override { blursInterface = false; }
    } fields;
    const Ref<BlurImage> blur = Make();
    blur->VisitFields(fields);
    const Ref<Camera> camera = Object::MakeWith<Camera>("camera");
    camera->GetObject().SetAngles({-45, 0, 0});
    blur->Init(camera, true, profile);
    // No step of the loop is needed: the camera's way draws within Init.
    const Ref<Texture> picture = Read(*blur);
    ASSERT_TRUE(picture);
    EXPECT_FALSE(camera->Target());
    // The sky.
    const Colour seen = picture->Pixel(240, 200);
    EXPECT_GT(seen.b, 0.3f);
    EXPECT_GE(seen.b, seen.r);
    EXPECT_EQ(seen.a, 1) << "what lies below shows through";
}

TEST_F(BlurImageTest, TheLastUserTakesTheTextureAway) {
    const Ref<BlurImage> first = Make();
    const Ref<BlurImage> second = Make();
    // The test's own use is the first; the two images bring the count to 3.
    const Ref<RenderTarget> texture = SharedBlurTexture::Acquire();
    first->Init(nullptr, false, profile);
    // A second time takes no second use.
    first->Init(nullptr, false, profile);
    second->Init(nullptr, false, profile);
    // Leaves 2 uses, and the next line leaves 1. Destroying the first image then takes nothing
    // more off, since it has already released.
    SharedBlurTexture::Release();
    first->Release();
    Object::DestroyNow(Ref<Object>(&first->GetObject()));
    EXPECT_TRUE(texture);
    // The second image never called Release, so its removal gives back the last use.
    Object::DestroyNow(Ref<Object>(&second->GetObject()));
    EXPECT_FALSE(texture);
}

}  // namespace
}  // namespace game

#include <gtest/gtest.h>

#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/graphics/glyph_cache.h"
#include "engine/graphics/quads.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite.h"

namespace game {
namespace {

class GraphicsTest : public testing::Test {
protected:
    // Red at the lower left, green at the lower right, blue above, half transparent at the upper right.
    static Ref<Texture> Quarters() {
        const Ref<Texture> texture = Texture::Make(2, 2);
        const Colour colours[] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}, {1, 1, 1, 0.5f}};
        texture->SetPixels(0, 0, 2, 2, colours);
        return texture;
    }

    Client client;
    Client::Scope scope{client};
};

TEST_F(GraphicsTest, PicturesSurviveTheirFiles) {
    const Ref<Texture> texture = Quarters();
    const std::vector<uint8_t> png = texture->EncodePng();
    const Ref<Texture> copy = Texture::Make(1, 1, false);
    ASSERT_TRUE(copy->Load(png));
    EXPECT_TRUE(copy->HasAlpha());
    EXPECT_TRUE(std::ranges::equal(copy->Bytes(), texture->Bytes()));

    const Ref<Texture> large = Texture::Make(64, 32, false);
    const std::vector<Colour> blue(64 * 16, Colour{0, 0, 1, 1});
    large->SetPixels(0, 0, 64, 16, blue);
    ASSERT_TRUE(copy->Load(large->EncodeJpeg()));
    EXPECT_EQ(copy->Width(), 64);
    EXPECT_FALSE(copy->HasAlpha());
    EXPECT_GT(copy->Pixel(5, 5).b, 0.9f);
    EXPECT_LT(copy->Pixel(5, 5).r, 0.1f);
    EXPECT_GT(copy->Pixel(5, 25).r, 0.9f);

    // Unreadable bytes leave it as it was, however they are broken.
    std::vector<uint8_t> huge = png;
    huge[16] = huge[20] = 0x7F;
    const std::vector<uint8_t> cut(png.begin(), png.begin() + 40);
    for (const std::vector<uint8_t>& broken : {std::vector<uint8_t>{}, cut, huge}) {
        EXPECT_FALSE(copy->Load(broken));
        EXPECT_EQ(copy->Width(), 64);
        EXPECT_EQ(Texture::Decode(broken), nullptr);
    }
}

TEST_F(GraphicsTest, APictureFileIsReadWhenItsPixelsAreNeeded) {
    const std::string file = testing::TempDir() + "quarters.png";
    const std::vector<uint8_t> png = Quarters()->EncodePng();
    ASSERT_TRUE(Files::Write(file, {reinterpret_cast<const char*>(png.data()), png.size()}));
    const Ref<Texture> texture = Texture::Open(file);
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Height(), 2);
    EXPECT_EQ(texture->Pixel(1, 0), (Colour{0, 1, 0, 1}));
    texture->SetPixel(1, 0, Colour::Black);
    EXPECT_EQ(texture->Pixel(1, 0), Colour::Black);
    EXPECT_EQ(texture->Pixel(0, 0), (Colour{1, 0, 0, 1}));
    ASSERT_TRUE(Files::Write(file, "no picture"));
    EXPECT_FALSE(Texture::Open(file));
}

TEST_F(GraphicsTest, PixelsAreFloatsAndPlacesAreChecked) {
    const Ref<Texture> texture = Texture::Make(4, 4, false);
    texture->SetPixel(3, 0, {0.5f, 2, -1, 0});
    EXPECT_EQ(texture->Pixel(3, 0), Colour::FromBytes(128, 255, 0, 255));
    EXPECT_THROW(texture->Pixel(4, 0), ArgumentOutOfRangeException);
    EXPECT_THROW(texture->Pixels(2, 2, 3, 1), ArgumentOutOfRangeException);
    EXPECT_THROW(texture->SetPixels(0, 0, 2, 2, std::vector<Colour>(3)), ArgumentOutOfRangeException);
    EXPECT_THROW(Texture::Make(0, 1), ArgumentOutOfRangeException);
    const Ref<Texture> kept = texture;
    texture->Destroy();
    EXPECT_FALSE(kept);
}

TEST_F(GraphicsTest, RescalingMeansAndBlends) {
    const Ref<Texture> texture = Texture::Make(96, 10, false);
    for (int x = 0; x < 96; x += 2) texture->SetPixels(x, 0, 1, 10, std::vector<Colour>(10, Colour::Black));
    texture->Rescale(24, 40);
    EXPECT_EQ(texture->Height(), 40);
    EXPECT_NEAR(texture->Pixel(12, 20).g, 0.5f, 0.02f);
}

TEST_F(GraphicsTest, SpritesShareATexture) {
    const Ref<Texture> texture = Texture::Make(200, 100);
    const Ref<Sprite> sprite = Sprite::Make(texture, {50, 20, 100, 40});
    EXPECT_EQ(sprite->NativeSize(), (Vector2{100, 40}));
    EXPECT_EQ(sprite->Coordinates()[0], (Vector2{0.25f, 0.2f}));
    EXPECT_EQ(sprite->Coordinates()[2], (Vector2{0.75f, 0.6f}));
    EXPECT_EQ(Sprite::Make(texture)->NativeSize(), (Vector2{200, 100}));
}

TEST_F(GraphicsTest, ColoursOfQuadsMayExceedOne) {
    for (const float value : {0.0f, 0.25f, 1.0f, 2.0f, 100.0f}) EXPECT_EQ(FromHalf(ToHalf(value)), value);
    EXPECT_NEAR(FromHalf(ToHalf(0.3f)), 0.3f, 0.001f);
    EXPECT_EQ(FromHalf(ToHalf(-1)), 0);
    EXPECT_EQ(FromHalf(ToHalf(1e9f)), 65504);
}

TEST_F(GraphicsTest, CharactersMoveOverWhenTheirTextureIsFull) {
    GlyphCache& cache = GlyphCache::Get();
    const Font& font = *Font::Default();
    const int before = cache.Generation();
    const GlyphCache::Glyph first = cache.Find(font, 'W', 200, 0);
    EXPECT_GT(first.area.width, 100);
    for (char32_t c = '!'; c < 127; ++c) cache.Find(font, c, 200, 0);
    EXPECT_GT(cache.Generation(), before);
    // What is handed out always lies inside.
    const GlyphCache::Glyph again = cache.Find(font, 'W', 200, 0);
    EXPECT_EQ(again.area, first.area);
    EXPECT_LE(again.coordinates.Top(), 1);
    EXPECT_EQ(cache.Find(font, ' ', 200, 0).area.width, 0);
}

TEST_F(GraphicsTest, TargetsAndCapturesAreBlackWithoutADevice) {
    Screen::SetSize(64, 48);
    const Ref<Texture> shot = Screen::Capture();
    EXPECT_EQ(shot->Height(), 48);
    EXPECT_EQ(shot->Pixel(63, 47), Colour::Black);
    const Ref<RenderTarget> target = RenderTarget::Take(32, 32, true);
    target->Read(0, 0, 16, 16, *shot, 48, 32);
    EXPECT_THROW(target->Read(0, 0, 33, 1, *shot), ArgumentOutOfRangeException);
    EXPECT_THROW(target->Read(0, 0, 32, 32, *shot, 40, 0), ArgumentOutOfRangeException);
    target->GiveBack();
    EXPECT_FALSE(target);
}

}  // namespace
}  // namespace game

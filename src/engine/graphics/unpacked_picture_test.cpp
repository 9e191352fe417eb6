#include "engine/graphics/unpacked_picture.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "engine/base/client.h"
#include "engine/graphics/texture.h"

namespace game {
namespace {

using Bytes = std::vector<uint8_t>;

class UnpackedPictureTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
    const Ref<Texture> texture = Texture::Make(64, 64, false);
    const Bytes jpeg = texture->EncodeJpeg(), png = texture->EncodePng();
};

// What has ended the program: a table with more codes than there can be, which some readers write past its
// end.
TEST_F(UnpackedPictureTest, AJpegThatNamesTooManyCodesIsRefused) {
    // The mark, the length in two bytes, which table it is, how many codes there are of each of 16 lengths,
    // the codes.
    Bytes table{0xFF, 0xC4, 675 >> 8, 675 & 0xFF, 0x10};
    table.resize(table.size() + 13);
    table.insert(table.end(), {146, 255, 255});
    table.resize(table.size() + 656, 0xFF);
    const uint8_t pixels[] = {0xFF, 0xDA};
    Bytes file = jpeg;
    file.insert(std::ranges::search(file, pixels).begin(), table.begin(), table.end());
    EXPECT_FALSE(UnpackedPicture::Read(file, 64));
}

TEST_F(UnpackedPictureTest, SizesAreCheckedBeforePixelsAreRead) {
    for (const Bytes& file : {jpeg, png}) {
        EXPECT_TRUE(UnpackedPicture::Read(file, 64));
        EXPECT_FALSE(UnpackedPicture::Read(file, 63));
        const std::optional<UnpackedPicture> head = UnpackedPicture::ReadHead(file, 64);
        ASSERT_TRUE(head);
        EXPECT_EQ(head->height, 64);
        EXPECT_FALSE(head->alpha);
        EXPECT_TRUE(head->pixels.empty());
    }
}

TEST_F(UnpackedPictureTest, DamageEndsThePictureOnly) {
    std::mt19937 random(1);
    for (const Bytes& good : {jpeg, png}) {
        for (int i = 0; i < 3000; ++i) {
            Bytes file = good;
            for (int changes = i % 4; changes >= 0; --changes)
                file[random() % file.size()] = uint8_t(random());
            if (i % 5 == 0) file.resize(random() % file.size());
            const std::optional<UnpackedPicture> picture = UnpackedPicture::Read(file, 64);
            if (picture) ASSERT_EQ(picture->pixels.size(), size_t(picture->width) * picture->height * 4);
        }
    }
}

}  // namespace
}  // namespace game

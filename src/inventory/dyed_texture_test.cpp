#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/graphics/texture.h"

namespace game {
namespace {

// The largest step from a pixel to its right neighbour.
int SteepestStep(const Texture& picture, int channel) {
    int most = 0;
    const std::span<const uint8_t> bytes = picture.Bytes();
    for (int y = 0; y < picture.Height(); ++y) {
        for (int x = 1; x < picture.Width(); ++x) {
            const size_t at = (size_t(y) * picture.Width() + x) * 4 + channel;
            most = std::max(most, std::abs(int(bytes[at]) - int(bytes[at - 4])));
        }
    }
    return most;
}

TEST(DyedTextureTest, CrestsKeepSoftDistancesOnFinerPatterns) {
    Client client;
    const Client::Scope scope(client);
    const Ref<Texture> paint = Assets::Load<Texture>("Inventory/Skins/AKR_Dragon/AKR_Dragon_Paint");
    const Ref<Texture> motif = Assets::Load<Texture>("Inventory/Motifs/Dragon");
    ASSERT_TRUE(paint && motif);
    ASSERT_EQ(paint->Width(), motif->Width() * 2);
    const int steepest = SteepestStep(*motif, 0);
    EXPECT_GT(steepest, 4);
    EXPECT_LE(SteepestStep(*paint, 3), steepest / 2 + 2);
}

}  // namespace
}  // namespace game

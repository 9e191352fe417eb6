#include "player/biped_map.h"

#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/base/client.h"

namespace game {
namespace {

TEST(BipedMap, KnowsTheBonesOfARig) {
    Client client;
    const Client::Scope scope(client);
    const Ref<BipedMap> map = Assets::Load<Object>("Characters/Ct/Blue")->Clone()->Find<BipedMap>();
    const Ref<Object> thumb = map->RightThumb0;
    // What the template says is what the names say.
    const std::vector<Ref<Object>> before{map->Head, map->Hip, map->LeftHand, map->RFinger4};
    map->Head = nullptr;
    map->AssignBonesByName();
    EXPECT_EQ(before, (std::vector<Ref<Object>>{map->Head, map->Hip, map->LeftHand, map->RFinger4}));
    EXPECT_EQ(map->RightThumb0, thumb);

    EXPECT_EQ(map->GetBone(BoneId::LeftForearm), map->LeftForearm);
    // These two stand crosswise in all stored hitboxes.
    EXPECT_EQ(map->GetBone(BoneId::RightForearm), map->RightUpperarm);
    EXPECT_EQ(map->GetBone(BoneId::RightUpperarm), map->RightForearm);
    EXPECT_FALSE(map->GetBone(BoneId(-1)));
    EXPECT_FALSE(map->GetBone(BoneId(21)));
}

}  // namespace
}  // namespace game

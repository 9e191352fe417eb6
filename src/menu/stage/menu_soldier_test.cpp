#include <gtest/gtest.h>

#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"

namespace game {
namespace {

// The stage is put away while the connection is lost.
TEST(MenuSoldier, HoldsHisWeaponEachTimeHeIsSeen) {
    Client client;
    const Client::Scope scope(client);
    const Ref<Object> stage = Assets::Load<Object>("Menu/Stage")->Clone();
    std::vector<NameHash> states;
    Ref<Object> weapon;
    for (int times = 0; times < 2; ++times) {
        stage->SetActive(true);
        for (int i = 0; i < 120; ++i) Loop::Step(1.0f / 60);
        const Ref<Animator> soldier = stage->FindInChildren<Animator>();
        EXPECT_EQ(soldier->GetInteger("WeaponNO"), 44);
        for (int layer = 0; layer < soldier->LayerCount(); ++layer)
            states.push_back(soldier->CurrentState(layer).path);
        // He keeps it while the player has the same skins.
        if (weapon) EXPECT_EQ(stage->FindDeep("AKR_Model"), weapon);
        weapon = stage->FindDeep("AKR_Model");
        EXPECT_TRUE(weapon);
        stage->SetActive(false);
    }
    const auto half = states.begin() + ptrdiff_t(states.size() / 2);
    EXPECT_TRUE(std::equal(states.begin(), half, half));
}

}  // namespace
}  // namespace game

#include "core/controller.h"

#include <gtest/gtest.h>

#include "core/pools/random_pick.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"

namespace game {
namespace {

class Part : public Component, public IControllerPart {
public:
    std::string story;
    void OnCreated() override { story += "created "; }
    void OnStarted() override { story += "started "; }
    void OnUpdate() override { story += "updated "; }
    void OnDestroyed() override { story += "destroyed "; }
};

TEST(Controller, PassesItsLifeOnToTheParts) {
    Client client;
    Client::Scope scope(client);
    const Ref<Object> object = Object::Make("player");
    const Ref<Part> part = object->Add<Part>();
    object->Add<Core::Controller>();
    Loop::Step(0.01f);
    Object::DestroyNow(object);
    EXPECT_EQ(part.Kept()->story, "created started destroyed ");
}

TEST(RandomPick, ReachesEveryElementAndStandsAnEmptyList) {
    Client client;
    Client::Scope scope(client);
    EXPECT_EQ(RandomPick::GetRandomElement(std::vector<int>()), 0);
    int seen = 0;
    for (int i = 0; i < 1000; ++i) {
        seen |= 1 << RandomPick::GetRandomElement(std::vector{0, 1, 2});
        seen |= 8 << ArrayRandom::GetRandom(std::vector{0, 1, 2});
    }
    EXPECT_EQ(seen, 63);
}

}  // namespace
}  // namespace game

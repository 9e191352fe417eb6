/*
 * Runs the "world" sample twice for 1000 steps of a sixtieth of a second, each run in a client of
 * its own, and expects the objects of its components to end at exactly equal positions.
 */
#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/base/options.h"
#include "engine/objects/component.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

// Where everything stands after a while, without a picture.
std::vector<Vector3> PlacesAfter(int frames) {
    Client client;
    const Client::Scope scope(client);
    const CapturedLog log;
    Sample::Find("world")->show();
    for (int i = 0; i < frames; ++i) Loop::Step(1.0f / 60);
    EXPECT_EQ(log.Text(), "");
    std::vector<Vector3> places;
    for (const Ref<Component>& component : Scenes::FindComponents<Component>()) {
        places.push_back(component->GetObject().Position());
    }
    return places;
}

TEST(WorldSampleTest, GoesTheSameWayEachTime) {
    const std::vector<Vector3> places = PlacesAfter(1000);
    // Two empty lists would be equal too, so a sample that shows nothing must fail here.
    EXPECT_GT(places.size(), 100u);
    EXPECT_EQ(places, PlacesAfter(1000));
}

}  // namespace
}  // namespace game

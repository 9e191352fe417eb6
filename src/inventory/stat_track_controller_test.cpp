#include "inventory/stat_track_controller.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/render/mesh_filter.h"

namespace game {
namespace {

class StatTrackControllerTest : public testing::Test {
protected:
    // Read off the texture's strip of ten digits.
    std::string Shown() const {
        const std::vector<Vector2>& places = display->SharedMesh()->Coordinates();
        std::string digits;
        for (size_t i = 0; i < places.size(); i += 4)
            digits += char('0' + int(std::lround(places[i].x * 10)));
        return digits;
    }

    Client client;
    Client::Scope scope{client};
    const Ref<Object> counter = Assets::Load<Object>("Inventory/StatTrackCounter")->Clone();
    const Ref<StatTrackController> controller = counter->Find<StatTrackController>();
    const Ref<MeshFilter> display = counter->FindChild("Display")->Find<MeshFilter>();
};

TEST_F(StatTrackControllerTest, ShowsTheLastSixDigits) {
    EXPECT_EQ(Shown(), "000000");
    for (const auto& [value, digits] : std::initializer_list<std::pair<int, const char*>>{
             {42, "000042"}, {999999, "999999"}, {1000000, "000000"}, {1234567, "234567"}, {0, "000000"}}) {
        controller->SetValue(value);
        EXPECT_EQ(Shown(), digits);
    }
    // Each counter has digits of its own.
    EXPECT_NE(display->SharedMesh(), Assets::Load<Object>("Inventory/StatTrackCounter")
                                         ->FindChild("Display")
                                         ->Find<MeshFilter>()
                                         ->SharedMesh());
}

TEST_F(StatTrackControllerTest, OnAWeaponItsDigitsAreSeen) {
    const Ref<Object> weapon = Object::Make("weapon"), shelf = Object::Make("shelf");
    controller->SetUnknownState(true);
    EXPECT_FALSE(display->GetObject().IsActive());
    controller->BindTo(weapon, {{0, 1, 0}, {0, 90, 0}});
    EXPECT_TRUE(display->GetObject().IsActive());
    EXPECT_EQ(counter->Position(), Vector3(0, 1, 0));
    controller->Unbind(shelf);
    EXPECT_EQ(counter->Parent(), shelf);
    EXPECT_FALSE(counter->IsActive());
}

}  // namespace
}  // namespace game

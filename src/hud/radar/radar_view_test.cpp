#include "hud/radar/radar_view.h"

#include <gtest/gtest.h>

#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "hud/radar/ballon_view.h"
#include "modes/level_definition.h"
#include "modes/level_definitions.h"
#include "player/test_players.h"

namespace game {
namespace {

// Ann looks east; bob is on her side.
class RadarViewTest : public testing::Test {
protected:
    RadarViewTest() {
        players.Add("ann", Team::Ct, {0, 0, 0}, 90);
        players.Add("bob", Team::Ct, {0, 0, 10});
        players.As("ann", [&] {
            PlayerManager::Instance()->StartRoutine(RadarManager::Instantiate());
            const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
            radar = Assets::Load<Object>("UI/Hud/Radar")->Clone(canvas)->Find<RadarView>();
            schema = LevelDefinitions::GetLevel("Sandstone")->Schema();
            radar->Init(schema, 3);
        });
        players.Run(0.1f);
        players.As("ann", [&] { radar->SetPlayerController(players.Find("ann")); });
    }
    // From the middle of the small map, in canvas units.
    struct Look {
        Vector2 place;
        float angle;
        bool isArrow;
        // On the screen.
        Vector3 position;
    };
    std::vector<Look> Draw() {
        std::vector<Look> looks;
        radar->UpdateView(*players.Find("ann"));
        for (const Ref<BallonView>& ballon : radar->GetObject().FindAllInChildren<BallonView>()) {
            if (!ballon->Image()->IsEnabled() || ballon->GetObject().Name() != "Ballon") continue;
            const Object& object = ballon->GetObject();
            looks.push_back({object.LocalPosition().XY(), object.LocalAngles().z,
                             ballon->GetSprite() == Assets::Load<Sprite>("UI/Icons/BallonArrow"),
                             object.Position()});
        }
        return looks;
    }
    void PutBob(Vector3 place) { players.Find("bob")->Transform().SetPosition(place); }

    TestPlayers players;
    Ref<RadarView> radar;
    LevelSchema schema;
};

TEST_F(RadarViewTest, WhatLiesAheadIsAboveTheMiddleAndWhatIsFarOnTheRim) {
    // Every level has the same scale: 525 units are 120 metres. The rim is 15 units from the edge.
    constexpr float metre = 525.0f / 120;
    constexpr float rim = 300.0f / 2 - 15;
    const struct {
        const char* where;
        Vector3 bob;
        Look look;
    } cases[] = {
        {"ahead", {10, 5, 0}, {{0, 10 * metre}, 0, false}},
        {"to the left", {0, 0, 10}, {{-10 * metre, 0}, 0, false}},
        {"far to the left", {0, 0, 200}, {{-rim, 0}, 90, true}},
        {"far to the right", {0, 0, -200}, {{rim, 0}, 270, true}},
        {"far ahead", {200, 0, 0}, {{0, rim}, 0, true}},
        {"at the same place", {0, 0, 0}, {{0, 0}, 0, false}},
    };
    players.As("ann", [&] {
        for (const auto& [where, bob, look] : cases) {
            PutBob(bob);
            const std::vector<Look> looks = Draw();
            ASSERT_EQ(looks.size(), 1u) << where;
            EXPECT_LT(Vector2::Distance(looks[0].place, look.place), 0.1f) << where;
            EXPECT_NEAR(looks[0].angle, look.angle, 0.1f) << where;
            EXPECT_EQ(looks[0].isArrow, look.isArrow) << where;
        }
    });
}

TEST_F(RadarViewTest, TheWholeLevelStandsStill) {
    players.As("ann", [&] {
        const Ref<Object> map = radar->GetObject().FindChild("FullMap/Map");
        std::string told;
        radar->OnFullVersionChangedHandler = [&](bool isFull) { told += isFull ? "full " : "small "; };
        radar->SetFullVersion(true);
        radar->SetFullVersion(true);
        EXPECT_EQ(told, "full full ");
        PutBob(schema.CameraPosition() + Vector3{schema.CameraSize(), 0, schema.CameraSize()});
        const std::vector<Look> looks = Draw();
        ASSERT_EQ(looks.size(), 1u);
        const Vector3 corner = RectPlacement::Of(*map).WorldCorners()[2];
        EXPECT_LT(Vector3::Distance(looks[0].position, corner), 0.1f);
        EXPECT_FALSE(radar->GetObject().FindChild("MiniMap")->IsActive());

        // Places of the mode are always there; what finds no balloon any more is left out.
        for (int i = 0; i < 9; ++i) radar->Metadata().AddMarker({0, 0, 5}, nullptr, Colour::White);
        EXPECT_EQ(Draw().size(), 6u);
        radar->SetPlayerController(nullptr);
        EXPECT_FALSE(radar->IsVisible());
    });
}

}  // namespace
}  // namespace game

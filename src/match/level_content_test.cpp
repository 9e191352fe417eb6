#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/graphics/sprite.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/physics.h"
#include "match/defuse/weapon_buy_zone.h"
#include "matchdata/spawn_zone.h"
#include "modes/game_mode.h"
#include "modes/level_definition.h"
#include "player/weapons/bomb_site.h"

namespace game {
namespace {

// A body of a player's size at a place on the ground.
bool TouchesSomething(Vector3 feet) {
    for (const float height : {0.45f, 0.9f, 1.4f}) {
        if (!Physics::OverlapSphere(feet + Vector3::Up * height, 0.38f, Layers::MaskOf(Layers::Default))
                 .empty())
            return true;
    }
    return false;
}

// How far somebody can see who begins there. A lamp before them hides nothing.
float ViewFrom(const SpawnPoint& point) {
    constexpr float farAway = 100;
    float view = 0;
    for (const float side : {-0.3f, 0.0f, 0.3f}) {
        const std::optional<RayHit> wall =
            Physics::CastRay(point.position + Vector3{side, 1.6f, 0}, point.rotation * Vector3::Forward,
                             farAway, Layers::MaskOf(Layers::Default));
        view = std::max(view, wall ? wall->distance : farAway);
    }
    return view;
}

template <class Zone>
bool IsInAny(const std::vector<Ref<Zone>>& zones, Vector3 place) {
    return std::any_of(zones.begin(), zones.end(),
                       [&](const Ref<Zone>& zone) { return zone->IsInZone(place); });
}

TEST(LevelContent, HasRoomForBothTeamsOnEachLevel) {
    Client client;
    const Client::Scope scope(client);
    const std::vector<Ref<LevelDefinition>> levels = Assets::LoadAll<LevelDefinition>("Levels");
    EXPECT_GE(levels.size(), 3u);
    for (const Ref<LevelDefinition>& level : levels) {
        SCOPED_TRACE(level->Name());
        for (const std::string& mode : level->GameModes()) EXPECT_EQ(GameModeUtils::Load(mode)->Name(), mode);
        EXPECT_TRUE(level->PreviewImage());
        EXPECT_TRUE(level->Schema().Texture());

        Scenes::Load(level->SceneName());
        Loop::Step(0.02f);
        Loop::Step(0.02f);
        std::vector<Ref<WeaponBuyZone>> shops = Scenes::FindComponents<WeaponBuyZone>();
        for (const Team team : {Team::Tr, Team::Ct}) {
            std::vector<Ref<WeaponBuyZone>> own = shops;
            std::erase_if(own, [&](const Ref<WeaponBuyZone>& shop) { return shop->Team() != team; });
            std::vector<Ref<SpawnZone>> entries = Scenes::FindComponents<SpawnZone>();
            std::erase_if(entries, [&](const Ref<SpawnZone>& entry) { return entry->Team() != team; });
            EXPECT_GE(entries.size(), 9u);
            for (const Ref<SpawnZone>& entry : entries) {
                const SpawnPoint point = entry->RandomPoint();
                const Vector3 place = point.position;
                EXPECT_FALSE(TouchesSomething(place)) << place.x << " " << place.y << " " << place.z;
                EXPECT_GT(ViewFrom(point), 5) << place.x << " " << place.y << " " << place.z;
                // Towards the middle of the level, where the others come from.
                EXPECT_LT(Vector3::Dot(point.rotation * Vector3::Forward, place), 0);
                // Feet may be a little below the floor.
                EXPECT_TRUE(IsInAny(own, place - Vector3::Up * 0.05f))
                    << place.x << " " << place.y << " " << place.z;
            }
        }

        const std::vector<Ref<BombSite>> sites = Scenes::FindComponents<BombSite>();
        ASSERT_EQ(sites.size(), 2u);
        EXPECT_NE(sites[0]->Type(), sites[1]->Type());
        for (const Ref<BombSite>& site : sites) {
            const Vector3 place = site->RandomPosition();
            EXPECT_TRUE(site->IsInZone(place)) << place.x << " " << place.y << " " << place.z;
        }
    }
}

}  // namespace
}  // namespace game

#include <gtest/gtest.h>

#include <random>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/graphics/sprite.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/level_light.h"
#include "engine/render/level_mesh.h"
#include "match/defuse/weapon_buy_zone.h"
#include "match/flags/flag_spawn_point.h"
#include "matchdata/spawn_zone.h"
#include "modes/game_mode.h"
#include "modes/level_definition.h"
#include "player/bomb/bomb_site.h"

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

// Loads one level after the other, and checks each.
template <class F>
void InEachLevel(F check) {
    Client client;
    const Client::Scope scope(client);
    for (const Ref<LevelDefinition>& level : Assets::LoadAll<LevelDefinition>("Levels")) {
        SCOPED_TRACE(level->Name());
        Scenes::Load(level->SceneName());
        Loop::Step(0.02f);
        check(level);
    }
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

// Without it, players wait for seconds. content/build.py writes it anew.
TEST(LevelContent, ComesWithTheLightOfItsNewestState) {
    Client client;
    const Client::Scope scope(client);
    for (const Ref<LevelDefinition>& level : Assets::LoadAll<LevelDefinition>("Levels")) {
        const std::vector<Ref<LevelMesh>> meshes = Assets::LoadAll<LevelMesh>("Levels/" + level->SceneName());
        ASSERT_FALSE(meshes.empty());
        EXPECT_TRUE(LevelLight(meshes[0]).IsStored()) << level->Name();
    }
}

// Some modes let people leap over roofs.
TEST(LevelContent, NobodyGetsOutOverTheRoofs) {
    InEachLevel([&](const Ref<LevelDefinition>& level) {
        for (const float height : {12.0f, 20.0f, 28.0f}) {
            for (int yaw = 0; yaw < 360; yaw += 5) {
                EXPECT_TRUE(
                    Physics::CastRay({0, height, 0}, Quaternion::Euler({0, float(yaw), 0}) * Vector3::Forward,
                                     level->Schema().CameraSize() * 1.5f, Layers::MaskOf(Layers::Default)))
                    << "at " << height << " towards " << yaw;
            }
        }
    });
}

// Boxes decide who is on the radar and which bodies are drawn. They may miss somebody who is hidden, never
// hide somebody of whom anything can be seen.
TEST(LevelContent, HidesNobodyWhoCanBeSeen) {
    InEachLevel([&](const Ref<LevelDefinition>& level) {
        std::mt19937 chance(7);
        const float reach = level->Schema().CameraSize() * 0.8f;
        const auto somewhere = [&] {
            for (;;) {
                const auto across = [&] { return (float(chance() % 2001) / 1000 - 1) * reach; };
                const auto ground = Physics::CastRay({across(), 2.6f, across()}, -Vector3::Up, 3,
                                                     Layers::MaskOf(Layers::Default));
                if (ground && ground->point.y < 1.1f && !TouchesSomething(ground->point))
                    return ground->point;
            }
        };
        const auto sees = [](Vector3 eye, Vector3 feet, std::initializer_list<Vector2> points, int layer) {
            const Vector3 side = Vector3::Cross(feet - eye, Vector3::Up).Normalized();
            return std::any_of(points.begin(), points.end(), [&](Vector2 point) {
                return !Physics::CastLine(eye, feet + side * point.x + Vector3::Up * point.y,
                                          Layers::MaskOf(layer));
            });
        };
        int hidden = 0, judgedHidden = 0;
        for (int i = 0; i < 3000; ++i) {
            const Vector3 eye = somewhere() + Vector3::Up * 1.65f;
            const Vector3 feet = somewhere();
            const bool isSeen = sees(eye, feet,
                                     {{0, 1.84f},
                                      {0.12f, 1.7f},
                                      {-0.12f, 1.7f},
                                      {0.34f, 1.35f},
                                      {-0.34f, 1.35f},
                                      {0.34f, 0.9f},
                                      {-0.34f, 0.9f},
                                      {0.2f, 0.05f},
                                      {-0.2f, 0.05f}},
                                     Layers::Bullet);
            // What the game looks at of a player.
            const bool isJudgedSeen = sees(eye, feet,
                                           {{0, 1.72f},
                                            {0, 1.35f},
                                            {0.28f, 1.3f},
                                            {-0.28f, 1.3f},
                                            {0.18f, 0.75f},
                                            {-0.18f, 0.75f},
                                            {0.15f, 0.15f},
                                            {-0.15f, 0.15f}},
                                           Layers::DynamicOcclusion);
            EXPECT_TRUE(isJudgedSeen || !isSeen)
                << "from " << eye.x << " " << eye.y << " " << eye.z << " to " << feet.x << " " << feet.z;
            hidden += !isSeen;
            judgedHidden += !isJudgedSeen;
        }
        // Most who are hidden are known to be.
        EXPECT_GT(judgedHidden, hidden * 0.9);
    });
}

// Whether somebody on that floor, or on a terrace above it, can come as near as one must to take it, and a little nearer.
bool CanBeTaken(Vector3 thing, float floor) {
    constexpr float reach = 0.9f;
    for (float away = 0.05f; away < reach; away += 0.05f) {
        for (int yaw = 0; yaw < 360; yaw += 5) {
            const Vector3 over = thing + Quaternion::Euler(0, float(yaw), 0) * Vector3{0, 0.5f, away};
            const auto ground =
                Physics::CastRay(over, -Vector3::Up, 0.5f + reach, Layers::MaskOf(Layers::Default));
            if (!ground || ground->point.y > floor + 1.05f) continue;
            if (Vector3::Distance(ground->point, thing) < reach && !TouchesSomething(ground->point))
                return true;
        }
    }
    return false;
}

// All over the sites, and a metre around them, where corners and slots are. Thrown to all sides from each place.
TEST(LevelContent, ABombThatFallsAtASiteCanBeTaken) {
    InEachLevel([&](const Ref<LevelDefinition>& level) {
        struct Fallen {
            Ref<Object> bomb;
            Vector3 from;
            float floor;
        };
        for (int turn = 0; turn < 8; ++turn) {
            std::vector<Fallen> all;
            for (const Ref<BombSite>& site : Scenes::FindComponents<BombSite>()) {
                const Object& zone = site->GetObject();
                const Vector3 half = zone.Scale() / 2 + Vector3{1, 0, 1};
                const float floor = zone.Position().y - 1.25f;
                for (float x = -half.x; x <= half.x; x += 0.6f) {
                    for (float z = -half.z; z <= half.z; z += 0.6f) {
                        const Vector3 from{zone.Position().x + x, floor + 1.2f, zone.Position().z + z};
                        if (!Physics::OverlapSphere(from, 0.3f, Layers::Mask({"Default", "OutOfReach"}))
                                 .empty())
                            continue;
                        const Ref<Object> bomb = Object::Make("Bomb");
                        bomb->SetLayer(Layers::Dropped);
                        bomb->SetPosition(from);
                        bomb->Add<BoxCollider>()->SetSize({0.3f, 0.1f, 0.2f});
                        const float way = float((int(all.size()) + turn) % 8) * 0.785f;
                        bomb->Add<RigidBody>()->SetVelocity({std::cos(way) * 3, 0, std::sin(way) * 3});
                        all.push_back({bomb, from, floor});
                    }
                }
            }
            EXPECT_GT(all.size(), 200u);
            for (int i = 0; i < 100; ++i) Loop::Step(0.02f);
            for (const Fallen& each : all) {
                const Vector3 at = each.bomb->Position();
                EXPECT_TRUE(CanBeTaken(at, each.floor))
                    << at.x << " " << at.y << " " << at.z << ", dropped at " << each.from.x << " "
                    << each.from.z;
                Object::DestroyNow(each.bomb);
            }
        }
    });
}

// Whether somebody can stand within so many metres of the thing. Most of them lie at somebody's feet.
bool IsNearFeet(Vector3 thing, float reach) {
    for (float away = 0; away < reach; away += 0.2f) {
        const int ways = away > 0 ? 12 : 1;
        for (int way = 0; way < ways; ++way) {
            const float around = float(way) * 0.524f;
            const Vector3 over{thing.x + std::cos(around) * away, std::min(thing.y + 0.6f, 1.6f),
                               thing.z + std::sin(around) * away};
            const auto ground = Physics::CastRay(over, -Vector3::Up, 2.5f, Layers::MaskOf(Layers::Default));
            if (ground && ground->point.y < 1.1f && Vector3::Distance(ground->point, thing) < reach &&
                !TouchesSomething(ground->point))
                return true;
        }
    }
    return false;
}

// Thrown all over the level, against walls and into corners.
TEST(LevelContent, AGunThatIsThrownAwayCanBeTaken) {
    // What doesn't lie at one's feet is taken by a look at it, from some steps away.
    constexpr float reach = 2;
    InEachLevel([&](const Ref<LevelDefinition>& level) {
        std::vector<std::pair<Ref<Object>, Vector3>> guns;
        const float size = level->Schema().CameraSize();
        for (float x = -size; x <= size; x += 1.3f) {
            for (float z = -size; z <= size; z += 1.3f) {
                const auto ground =
                    Physics::CastRay({x, 2.6f, z}, -Vector3::Up, 3, Layers::MaskOf(Layers::Default));
                if (!ground || ground->point.y > 1.1f || TouchesSomething(ground->point)) continue;
                const Vector3 from = ground->point + Vector3::Up * 1.4f;
                if (!Physics::OverlapSphere(from, 0.4f, Layers::Mask({"Default", "OutOfReach"})).empty())
                    continue;
                const Ref<Object> gun = Object::Make("Gun");
                gun->SetLayer(Layers::Dropped);
                gun->SetPosition(from);
                gun->Add<BoxCollider>()->SetSize({0.1f, 0.2f, 0.7f});
                const float way = float(guns.size() % 8) * 0.785f;
                gun->Add<RigidBody>()->SetVelocity({std::cos(way) * 5, 2, std::sin(way) * 5});
                guns.emplace_back(gun, from);
            }
        }
        EXPECT_GT(guns.size(), 500u);
        for (int i = 0; i < 150; ++i) Loop::Step(0.02f);
        for (const auto& [gun, from] : guns) {
            const Vector3 at = gun->Position();
            EXPECT_TRUE(IsNearFeet(at, reach))
                << at.x << " " << at.y << " " << at.z << ", thrown from " << from.x << " " << from.z;
        }
    });
}

// Places of both teams, by the level that is loaded.
std::vector<Vector3> PlacesToBegin(Team team) {
    std::vector<Vector3> places;
    for (const Ref<SpawnZone>& zone : Scenes::FindComponents<SpawnZone>()) {
        if (zone->Team() == team) places.push_back(zone->RandomPosition());
    }
    return places;
}

// Or rounds would open with a shot. Eyes, and what they would aim at.
TEST(LevelContent, NoTeamSeesWhereTheOtherBegins) {
    constexpr Vector3 eyes{0, 1.62f, 0};
    InEachLevel([&](const Ref<LevelDefinition>& level) {
        for (const Vector3 one : PlacesToBegin(Team::Tr)) {
            for (const Vector3 other : PlacesToBegin(Team::Ct)) {
                for (const float height : {1.2f, 1.8f}) {
                    EXPECT_TRUE(Physics::CastLine(one + eyes, other + Vector3::Up * height,
                                                  Layers::MaskOf(Layers::Bullet)))
                        << one.x << " " << one.z << " and " << other.x << " " << other.z;
                }
            }
        }
    });
}

// Or whoever comes back to life does so among those who want the flag.
TEST(LevelContent, FlagsStandAwayFromWhereTeamsBegin) {
    constexpr float least = 15;
    InEachLevel([&](const Ref<LevelDefinition>& level) {
        const std::vector<Ref<FlagSpawnPoint>> flags = Scenes::FindComponents<FlagSpawnPoint>();
        EXPECT_EQ(flags.size(), 2u);
        for (const Ref<FlagSpawnPoint>& flag : flags) {
            const Vector3 base = flag->GetObject().Position();
            EXPECT_FALSE(TouchesSomething(base));
            for (const Team team : {Team::Tr, Team::Ct}) {
                for (const Vector3 place : PlacesToBegin(team))
                    EXPECT_GT(Vector3::Distance(base, place), least) << place.x << " " << place.z;
            }
        }
    });
}

// Where grenades are soon after they were thrown far, from all over the level: before the smallest difference
// between two bounces has grown.
static std::vector<Vector3> ThrowGrenades(float reach) {
    const Ref<Object> flying = Assets::Load<Object>("Effects/FlyingGrenade");
    std::mt19937 random(3);
    const auto pick = [&](float low, float high) {
        return low + (high - low) * float(random() % 1000) / 1000;
    };
    std::vector<Ref<Object>> grenades;
    while (grenades.size() < 60) {
        const Vector3 above{pick(-reach, reach), 2.6f, pick(-reach, reach)};
        const auto ground = Physics::CastRay(above, -Vector3::Up, 3, Layers::MaskOf(Layers::Default));
        const Quaternion way = Quaternion::Euler({pick(-50, -15), pick(0, 360), 0});
        if (!ground || TouchesSomething(ground->point)) continue;
        const Ref<Object> grenade = flying->Clone();
        grenade->SetPosition(ground->point + Vector3::Up * 1.6f);
        grenade->Find<RigidBody>()->SetVelocity(way * Vector3::Forward * 18);
        grenades.push_back(grenade);
    }
    for (int i = 0; i < 40; ++i) Loop::Step(0.02f);
    std::vector<Vector3> places;
    for (const Ref<Object>& grenade : grenades) places.push_back(grenade->Position());
    return places;
}

// Unseen boxes keep dropped weapons from where nobody gets. Grenades fly over such places.
TEST(LevelContent, GrenadesBounceOffNothingUnseen) {
    InEachLevel([&](const Ref<LevelDefinition>& level) {
        const float reach = level->Schema().CameraSize() * 0.9f;
        const std::vector<Vector3> with = ThrowGrenades(reach);

        Scenes::Load(level->SceneName());
        Loop::Step(0.02f);
        int boxes = 0;
        for (const Ref<Collider>& collider : Scenes::FindComponents<Collider>()) {
            if (collider->GetObject().Layer() != Layers::OutOfReach) continue;
            collider->SetEnabled(false);
            ++boxes;
        }
        EXPECT_GT(boxes, 0);
        const std::vector<Vector3> without = ThrowGrenades(reach);
        for (size_t i = 0; i < with.size(); ++i)
            EXPECT_LT(Vector3::Distance(with[i], without[i]), 1) << with[i].x << " " << with[i].z;
    });
}

}  // namespace
}  // namespace game

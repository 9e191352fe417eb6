#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include <cmath>
#include <cstdio>
#include <random>
#include <set>
#include <utility>

#include "bots/walk_grid.h"
#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/graphics/render_target.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/platform/test_window.h"
#include "engine/render/camera.h"
#include "engine/render/draw_count.h"
#include "engine/render/mesh_renderer.h"
#include "matchdata/spawn_zone.h"
#include "modes/level_definition.h"
#include "player/occlusion/static_occlusion_camera.h"

namespace game {
namespace {

constexpr int viewsOfLevel = 60;

// What one camera sees.
struct Shot {
    std::vector<uint8_t> pixels;
    int triangles = 0;
    int calls = 0;
};

Shot Take(Camera& camera, const Ref<RenderTarget>& target) {
    const DrawCount before = DrawCount::LastFrame();
    camera.SetTarget(target);
    camera.Render();
    const DrawCount after = DrawCount::LastFrame();
    const Ref<Texture> picture = Texture::Make(target->Width(), target->Height(), false);
    target->Read(0, 0, target->Width(), target->Height(), *picture);
    return {{picture->Bytes().begin(), picture->Bytes().end()},
            after.triangles - before.triangles,
            after.calls - before.calls};
}

// Loads a level, and finds where players can walk there.
WalkGrid Enter(const LevelDefinition& level) {
    Scenes::Load(level.SceneName());
    Loop::Step(0.02f);
    Loop::Step(0.02f);
    std::vector<Vector3> starts;
    for (const Ref<SpawnZone>& zone : Scenes::FindComponents<SpawnZone>())
        starts.push_back(zone->GetObject().Position());
    return WalkGrid(starts);
}

// Wherever somebody walks, jumps or crouches, nothing that they would see is hidden.
TEST(LevelAreas, HideOnlyWhatNobodySees) {
    Client client;
    const Client::Scope scope(client);
    const TestWindow window(320, 180);
    for (const Ref<LevelDefinition>& level : Assets::LoadAll<LevelDefinition>("Levels")) {
        const WalkGrid grid = Enter(*level);
        const std::vector<Ref<MeshRenderer>> renderers = Scenes::FindComponents<MeshRenderer>();
        const Ref<Camera> eyes = Object::MakeWith<Camera>("Eyes");
        const Ref<Camera> witness = Object::MakeWith<Camera>("Witness", Ref<Object>(&eyes->GetObject()));
        eyes->GetObject().Add<StaticOcclusionCamera>();
        const Ref<RenderTarget> target = RenderTarget::Take(320, 180, true);

        std::mt19937 numbers(7);
        const auto between = [&](float low, float high) {
            return Lerp(low, high, float(numbers() & 0xFFFF) / 65535);
        };
        double triangles = 0, calls = 0, allTriangles = 0, allCalls = 0;
        int worst = 0, worstOfAll = 0;
        for (int i = 0; i < viewsOfLevel; ++i) {
            const Vector3 floor = grid.Nodes()[numbers() % grid.Nodes().size()].place;
            // Most stand; others jump or crouch.
            const float height = i % 4 ? 1.65f : between(0.8f, 2.7f);
            eyes->GetObject().SetPosition(floor +
                                          Vector3{between(-0.2f, 0.2f), height, between(-0.2f, 0.2f)});
            eyes->GetObject().SetAngles({between(-25, 25), between(0, 360), 0});
            const Shot seen = Take(*eyes, target);
            std::vector<Ref<MeshRenderer>> hidden;
            for (const Ref<MeshRenderer>& renderer : renderers) {
                if (!renderer->IsEnabled()) hidden.push_back(renderer);
            }
            for (const Ref<MeshRenderer>& renderer : hidden) renderer->SetEnabled(true);
            const Shot all = Take(*witness, target);
            for (const Ref<MeshRenderer>& renderer : hidden) renderer->SetEnabled(false);

            int different = 0;
            for (size_t at = 0; at < all.pixels.size(); at += 4)
                different += !std::equal(&all.pixels[at], &all.pixels[at] + 3, &seen.pixels[at]);
            const Vector3 place = eyes->GetObject().Position(), angles = eyes->GetObject().Angles();
            EXPECT_EQ(different, 0) << level->Name() << " " << place.x << " " << place.y << " " << place.z
                                    << " " << angles.x << " " << angles.y;
            triangles += seen.triangles, calls += seen.calls;
            allTriangles += all.triangles, allCalls += all.calls;
            worst = std::max(worst, seen.triangles), worstOfAll = std::max(worstOfAll, all.triangles);
        }
        std::printf("%s: %.0f of %.0f triangles, %.0f of %.0f calls; at most %d of %d triangles\n",
                    level->Name().c_str(), triangles / viewsOfLevel, allTriangles / viewsOfLevel,
                    calls / viewsOfLevel, allCalls / viewsOfLevel, worst, worstOfAll);
        EXPECT_LT(triangles, allTriangles * 0.9);
        target->GiveBack();
    }
}

// A phone's frame has room for 130 draw calls and 150,000 triangles. In a fight, people with their weapons and
// shadows need all that a level leaves.
TEST(LevelAreas, LeaveRoomForAFight) {
    constexpr int mostCalls = 95, mostTriangles = 56'000;
    constexpr float step = 4;
    Client client;
    const Client::Scope scope(client);
    const TestWindow window(320, 144);
    // Counted, and not drawn.
    glEnable(GL_RASTERIZER_DISCARD);
    for (const Ref<LevelDefinition>& level : Assets::LoadAll<LevelDefinition>("Levels")) {
        const WalkGrid grid = Enter(*level);
        const Ref<Camera> eyes = Object::MakeWith<Camera>("Eyes");
        eyes->GetObject().Add<StaticOcclusionCamera>();
        const Ref<RenderTarget> target = RenderTarget::Take(320, 144, true);
        eyes->SetTarget(target);
        int most = 0;
        std::set<std::pair<int, int>> seen;
        for (const WalkGrid::Node& node : grid.Nodes()) {
            const std::pair place(int(std::floor(node.place.x / step)), int(std::floor(node.place.z / step)));
            if (!seen.insert(place).second) continue;
            eyes->GetObject().SetPosition(node.place + Vector3::Up * 1.65f);
            for (float yaw = 0; yaw < 360; yaw += 45) {
                eyes->GetObject().SetAngles({0, yaw, 0});
                const DrawCount before = DrawCount::LastFrame();
                eyes->Render();
                const DrawCount after = DrawCount::LastFrame();
                const int calls = after.calls - before.calls, triangles = after.triangles - before.triangles;
                EXPECT_TRUE(calls <= mostCalls && triangles <= mostTriangles)
                    << level->Name() << " " << node.place.x << " " << node.place.y << " " << node.place.z
                    << " " << yaw << ": " << calls << " calls, " << triangles << " triangles";
                most = std::max(most, triangles);
            }
        }
        // The levels were drawn at all.
        EXPECT_GT(most, mostTriangles / 2) << level->Name();
        target->GiveBack();
    }
}

}  // namespace
}  // namespace game

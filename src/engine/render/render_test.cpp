#include <algorithm>
#include <map>

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/render/level_mesh.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/particle_system.h"

namespace game {
namespace {

class RenderTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
};

TEST_F(RenderTest, CamerasMapPointsBothWays) {
    Screen::SetSize(200, 100);
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    camera->SetFieldOfView(90);
    camera->GetObject().SetPosition({0, 5, 0});
    camera->GetObject().SetAngles({0, 90, 0});
    struct Case {
        Vector3 world, viewport;
    };
    // The camera looks along x, so that -z is to its right. Far things count like near ones.
    for (const Case& c : {Case{{10, 5, 0}, {0.5f, 0.5f, 10}},
                          {{10, 15, -20}, {1, 1, 10}},
                          {{4000, 1005, 0}, {0.5f, 0.625f, 4000}}}) {
        const Vector3 seen = camera->WorldToViewport(c.world);
        EXPECT_NEAR(Vector3::Distance(seen, c.viewport), 0, 1e-3f)
            << seen.x << " " << seen.y << " " << seen.z;
        EXPECT_NEAR(Vector3::Distance(camera->ViewportToWorld(c.viewport), c.world), 0, 2e-3f);
    }
    EXPECT_LT(camera->WorldToViewport({-1, 5, 0}).z, 0);
    EXPECT_NEAR(camera->WorldToScreen({10, 15, -20}).x, 200, 0.01f);
    const Ray ray = camera->RayThrough({1, 0.5f});
    EXPECT_EQ(ray.origin, Vector3(0, 5, 0));
    EXPECT_NEAR(ray.direction.z / ray.direction.x, -2, 1e-4f);

    const Ref<RenderTarget> target = RenderTarget::Take(30, 30, true);
    camera->SetTarget(target);
    EXPECT_EQ(camera->Aspect(), 1);
}

TEST_F(RenderTest, OnlyWhatLiesWhollyBehindAPlaneIsOutside) {
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    camera->SetFarPlane(100);
    struct Case {
        Vector3 centre;
        float half;
        bool inside;
    };
    for (const Case& c : {Case{{0, 0, 10}, 1, true},
                          {{0, 0, -2}, 1, false},
                          {{0, 0, -2}, 3, true},
                          {{0, 20, 10}, 1, false},
                          {{0, 0, 120}, 1, false},
                          {{50, 0, 10}, 50, true}}) {
        EXPECT_EQ(camera->GetFrustum().Touches({c.centre, {c.half, c.half, c.half}}), c.inside)
            << c.centre.x << " " << c.centre.z;
    }
}

TEST_F(RenderTest, TheMainCameraIsTheOneThatIsThere) {
    EXPECT_FALSE(Camera::Main());
    const Ref<Camera> first = Object::MakeWith<Camera>("First");
    first->GetObject().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(), first);
    Object::DestroyNow(Ref<Object>(&first->GetObject()));
    const Ref<Camera> second = Object::MakeWith<Camera>("Second");
    second->GetObject().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(), second);
}

TEST_F(RenderTest, ARendererHasMeshAndMaterialOfItsOwnOnlyWhenAsked) {
    const Ref<Mesh> mesh = MakeRef<Mesh>();
    mesh->SetVertices({{0, 0, 0}, {0, 1, 0}, {2, 0, 0}});
    mesh->SetTriangles({0, 1, 2, 7, 8, 9});
    mesh->RecalculateBounds();
    const Ref<Material> material = MakeRef<Material>();
    const Ref<MeshRenderer> a = Object::MakeWith<MeshRenderer>("A");
    const Ref<MeshRenderer> b = Object::MakeWith<MeshRenderer>("B");
    for (const Ref<MeshRenderer>& renderer : {a, b}) {
        renderer->GetObject().Add<MeshFilter>()->SetSharedMesh(mesh);
        renderer->SetSharedMaterial(material);
    }
    a->OwnMaterial()->SetTint(Colour::Black);
    a->OwnMaterial()->SetVector("_Parameter", {1, 2, 3, 4});
    EXPECT_EQ(b->SharedMaterial(), material);
    EXPECT_EQ(material->Tint(), Colour::White);
    EXPECT_EQ(a->SharedMaterial()->GetVector("_Parameter"), (Vector4{1, 2, 3, 4}));
    a->Find<MeshFilter>()->OwnMesh()->SetVertices({});
    EXPECT_EQ(b->ShownMesh()->Vertices().size(), 3u);
    EXPECT_EQ(a->Find<MeshFilter>()->OwnMesh(), a->ShownMesh());

    b->GetObject().SetPosition({10, 0, 0});
    b->GetObject().SetAngles({0, 90, 0});
    EXPECT_NEAR(b->Bounds().centre.z, -1, 1e-5f);
    EXPECT_NEAR(b->Bounds().halfSize.z, 1, 1e-5f);
    EXPECT_THROW(Material::Make(nullptr), ArgumentException);
}

TEST_F(RenderTest, ParticlesOfATreePlayTogetherAndDieOut) {
    const Ref<ParticleSystem> root = Object::MakeWith<ParticleSystem>("Root");
    const Ref<ParticleSystem> child =
        Object::MakeWith<ParticleSystem>("Child", Ref<Object>(&root->GetObject()));
    root->Clear();
    Loop::Step(0.1f);
    EXPECT_FALSE(root->IsPlaying());
    root->Play();
    for (int i = 0; i < 3; ++i) Loop::Step(0.1f);
    EXPECT_TRUE(root->IsPlaying() && child->IsPlaying());
    root->Stop();
    Loop::Step(0.1f);
    EXPECT_TRUE(root->IsPlaying());
    for (int i = 0; i < 12; ++i) Loop::Step(0.1f);
    EXPECT_FALSE(root->IsPlaying() || child->IsPlaying());

    // The copy plays as soon as it is there; stopped in the same frame it has never been seen.
    const Ref<ParticleSystem> copy = root->GetObject().Clone()->Find<ParticleSystem>();
    EXPECT_TRUE(copy->IsPlaying());
    copy->Stop();
    Loop::Step(0.1f);
    EXPECT_FALSE(copy->IsPlaying());
}

TEST_F(RenderTest, ALevelIsBrightInTheOpenAndDarkUnderARoof) {
    const Ref<LevelMesh> level = MakeRef<LevelMesh>();
    LevelMesh::Block ground, roof;
    ground.position = {0, -0.5f, 0};
    ground.size = {20, 1, 20};
    roof.position = {-5, 3, 0};
    roof.size = {10, 0.5f, 20};
    level->SetBlocks({ground, roof});
    const SolidTree solids({{ground.position, ground.size / 2, {}}, {roof.position, roof.size / 2, {}}});
    const std::string seen = level->FindSeenSides(solids, LightRays(Vector3::Up));
    std::string_view rest = seen;
    level->Build(rest);
    EXPECT_TRUE(rest.empty());
    level->SetLight(level->WorkOutLight(solids, LightRays(Vector3::Up)));
    const std::vector<Vector3>& vertices = level->Vertices();
    for (size_t i = 0; i < vertices.size(); ++i) {
        if (level->Normals()[i].y < 0.5f || vertices[i].y != 0) continue;
        const Vector2 at = level->LightCoordinates()[i] *
                           Vector2{float(level->Light()->Width()), float(level->Light()->Height())};
        const Colour light = level->Light()->Pixel(int(at.x), int(at.y));
        EXPECT_EQ(light.r, vertices[i].x > 0 ? 1 : 0);
        if (vertices[i].x > 0) EXPECT_GT(light.g, 0.95f);
        if (vertices[i].x < 0) EXPECT_LT(light.g, 0.95f);
    }
    EXPECT_TRUE(solids.Blocks({-5, 0.1f, 0}, Vector3::Up, 5));
    EXPECT_FALSE(solids.Blocks({-5, 0.1f, 0}, Vector3::Up, 2));
    EXPECT_NEAR(solids.Look({-5, 0.1f, 0}, Vector3::Up, 5).distance, 2.65f, 1e-4f);
}

TEST_F(RenderTest, LampsLightWhatTheyReach) {
    const SolidTree wall({{{2, 1, 0}, {0.1f, 1, 2}, {}}});
    const LightRays dark(Vector3::Up), lit(Vector3::Up, {{{0, 2, 0}, {1, 0.7f, 0.3f, 1}}});
    const auto gained = [&](Vector3 place) {
        return lit.At(wall, place, Vector3::Up).red - dark.At(wall, place, Vector3::Up).red;
    };
    EXPECT_GT(gained({0, 0, 0}), 2 * gained({0, 0, 2.5f}));
    EXPECT_GT(gained({0, 0, 2.5f}), 0);
    EXPECT_EQ(gained({2.5f, 0, 0}), 0);
    EXPECT_EQ(gained({0, 0, 9}), 0);
    const LightShares warm = lit.At(wall, {0, 1, 0}), cold = dark.At(wall, {0, 1, 0});
    EXPECT_GT(warm.red - cold.red, 2 * (warm.blue - cold.blue));
}

TEST_F(RenderTest, ASheetLiesInTheShadeOfWhatStandsOverIt) {
    // A hill that falls off to both sides, under half a roof.
    LevelMesh::Sheet hill;
    hill.columns = 5;
    hill.colours = {Colour::White};
    for (const float z : {-3.0f, 0.0f, 3.0f}) {
        for (const float x : {-8.0f, -4.0f, 0.0f, 4.0f, 8.0f})
            hill.points.push_back({x, z == 0 ? 1.0f : 0.0f, z});
    }
    const Ref<LevelMesh> level = MakeRef<LevelMesh>();
    level->SetBlocks({}, {hill});
    const SolidTree roof({{{-5, 4, 0}, {5, 0.5f, 10}, {}}});
    const std::string seen = level->FindSeenSides(roof, LightRays(Vector3::Up));
    std::string_view rest = seen;
    level->Build(rest);
    EXPECT_TRUE(rest.empty());
    EXPECT_EQ(level->Triangles().size(), 8u * 2 * 3);
    level->SetLight(level->WorkOutLight(roof, LightRays(Vector3::Up)));
    for (size_t i = 0; i < level->Vertices().size(); ++i) {
        const Vector3 place = level->Vertices()[i], normal = level->Normals()[i];
        EXPECT_GT(normal.y, 0.9f);
        EXPECT_GE(normal.z * place.z, 0);
        if (place.x == 0) continue;
        const Vector2 at = level->LightCoordinates()[i] *
                           Vector2{float(level->Light()->Width()), float(level->Light()->Height())};
        EXPECT_EQ(level->Light()->Pixel(int(at.x), int(at.y)).r, place.x > 0 ? 1 : 0) << place.x;
    }
}

TEST_F(RenderTest, RockHasOneTextureAcrossItsSheets) {
    // Two pieces of a cliff with a common edge, whose points lie differently.
    LevelMesh::Sheet left, right;
    left.runsOn = right.runsOn = true;
    left.colours = right.colours = {Colour::White};
    left.points = {{-5, 0, 0}, {0, 0, 0}, {-5, 4, 1}, {0, 4, 0}};
    right.points = {{0, 0, 0}, {2, 0, 0}, {0, 4, 0}, {2, 4, 0.5f}};
    const Ref<LevelMesh> level = MakeRef<LevelMesh>();
    level->SetBlocks({}, {left, right});
    const std::string seen = level->FindSeenSides(SolidTree({}), LightRays(Vector3::Up));
    std::string_view rest = seen;
    level->Build(rest);
    std::map<float, std::vector<Vector2>> edge;
    for (size_t i = 0; i < level->Vertices().size(); ++i) {
        if (level->Vertices()[i].x == 0) edge[level->Vertices()[i].y].push_back(level->Coordinates()[i]);
    }
    ASSERT_EQ(edge.size(), 2u);
    for (const auto& [height, places] : edge) {
        ASSERT_EQ(places.size(), 2u);
        EXPECT_LT((places[0] - places[1]).Length(), 1e-4f) << height;
    }
    EXPECT_GT((edge[4][0] - edge[0][0]).Length(), 1);
}

TEST_F(RenderTest, SmallPartsOfALevelAreLeftOutFromAfar) {
    const Ref<LevelMesh> level = MakeRef<LevelMesh>();
    LevelMesh::Block wall, bolt, cable;
    wall.size = {4, 4, 0.3f};
    bolt.position = {0, 0, -0.2f};
    bolt.size = {0.05f, 0.05f, 0.05f};
    cable.position = {0, 3, 0};
    cable.size = {20, 0.03f, 0.03f};
    level->SetBlocks({bolt, wall, cable});
    const std::string sides = level->FindSeenSides(SolidTree({}), LightRays(Vector3::Up));
    std::string_view rest = sides;
    level->Build(rest);
    const auto seen = [&](float distance, float halfHeight) {
        std::vector<LevelMesh::Range> ranges;
        level->ListRanges(ranges, {0, 0, -distance}, halfHeight, nullptr);
        std::vector<int32_t> indices;
        for (const auto [begin, end] : ranges) {
            indices.insert(indices.end(), level->Triangles().begin() + begin,
                           level->Triangles().begin() + end);
        }
        return indices;
    };
    const auto count = [&](float distance, float halfHeight) {
        return int(seen(distance, halfHeight).size());
    };
    const auto tallest = [&](float distance) {
        float found = 0;
        for (const int32_t index : seen(distance, 0.55f)) found = std::max(found, level->Vertices()[index].y);
        return found;
    };
    const int all = int(level->Triangles().size());
    EXPECT_EQ(count(2, 0.55f), all);
    EXPECT_LT(count(40, 0.55f), all);
    EXPECT_GT(tallest(40), 3);
    // A telescopic sight brings them back.
    EXPECT_EQ(count(40, 0.05f), all);
    EXPECT_FLOAT_EQ(tallest(500), 2);
}

}  // namespace
}  // namespace game

#include <gtest/gtest.h>

#include <algorithm>

#include "core/world/main_camera.h"
#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/physics/layers.h"
#include "engine/platform/test_window.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_filter.h"
#include "engine/render/mesh_renderer.h"
#include "engine/sound/heard_sounds.h"
#include "engine/sound/sound.h"
#include "player/effects/bullet_trace_emitter.h"
#include "player/effects/bullet_tracer.h"
#include "player/effects/character_impacts_emitter.h"
#include "player/effects/decals_drawer.h"
#include "player/effects/effects_emitters.h"
#include "player/effects/muzzle_flash_emitter.h"
#include "player/effects/surface_impacts_emitter.h"
#include "player/occlusion/occluder.h"
#include "player/occlusion/occlusion_camera.h"
#include "player/view_mode.h"

namespace game {
namespace {

// The game's own effects, around a camera at the origin that looks along z.
class EffectsTest : public testing::Test {
protected:
    EffectsTest() {
        SetDetail(QualityLevel::VeryLow);
        camera->GetObject().Add<MainCamera>();
        camera->GetObject().Add<OcclusionCamera>();
        for (const char* bank : {"Game", "Weapons"}) Sound::LoadBank(bank);
        EffectsEmitters::Init(camera);
    }
    static void SetDetail(QualityLevel level) {
        VideoSettings settings = *VideoSettingsManager::Instance()->Settings();
        settings.EffectDetail = level;
        Object::MakeWith<Camera>("saver")->StartRoutine(
            VideoSettingsManager::Instance()->Save(std::make_shared<VideoSettings>(settings)));
    }
    // Effects of an emitter that can be seen now.
    template <class T>
    static int Playing(T& emitter) {
        const auto& all = emitter.GetObject().Children();
        return int(std::count_if(all.begin(), all.end(), [](const Ref<Object>& effect) {
            return effect->template Find<ParticleSystem>()->IsPlaying();
        }));
    }
    static int Holes() {
        Loop::Step(0.001f);
        const Object& drawer = BulletImpactsDecalsDrawer::Instance()->GetObject();
        const std::vector<int32_t>& triangles = drawer.Find<MeshFilter>()->SharedMesh()->Triangles();
        return int(triangles.size() - std::count(triangles.begin(), triangles.end(), 0)) / 6 +
               (triangles[1] != 0);
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    HeardSounds ears;
    const Ref<Camera> camera = Object::MakeWith<Camera>("camera");
    SurfaceImpactsEmitter& impacts = *SurfaceImpactsEmitter::Instance();
    BulletTraceEmitter& traces = *BulletTraceEmitter::Instance();
};

TEST_F(EffectsTest, OwnBulletsMarkAllSurfacesButMakeDustAndNoiseOnce) {
    const std::vector<SurfaceHitMessage> hits{{{0, 0, 7}, {0, 0, -1}, SurfaceType::Glass},
                                              {{0, 0, 7.5f}, {0, 0, -1}, SurfaceType::MetalGrate},
                                              {{0, 0, 9}, {0, 0, -1}, SurfaceType::Wood}};
    impacts.Emit(WeaponId::AKR, hits, ViewMode::FPS, 1);
    EXPECT_EQ(Playing(impacts), 1);
    EXPECT_EQ(Holes(), 2);
    EXPECT_EQ(ears.Take(), "Bullet surface_type=5 team_enemy=1 @0,0,7; ");

    // A knife leaves no hole, and is heard further.
    impacts.Emit(WeaponId::Knife, {{{0, 0, 11}, {0, 0, -1}, SurfaceType::Metal}}, ViewMode::FPS, 0);
    impacts.Emit(WeaponId::AKR, {{{0, 0, 11}, {0, 0, -1}, SurfaceType::Unknown}}, ViewMode::FPS, 0);
    EXPECT_EQ(ears.Take(), "Knife surface_type=3 @0,0,11; ");
    EXPECT_EQ(Holes(), 2);
    EXPECT_EQ(Playing(impacts), 2);
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(EffectsTest, ImpactsOfOthersCountAsFarAsTheyCanBeSeen) {
    const Ref<Object> box = Object::Make("box");
    box->SetPosition({0, 0, 4});
    box->Add<Occluder>();
    impacts.Emit(WeaponId::AKR, {{{0, 0, 6}, {0, 0, -1}, SurfaceType::Plaster}}, ViewMode::TPS, 1);
    EXPECT_EQ(Holes() + Playing(impacts), 0);
    EXPECT_EQ(ears.Take(), "");
    impacts.Emit(WeaponId::AKR, {{{0, 0, -6}, {0, 0, 1}, SurfaceType::Plaster}}, ViewMode::TPS, 1);
    EXPECT_EQ(Playing(impacts), 0);
    EXPECT_EQ(Holes(), 1);
    EXPECT_EQ(ears.Take(), "Bullet team_enemy=1 @0,0,-6; ");
}

TEST_F(EffectsTest, EffectsOfOthersGiveWayFirst) {
    const int most = Playing(impacts) + 5;
    const auto emit = [&](float x, SurfaceType surface, ViewMode view) {
        impacts.EmitParticles({{x, 0, 5}, {0, 0, -1}, surface}, view);
    };
    emit(-1, SurfaceType::Wood, ViewMode::FPS);
    emit(-2, SurfaceType::Metal, ViewMode::TPS);
    for (int i = 0; i < most; ++i) emit(float(i), SurfaceType::Brick, ViewMode::FPS);
    // The one of others has gone, then the oldest own one.
    std::vector<float> places;
    for (const Ref<Object>& effect : impacts.GetObject().Children()) {
        if (effect->Find<ParticleSystem>()->IsPlaying()) places.push_back(effect->Position().x);
    }
    EXPECT_EQ(places, (std::vector<float>{0, 1, 2, 3, 4}));
    for (int i = 0; i < 150; ++i) Loop::Step(0.02f);
    EXPECT_EQ(Playing(impacts), 0);

    SetDetail(QualityLevel::Disabled);
    Loop::Step(0.02f);
    emit(0, SurfaceType::Wood, ViewMode::FPS);
    impacts.Emit(WeaponId::AKR, {{{0, 0, 5}, {0, 0, -1}, SurfaceType::Wood}}, ViewMode::FPS, 0);
    EXPECT_EQ(impacts.GetObject().ChildCount(), 0);
    EXPECT_EQ(ears.Take(), "");
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(EffectsTest, TheOldestHoleMakesRoom) {
    DecalMesh decals;
    const Ref<Sprite> sprite = Sprite::Make(nullptr);
    decals.Add({}, Vector3::Up, {1, 1}, *sprite);
    decals.Resize(2);
    for (float x = 0; x < 3; ++x) decals.Add({x * 10, 0, 0}, Vector3::Up, {2, 4}, *sprite);
    decals.Update();
    const std::vector<Vector3>& corners = decals.GetMesh()->Vertices();
    EXPECT_FLOAT_EQ(corners[0].x + corners[2].x, 40);
    EXPECT_FLOAT_EQ(corners[4].x + corners[6].x, 20);
    // Flat on the ground, a hair above it.
    EXPECT_NEAR(corners[0].y, 0.001f, 1e-6f);
    EXPECT_NEAR(corners[2].y, 0.001f, 1e-6f);
    EXPECT_FLOAT_EQ(Vector3::Distance(corners[0], corners[2]), std::sqrt(20.0f));
    decals.Clear();
    EXPECT_EQ(decals.GetMesh()->Vertices()[0], Vector3::Zero);
}

TEST_F(EffectsTest, TracersFlyToTheEndOfTheirWay) {
    const auto fly = [&](float x, float length) {
        traces.Emit({x, 5, 0}, {x, 5, length}, BulletTraceType::Rifle, true, false, 1);
    };
    const auto flying = [&] {
        std::string places;
        for (const Ref<Object>& tracer : traces.GetObject().Children()) {
            if (tracer->Find<BulletTracer>()->IsFlying())
                places += std::to_string(int(tracer->Position().x)) + " ";
        }
        return places;
    };
    fly(1, 0.5f);
    fly(1, 0);
    EXPECT_EQ(flying(), "");
    for (int i = 1; i <= 8; ++i) fly(float(i), 100);
    // There are six. When all are on their way, the first one is taken again and again.
    EXPECT_EQ(flying(), "8 6 1 2 3 4 ");
    for (int i = 0; i < 20; ++i) Loop::Step(0.02f);
    EXPECT_NE(flying(), "");
    for (int i = 0; i < 15; ++i) Loop::Step(0.02f);
    EXPECT_EQ(flying(), "");
}

TEST_F(EffectsTest, BulletsThatPassCloseAreHeardWhereTheyAreNearest) {
    const auto fly = [&](Vector3 from, Vector3 to, bool isThirdPerson = true) {
        traces.Emit(from, to, BulletTraceType::Rifle, isThirdPerson, false, 1);
        return ears.Take();
    };
    EXPECT_EQ(fly({1, 0, 30}, {1, 0, -30}), "FlyBy team_enemy=1 @1,0,0; ");
    EXPECT_EQ(fly({3, 0, 30}, {3, 0, -30}), "");
    EXPECT_EQ(fly({1, 0, 30}, {1, 0, -30}, false), "");
    // It ends beside the ear.
    EXPECT_EQ(fly({0, 0, 30}, {0, 0, 0.4f}), "FlyBy team_enemy=1 @0,0,1; ");
}

TEST_F(EffectsTest, FlashesOfTheOwnGunAreDrawnWithIt) {
    const Ref<Object> muzzle = Object::Make("muzzle");
    muzzle->SetPosition({1, 2, 3});
    muzzle->SetLocalScale({2, 2, 2});
    MuzzleFlashEmitter& flashes = *MuzzleFlashEmitter::Instance();
    flashes.Emit(MuzzleFlashType::SniperType1, *muzzle, true);
    flashes.Emit(MuzzleFlashType::None, *muzzle, true);
    EXPECT_EQ(Playing(flashes), 1);
    for (const Ref<Object>& flash : flashes.GetObject().Children()) {
        if (!flash->Find<ParticleSystem>()->IsPlaying()) continue;
        EXPECT_EQ(flash->Name(), "SniperType1Fps");
        EXPECT_EQ(flash->Position(), muzzle->Position());
        EXPECT_EQ(flash->Scale(), muzzle->Scale());
        EXPECT_EQ(flash->Layer(), Layers::FirstPerson);
        EXPECT_EQ(flash->Child(0)->Layer(), Layers::FirstPerson);
    }
    const MuzzleFlashKey key{MuzzleFlashType::SniperType1, true};
    EXPECT_EQ(key.ToString(), "Type: SniperType1, IsFps: True");
    EXPECT_EQ(key.GetHashCode(), 1190);
}

TEST(MuzzleFlash, OfOthersIsSeenFromAfarAndTellsTheGun) {
    Client client;
    Client::Scope scope(client);
    TestWindow window{64, 720};
    const Ref<Camera> camera = Object::MakeWith<Camera>("camera");
    camera->GetObject().SetTag("MainCamera");
    camera->SetBackground(CameraBackground::Colour);
    MuzzleFlashEmitter::Instance()->Init();
    // How many pixels shine.
    const auto seen = [&](const std::string& gun, MuzzleFlashType type) {
        const Ref<Object> model = Assets::Load<Object>("Weapons/" + gun + "/" + gun + "_Model")->Clone();
        const Ref<Object> muzzle = model->FindDeep("MuzzlePoint");
        muzzle->SetParent(nullptr);
        Object::DestroyNow(model);
        muzzle->SetPosition({0, 0, 40});
        muzzle->SetAngles({0, 180, 0});
        // The last one is gone.
        Loop::Step(1);
        MuzzleFlashEmitter::Instance()->Emit(type, *muzzle, false);
        Loop::Step(0.001f);
        const Ref<Texture> picture = Screen::Capture();
        int count = 0;
        for (int y = 0; y < picture->Height(); ++y)
            for (int x = 0; x < picture->Width(); ++x) count += picture->Pixel(x, y).r > 0.8f;
        return count;
    };
    const int rifle = seen("AKR", MuzzleFlashType::SniperType1);
    EXPECT_GT(rifle, 15);
    EXPECT_GT(seen("G22", MuzzleFlashType::PistolType1), 10);
    for (const char* strong : {"SM1014", "AWM"})
        EXPECT_GT(seen(strong, MuzzleFlashType::SniperType1), rifle * 4 / 3) << strong;
}

}  // namespace
}  // namespace game

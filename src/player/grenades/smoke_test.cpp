#include <gtest/gtest.h>

#include <cmath>

#include "engine/assets/assets.h"
#include "engine/graphics/render_target.h"
#include "engine/objects/loop.h"
#include "engine/platform/test_window.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/particle_system.h"
#include "settings/video_settings_manager.h"

namespace game {
namespace {

// A cloud of smoke in the open, and somebody who stands in it or behind it.
class SmokeTest : public testing::Test {
protected:
    SmokeTest() {
        Object::MakeWith<Light>("Sun")->GetObject().SetAngles({45, 40, 0});
        camera->SetFieldOfView(14);
        cloud->SetAngles({-90, 0, 0});
    }
    static void SetAllDetails(QualityLevel level) {
        const auto settings = std::make_shared<VideoSettings>();
        settings->ShaderDetail = settings->ModelDetail = settings->TextureDetail = settings->EffectDetail =
            level;
        Object::MakeWith<Camera>("Saver")->StartRoutine(VideoSettingsManager::Instance()->Save(settings));
    }
    Ref<Texture> Photograph(bool withPerson) {
        person->SetActive(withPerson);
        const Ref<RenderTarget> target = RenderTarget::Take(60, 60, true);
        camera->SetTarget(target);
        camera->Render();
        camera->SetTarget(nullptr);
        const Ref<Texture> picture = Texture::Make(60, 60, false);
        target->Read(0, 0, 60, 60, *picture);
        target->GiveBack();
        return picture;
    }
    // How much the person changes the picture.
    float Seen() {
        const Ref<Texture> with = Photograph(true), without = Photograph(false);
        float sum = 0;
        for (size_t i = 0; i < with->Bytes().size(); ++i)
            sum += std::abs(float(with->Bytes()[i]) - float(without->Bytes()[i]));
        return sum;
    }
    // The share of them that the cloud hides from all sides. Where they stand is seen from its middle by who looks.
    float Hidden(float right, float behind) {
        float veiled = 0, clear = 0;
        for (int yaw = 0; yaw < 360; yaw += 60) {
            const Quaternion turn = Quaternion::Euler(0, float(yaw), 0);
            person->SetPosition(turn * Vector3{right, 0, behind});
            camera->GetObject().SetPosition(turn * Vector3{0, 1.6f, -11});
            camera->GetObject().LookAt(person->Position() + Vector3::Up);
            veiled += Seen();
            cloud->SetActive(false);
            clear += Seen();
            cloud->SetActive(true);
        }
        return 1 - veiled / clear;
    }

    Client client;
    Client::Scope scope{client};
    TestWindow window{60, 60};
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    const Ref<Object> person = Assets::Load<Object>("Characters/Tr/Sand")->Clone();
    const Ref<Object> cloud = Assets::Load<Object>("Effects/Smoke")->Clone();
};

TEST_F(SmokeTest, HidesPeopleOnAllSettingsAlike) {
    cloud->Find<ParticleSystem>()->Play();
    float age = 0;
    for (const float next : {1.0f, 4.0f, 9.0f, 14.0f}) {
        for (; age < next; age += 0.05f) Loop::Step(0.05f);
        SetAllDetails(QualityLevel::VeryLow);
        // In its nearer half, where it is thinnest, and behind it.
        const float within = Hidden(2, -1), behind = Hidden(2, 5);
        EXPECT_GT(within, 0.92f) << next;
        EXPECT_GT(behind, 0.999f) << next;
        SetAllDetails(QualityLevel::VeryHigh);
        EXPECT_NEAR(Hidden(2, -1), within, 0.01f) << next;
        EXPECT_NEAR(Hidden(2, 5), behind, 0.001f) << next;
    }
}

TEST_F(SmokeTest, HidesWhoStandsAtAWallAndNobodyBehindIt) {
    constexpr float away = 1;
    const FlatPictures::Plane wall{{0, 0, away}, {0, 0, -1}}, other{{away, 0, 0}, {-1, 0, 0}};
    const Ref<ParticleSystem> smoke = cloud->Find<ParticleSystem>();
    for (const bool isCorner : {false, true}) {
        smoke->Clear();
        smoke->SetWalls([=](Vector3, Vector3 to) { return isCorner && to.x > to.z ? other : wall; });
        smoke->Play();
        for (float age = 0; age < 4; age += 0.05f) Loop::Step(0.05f);
        // By somebody who looks along the wall.
        const auto isHidden = [&](float beside) {
            person->SetPosition({away / 2, 0, away + beside});
            camera->GetObject().SetPosition({-11, 1.6f, away + beside});
            camera->GetObject().LookAt(person->Position() + Vector3::Up);
            cloud->SetActive(true);
            const float veiled = Seen();
            cloud->SetActive(false);
            const float clear = Seen();
            cloud->SetActive(true);
            return 1 - veiled / clear;
        };
        EXPECT_GT(isHidden(-0.45f), 0.95f) << isCorner;
        EXPECT_LT(isHidden(isCorner ? 1.0f : 0.6f), 0.2f) << isCorner;
    }
}

}  // namespace
}  // namespace game

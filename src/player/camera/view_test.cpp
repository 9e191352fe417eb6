#include <gtest/gtest.h>

#include <cmath>

#include "engine/maths/maths.h"
#include "engine/render/mesh_renderer.h"
#include "engine/sound/sound.h"
#include "engine/widgets/image.h"
#include "player/aim/aim_controller.h"
#include "player/camera/arms_animation_controller.h"
#include "player/camera/kill_camera.h"
#include "player/camera/player_main_camera.h"
#include "player/hits/hits_message.h"
#include "player/movement/test_walker.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_trash.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"
#include "settings/game_settings_manager.h"

namespace game {
namespace {

Vector3 Ahead(const AimController& aim) {
    return Quaternion::Euler(aim.GetRotation()) * Vector3::Forward;
}

TEST(View, FollowsTheHandWithinTheFrame) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    const auto turn = [&](Vector2 by) {
        players.inputs["ann"].AimDelta = by;
        players.room.Frame();
        players.inputs["ann"].AimDelta = {};
        return players.As("ann", [&] { return players.Find("ann")->MainCameraHolder()->Angles(); });
    };
    const Vector3 up = turn({20, 30});
    EXPECT_NEAR(up.x, 340, 0.01f);
    EXPECT_NEAR(up.y, 30, 0.01f);
    // Nobody looks over their own back.
    EXPECT_NEAR(turn({500, -60}).x, 280, 0.01f);
    EXPECT_NEAR(turn({}).y, 330, 0.01f);
}

TEST(View, FollowsAKerbWithinATenthOfASecond) {
    TestPlayers players;
    players.prepareWorld = [] {
        const Ref<BoxCollider> kerb = Object::MakeWith<BoxCollider>("kerb");
        kerb->GetObject().SetPosition({0, 0.15f, 6});
        kerb->SetSize({4, 0.3f, 8});
    };
    players.Add("ann", Team::Ct, {});
    players.As("ann", [&] { players.Find("ann")->SetFPSView(); });
    players.inputs["ann"].Vertical = 1;
    players.Run(0.2f);
    const auto heights = [&] {
        return players.As("ann", [&] {
            const PlayerController& ann = *players.Find("ann");
            return Vector2{ann.Transform().Position().y, ann.MainCameraHolder()->Position().y};
        });
    };
    const Vector2 before = heights();
    float last = before.y;
    int behind = 0;
    for (int i = 0; i < 60; ++i) {
        players.room.Frame();
        const Vector2 now = heights();
        EXPECT_LT(now.y - last, 0.06f) << "frame " << i;
        last = now.y;
        behind += now.x - before.x > 0.01f && now.y - before.y < 0.29f;
    }
    EXPECT_NEAR(last - before.y, 0.3f, 0.01f);
    EXPECT_LE(behind, 7);
}

TEST(View, OthersSeeAWeaponPointWhereItsHolderLooks) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.Add("bob", Team::Tr, {3, 0, 0});
    players.As("ann", [&] {
        players.Find("ann")->WeaponryController()->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
    });
    for (const bool crouched : {false, true}) {
        players.inputs["ann"].Crouch = crouched;
        players.Run(1);
        for (const float up : {40.0f, -80.0f, 40.0f}) {
            players.inputs["ann"].AimDelta = {up, 25};
            players.room.Frame();
            players.inputs["ann"].AimDelta = {};
            players.Run(1.2f);
            for (const char* viewer : {"ann", "bob"}) {
                players.As(viewer, [&] {
                    const Ref<PlayerController> ann = players.Find("ann");
                    const Vector3 gun = ann->WeaponryController()->CurrentWeapon()->GetObject().Forward();
                    EXPECT_LT(Vector3::Angle(gun, Ahead(*ann->AimController())), 2)
                        << viewer << (crouched ? " crouched " : " standing ") << up;
                });
            }
        }
    }
}

TEST(View, CanBeAnothersThroughTheirEyes) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.Add("bob", Team::Tr, {3, 0, 0});
    players.As("ann", [&] {
        players.Find("ann")->WeaponryController()->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
    });
    players.As("bob", [&] {
        players.Find("ann")->SetMainCamera(Camera::Main());
        players.Find("ann")->SetFPSView();
    });
    players.inputs["ann"].AimDelta = {20, 30};
    players.room.Frame();
    players.inputs["ann"].AimDelta = {};
    players.inputs["ann"].Crouch = true;
    players.Run(1);
    players.As("bob", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        const Object& eyes = Camera::Main()->GetObject();
        EXPECT_LT(Vector3::Angle(eyes.Forward(), Ahead(*ann->AimController())), 0.1f);
        EXPECT_NEAR(eyes.Angles().y, 30, 0.1f);
        EXPECT_NEAR(eyes.Position().y, 1.16f, 0.02f);
        // Arms and weapon are before these eyes. They are drawn from a little further ahead.
        EXPECT_LT(Vector3::Distance(ann->FpsCameraHolder()->Position(), eyes.Position()), 0.12f);
        const Vector3 gun = ann->WeaponryController()->CurrentWeapon()->GetObject().Position();
        EXPECT_GT(Vector3::Dot(gun - eyes.Position(), eyes.Forward()), 0.1f);
    });
}

TEST(View, OfAnotherWidthHasTheWeaponTakenOutAgain) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.As("ann", [&] {
        players.Find("ann")->SetFPSView();
        players.Find("ann")->SetFpsCamera(Object::MakeWith<Camera>("hands"));
    });
    const auto isTakenOut = [&](FieldOfViewType width) {
        players.As("ann", [&] {
            const auto settings = std::make_shared<GameSettings>();
            settings->FieldOfViewType = width;
            GameSettingsManager::Instance()->SettingsChanged(settings);
        });
        const bool areHandsHidden =
            players.As("ann", [&] { return !players.Find("ann")->FpsCamera()->IsEnabled(); });
        players.Run(1);
        return areHandsHidden;
    };
    players.Run(1);
    EXPECT_FALSE(isTakenOut(FieldOfViewType::Standard));
    EXPECT_TRUE(isTakenOut(FieldOfViewType::Classic));
    EXPECT_FALSE(isTakenOut(FieldOfViewType::Classic));
}

// Bodies that nobody sees are kept somewhere in the level.
TEST(View, ShowsTheShadeOfThoseAloneWhoAreSeen) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.Add("bob", Team::Tr, {3, 0, 0});
    players.As("ann", [&] {
        const auto isSeen = [](const Object& root) {
            const Ref<Object> shade = root.FindDeep("Shade");
            return shade && shade->IsActive() && shade->Find<MeshRenderer>()->IsEnabled();
        };
        players.Find("ann")->SetFPSView();
        EXPECT_TRUE(isSeen(players.Find("bob")->GetObject()));
        const Object& kept = PlayerTrash::Instance()->GetObject();
        ASSERT_TRUE(kept.FindDeep("Shade"));
        EXPECT_FALSE(isSeen(kept));
        players.Find("ann")->SetTPSView();
        EXPECT_TRUE(isSeen(players.Find("ann")->GetObject()));
    });
}

TEST(View, KnowsFromWhereAHitCame) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {}, 90);
    players.As("ann", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        ann->SetMainCamera(Camera::Main());
        // She looks along x. From the front, her right, from behind and her left.
        const Vector3 ways[] = {{-1, 0.2f, 0.1f}, {0.1f, 0, 1}, {1, 0, 0}, {0, 0, -1}};
        for (int direction = 0; direction < 4; ++direction) {
            HitsMessage hits;
            hits.direction = ways[direction];
            PlayerMainCamera::Instance()->PlayHitShake(hits);
            EXPECT_EQ(ann->MainCamera()->GetObject().Find<Animator>()->GetInteger("Direction"), direction);
        }
        for (int frame = 0; frame < 3; ++frame) Loop::Step(0.02f);
        EXPECT_GT(Vector3::Angle(Camera::Main()->GetObject().Forward(), Vector3::Right), 0.5f);
    });
}

TEST(View, OfADeathEndsWithAPictureOfTheKiller) {
    Client client;
    Client::Scope scope(client);
    Loop::Step(0);
    Sound::LoadBank("Game");
    const Ref<Object> camera = Assets::Load<Object>("Camera/MainCamera")->Clone();
    const Ref<KillCamera> effects = camera->Add<KillCamera>();
    const Ref<Object> victim = Assets::Load<Object>("Characters/Ct/Blue")->Clone();
    const Ref<Object> killer = Object::Make("killer");
    killer->SetPosition({0, 0, 20});
    const Ref<RawImage> image = Object::MakeWith<RawImage>("image");
    image->GetObject().SetActive(false);

    bool isOver = false;
    const auto run = [&](Routine effect) {
        isOver = false;
        effects->StartRoutine([](Routine inner, bool& over) -> Routine {
            co_yield std::move(inner);
            over = true;
        }(std::move(effect), isOver));
        EXPECT_TRUE(Loop::StepUntil([&] { return isOver; }));
    };
    run(effects->PlayerDieEffect()->PlayEffect(victim->Find<BipedMap>(), killer));
    // Behind the body, which lies between them.
    EXPECT_LT(camera->Position().z, -1);
    EXPECT_LT(Vector3::Angle(camera->Forward(), killer->Position() - camera->Position()), 20);
    EXPECT_FALSE(image->GetObject().IsActive());

    // Over the body of those who had their back to a wall, not in it.
    const Ref<BoxCollider> wall = Object::MakeWith<BoxCollider>("wall");
    wall->SetSize({4, 8, 0.2f});
    wall->GetObject().SetPosition({0, 0, -0.6f});
    wall->GetObject().SetLayer(Layers::Bullet);
    run(effects->PlayerDieEffect()->PlayEffect(victim->Find<BipedMap>(), killer));
    EXPECT_GT(camera->Position().z, -0.5f);
    EXPECT_GT(camera->Position().y, victim->Find<BipedMap>()->Hip->Position().y + 1);

    run(effects->PlayerFocusEffect()->PlayEffect(killer, image));
    EXPECT_LT(Vector3::Distance(camera->Position(), killer->Position()), 3);
    EXPECT_TRUE(image->GetObject().IsActive());
    EXPECT_TRUE(image->GetTexture());
    effects->PlayerFocusEffect()->FinishFocusing();
    EXPECT_FALSE(image->GetObject().IsActive());
}

TEST(View, SwingsWithWhatItsPlayerDoesAndComesToRest) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.As("ann", [&] {
        players.Find("ann")->SetFPSView();
        players.Find("ann")->WeaponryController()->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
    });
    const auto swingWith = [&](const PlayerInputs& inputs, float seconds) {
        players.inputs["ann"] = inputs;
        players.Run(seconds);
        return players.As(
            "ann", [&] { return players.Find("ann")->ArmsAnimController()->AdditiveCameraAnimation(); });
    };
    const auto rest = [&] {
        const TransformTR swing = swingWith({}, 2);
        EXPECT_LT(swing.pos.Length() + swing.rot.Length(), 1e-3f);
    };
    rest();
    const TransformTR turned = swingWith({.AimDelta = {0, 5}}, 0.2f);
    EXPECT_GT(turned.pos.x, 0.005f);
    EXPECT_GT(turned.rot.y, 0.7f);
    EXPECT_NEAR(turned.pos.y + turned.rot.x, 0, 1e-3f);
    rest();
    const TransformTR jumped = swingWith({.Jump = true}, 0.2f);
    EXPECT_GT(jumped.pos.y, 0.01f);
    EXPECT_LT(jumped.rot.x, -1);
    rest();
    // Steps shake it to and fro, and never lean it over.
    const TransformTR running = swingWith({.Vertical = 1}, 1);
    EXPECT_LT(running.pos.z, -0.005f);
    EXPECT_GT(std::abs(running.pos.x), 1e-4f);
    EXPECT_LT(running.rot.Length(), 1e-3f);
}

TEST(View, TellsWhereItsCameraHasBeenMovedByHand) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.As("ann", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        ArmsAnimationController& arms = *ann->ArmsAnimController();
        arms.SetFPSCameraPosition({{0.1f, 0.2f, 0.3f}, {0, 90, 0}});
        Object& holder = *ann->FpsCameraHolder();
        holder.SetPosition(holder.PointToWorld(Vector3::Forward));
        const TransformTR place = arms.GetCameraDirectorLocalTR();
        EXPECT_LT(Vector3::Distance(place.pos, {1.1f, 0.2f, 0.3f}), 1e-4f);
        EXPECT_NEAR(place.rot.y, 90, 0.01f);
    });
}

TEST(View, FramesWithoutLengthLeaveItWhole) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.As("ann", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        ann->SetFPSView();
        ann->WeaponryController()->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
        for (const float seconds : {0.016f, 0.0f, 0.016f, 0.0f, 0.016f}) {
            players.inputs["ann"].AimDelta = {1, 5};
            Loop::Step(seconds);
            const TransformTR& swing = ann->ArmsAnimController()->AdditiveCameraAnimation();
            EXPECT_TRUE(std::isfinite(swing.pos.Length() + swing.rot.Length()));
            const Vector3 eyes = ann->FpsCameraHolder()->Position();
            EXPECT_LT(Vector3::Distance(eyes, ann->MainCameraHolder()->Position()), 0.12f);
        }
    });
}

// Hears the feet, and where the legs are in their cycle meanwhile.
class TestFeet : public Component, public IFootstepListener {
public:
    std::string heard;
    std::vector<float> moments;
    Ref<MecanimController> mecanim;
    void OnRightFootDown() override { Add('R'); }
    void OnLeftFootDown() override { Add('L'); }

private:
    void Add(char foot) {
        heard += foot;
        moments.push_back(mecanim->GetWalkAnimationProgress());
    }
};

TEST(View, StepsFallWithTheFeet) {
    Client client;
    Client::Scope scope(client);
    Loop::Step(0);
    TestWalker::Box({-100, -1, -100}, {100, 0, 100});
    for (const bool seen : {false, true}) {
        TestWalker walker;
        Object& object = walker.movement->GetObject();
        object.Add<PlayerController>();
        object.Add<AimController>();
        const Ref<PlayerOcclusionController> occlusion = object.Add<PlayerOcclusionController>();
        occlusion->SetVisible(seen);
        const Ref<TestFeet> feet = object.Add<TestFeet>();
        feet->mecanim = walker.mecanim;
        const Ref<ArmsAnimationController> arms = object.Add<ArmsAnimationController>();
        arms->OnPreInitialize();
        arms->OnViewModeSet(ViewMode::TPS);
        for (int frame = 0; frame < 180; ++frame) {
            walker.Step({0, 1, false, false});
            arms->OnLateUpdate();
        }
        // Three seconds at almost three steps a second.
        EXPECT_NEAR(float(feet->heard.size()), 8.5f, 1.5f) << feet->heard;
        for (size_t i = 1; i < feet->heard.size(); ++i) {
            EXPECT_NE(feet->heard[i], feet->heard[i - 1]) << feet->heard;
            if (!seen || i < 3) continue;
            const float expected = feet->heard[i] == 'L' ? 0.5f : 1;
            EXPECT_LT(std::abs(DeltaAngle(feet->moments[i] * 360, expected * 360)), 45) << i;
        }
    }
}

TEST(View, AKnifeStrikesWhomItsHolderSees) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.Add("bob", Team::Tr, {0, 0, 1.1f}, 180);
    const auto strike = [&] {
        players.inputs["ann"].Fire = true;
        players.Run(0.1f);
        players.inputs["ann"].Fire = false;
        players.Run(1);
        return players.As("bob", [&] { return players.Find("bob")->GetHealth(); });
    };
    players.As("ann", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        ann->SetMainCamera(Camera::Main());
        ann->WeaponryController()->SetWeapon(WeaponId::Knife, WeaponSetMode::SetAndTake);
    });
    players.Run(1);
    const int afterOne = strike();
    EXPECT_LT(afterOne, 100);
    // Not through a wall.
    const Ref<Object> wall = players.As("ann", [&] {
        const Ref<Object> made = TestWalker::Box({-1, 0, 0.5f}, {1, 2, 0.55f});
        made->SetLayer(Layers::Bullet);
        return made;
    });
    EXPECT_EQ(strike(), afterOne);
    players.As("ann", [&] { Object::DestroyNow(wall); });
    players.inputs["ann"].AimDelta = {0, 90};
    players.room.Frame();
    players.inputs["ann"].AimDelta = {};
    EXPECT_EQ(strike(), afterOne);
}

}  // namespace
}  // namespace game

#include <gtest/gtest.h>

#include <utility>

#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/widgets/image.h"
#include "engine/widgets/rect_placement.h"
#include "hud/game_buttons.h"
#include "hud/game_hud.h"
#include "hud/level_loading_view.h"
#include "hud/player_controls.h"
#include "hud/who_kill_view.h"
#include "match/test_match.h"
#include "player/biped_map.h"
#include "player/grenades/grenade_manager.h"
#include "player/player_inputs.h"
#include "player/ragdoll/ragdoll_controller.h"
#include "player/ragdoll/ragdoll_manager.h"

namespace game {
namespace {

// What she sees through her own eyes, in a match that was entered as players enter it.
class MatchView : public testing::Test {
protected:
    MatchView() {
        // Nothing stands before those who begin there.
        match.level = "Harbour";
        match.Enter("ann");
        match.ChangeTeam("ann", Team::Ct);
        match.Until([&] { return match.IsAlive("ann"); });
        match.Run(1000);
    }
    float FieldOfView() {
        return match.As("ann", [] { return Camera::Main()->FieldOfView(); });
    }
    // 0 to 1.
    float Whiteness() {
        return match.As("ann", [] {
            const Ref<Object> flash = Object::FindByName("FlashbangEffectController");
            return flash ? flash->Find<RawImage>()->GetColour().a : 0;
        });
    }
    // Degrees by which the picture is off where she looks.
    float Shake() {
        return match.As("ann", [] {
            const Object& eyes = *GameController::Instance()->PlayerController()->MainCameraHolder();
            return Vector3::Angle(Camera::Main()->GetObject().Forward(), eyes.Forward());
        });
    }
    // It lies so many metres before her.
    void Throw(WeaponId grenade, float distance) {
        match.As("ann", [&] {
            const Object& body = GameController::Instance()->PlayerController()->Transform();
            GrenadeManager::Instance()->ThrowGrenade(
                grenade, body.Position() + body.Forward() * distance + Vector3::Up * 0.3f, {}, 0,
                ThrowType::Near, InventoryItemId::None);
        });
    }

    TestMatch match{GameModeNames::Defuse, {}};
};

TEST_F(MatchView, IsMagnifiedByAScope) {
    match.As("ann", [] { GameController::Instance()->SetPlayerWeapon(WeaponId::AWM); });
    match.Run(2500);
    const float normal = FieldOfView();
    match.As("ann", [] {
        GameController::Instance()->PlayerControls()->InputFilter =
            [isPressed = false](PlayerInputs& inputs) mutable {
                inputs.Aim = !std::exchange(isPressed, true);
            };
    });
    match.Run(1000);
    EXPECT_LT(FieldOfView(), normal / 2);
}

TEST_F(MatchView, TurnsWhiteAfterAFlash) {
    Throw(WeaponId::GrenadeFlash, 1.5f);
    EXPECT_TRUE(match.Until([&] { return Whiteness() > 0.8f; }));
}

// The body lies behind the eyes at first, which must not make it go.
TEST_F(MatchView, GoesBackFromTheOwnBody) {
    match.Enter("bob");
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.Shoot("bob", "ann"); }));
    ASSERT_TRUE(match.Until([&] { return !match.IsAlive("ann"); }));
    match.Run(1000);
    match.As("ann", [] {
        const int self = RoomClient::Current().LocalPlayer().Number();
        const Ref<RagdollController> body = RagdollManager::Instance()->GetPlayerRagdoll(self);
        ASSERT_TRUE(body);
        const Vector3 eyes = Camera::Main()->GetObject().Position();
        EXPECT_GT(Vector3::Distance(eyes, body->BipedMap()->Hip->Position()), 1);
    });
}

// Round corners leave no gap beside the picture, and the dead can press what the living can.
TEST_F(MatchView, KeepsTheKillerBelowTheButtons) {
    match.As("ann", [] {
        Screen::SetSafeArea({0.1f, 0, 0.8f, 1});
        Object& killer = GameHud::Instance()->GetView<ScreenshotView>()->GetObject();
        killer.SetActive(true);
        Loop::Step(0);
        EXPECT_EQ(RectPlacement::Of(killer).WorldCorners()[2].XY(), Screen::Size());
        const Object& buttons = GameButtons::Instance()->GetObject();
        ASSERT_EQ(killer.Parent(), buttons.Parent());
        EXPECT_LT(killer.SiblingIndex(), buttons.SiblingIndex());
    });
}

// A round may begin, or a side be chosen, while she still looks at who has killed her.
TEST_F(MatchView, IsHerOwnAgainWithTheNextLife) {
    match.Enter("bob");
    match.ChangeTeam("bob", Team::Tr);
    for (const int wait : {500, 2000}) {
        ASSERT_TRUE(match.Until([&] { return match.Shoot("bob", "ann"); }));
        ASSERT_TRUE(match.Until([&] { return !match.IsAlive("ann"); }));
        match.Run(wait);
        match.As("ann", [] { GameController::Instance()->SpawnPlayer(); });
        ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
        for (int i = 0; i < 60; ++i) {
            match.Run(100);
            ASSERT_LT(Shake(), 1) << wait << " " << i;
            match.As("ann", [&] {
                const Object& eyes = *GameController::Instance()->PlayerController()->MainCameraHolder();
                ASSERT_LT(Vector3::Distance(Camera::Main()->GetObject().Position(), eyes.Position()), 0.01f);
                ASSERT_FALSE(Scenes::FindComponent<ScreenshotView>()) << wait << " " << i;
            });
        }
    }
}

TEST_F(MatchView, ShakesNearABlast) {
    EXPECT_LT(Shake(), 0.1f);
    Throw(WeaponId::GrenadeHE, 4);
    EXPECT_TRUE(match.Until([&] { return Shake() > 0.5f; }));
}

TEST(LevelLoading, ItsBarFillsOnTheWay) {
    TestMatch match(GameModeNames::DeathMatch, {});
    match.Begin("ann");
    float filled = 0;
    EXPECT_TRUE(match.Until([&] {
        const Ref<LevelLoadingView> view =
            match.As("ann", [] { return Scenes::FindComponent<LevelLoadingView>(); });
        if (view) filled = view->GetObject().FindChild("Texts/Progress/Fill")->Find<Image>()->FillAmount();
        return filled > 0;
    }));
    EXPECT_LT(filled, 0.5f) << "empty until everything was there";
}

}  // namespace
}  // namespace game

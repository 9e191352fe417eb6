#include <gtest/gtest.h>

#include <functional>

#include "core/routine_await_bridge.h"
#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/assets/device_info.h"
#include "engine/base/task.h"
#include "engine/objects/scene.h"
#include "engine/render/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "engine/widgets/input.h"
#include "engine/widgets/text.h"
#include "hud/aim_view.h"
#include "hud/hud_view.h"
#include "hud/player_controls.h"
#include "hud/player_marker_presenter.h"
#include "hud/tutorial_view.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/aim/aim_controller.h"
#include "player/drops/weapon_marker_presenter.h"
#include "player/guns/gun_controller.h"
#include "player/markers/marker_controls.h"
#include "player/movement/movement_controller.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "settings/controls_settings.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

// Ann plays with controls and HUD; bob stands 8 metres before her.
class Playing : public testing::Test {
protected:
    void Begin(Platform platform) {
        players.Add("ann", Team::Ct, {0, 0, 0});
        players.inputs.erase("ann");
        players.As("ann", [&] {
            DeviceInfo::Current().platform = platform;
            DeviceInfo::Current().isMobile = platform != Platform::Unknown;
            ann = players.Find("ann");
            made = MakeInterface(Ref<Object>(&Object::MakeWith<Canvas>("Canvas")->GetObject()));
        });
        players.room.Until([&] { return made.IsCompleted(); });
        made.Wait();
        players.As("ann", [&] {
            ann->SetMainCamera(Camera::Main());
            Controls().SetPlayerController(ann);
            Controls().InputFilter = [this](PlayerInputs& inputs) { acted = inputs; };
            for (const WeaponId id : {WeaponId::G22, WeaponId::AKR})
                ann->WeaponryController()->SetWeapon(id, WeaponSetMode::SetAndTake);
        });
        players.Add("bob", Team::Tr, {0, 0, 8}, 180);
        players.Run(2);
    }
    static Task<> MakeInterface(Ref<Object> canvas) {
        co_await MarkerControls::CreateInstance(canvas);
        MarkerControls::Instance()->Initialize(
            {std::make_shared<PlayerMarkerPresenter>(), std::make_shared<WeaponMarkerPresenter>()},
            Camera::Main());
        co_await PlayerControls::CreateInstance(canvas);
    }
    static PlayerControls& Controls() { return *PlayerControls::Instance(); }
    Object& Part(const char* name) { return *Controls().GetObject().FindDeep(name); }
    template <class F>
    void AsAnn(F&& work) {
        players.As("ann", std::forward<F>(work));
    }

    TestPlayers players;
    Task<> made;
    Ref<PlayerController> ann;
    // What she did in the last frame.
    PlayerInputs acted;
};

class PlayingByKeys : public Playing {
protected:
    PlayingByKeys() { Begin(Platform::Unknown); }
    void Press(std::initializer_list<Key> keys, bool down) {
        AsAnn([&] {
            for (const Key key : keys) Input::FeedKey(key, down);
        });
    }
};

TEST_F(PlayingByKeys, LocksTakeAwayWhatTheyName) {
    const auto describe = [&] {
        std::string text;
        if (acted.Vertical > 0) text += "walk ";
        if (acted.Crouch) text += "crouch ";
        if (acted.Fire) text += "fire ";
        if (acted.Action) text += "act ";
        return text;
    };
    const struct {
        const char* what;
        void (*change)(const void* requester);
        const char* left;
    } steps[] = {
        {"free", [](const void*) {}, "walk crouch fire act "},
        {"standing", [](const void* who) { Controls().RequestMovementDisable(who); }, "crouch fire act "},
        {"a second wish", [](const void*) { Controls().RequestMovementDisable(nullptr); },
         "crouch fire act "},
        {"one is left", [](const void* who) { Controls().RequestMovementEnable(who); }, "crouch fire act "},
        {"both", [](const void* who) { Controls().RequestPartialDisable(who); }, "crouch act "},
        {"asked twice", [](const void* who) { Controls().RequestPartialDisable(who); }, "crouch act "},
        {"one withdrawal does", [](const void* who) { Controls().RequestPartialEnable(who); },
         "crouch fire act "},
        {"nobody", [](const void*) { Controls().RequestMovementEnable(nullptr); }, "walk crouch fire act "},
        {"a menu", [](const void* who) { Controls().RequestDisable(who); }, ""},
        {"closed", [](const void* who) { Controls().RequestEnable(who); }, "walk crouch fire act "},
    };
    Press({Key::W, Key::LeftControl, Key::MouseLeft, Key::E}, true);
    for (const auto& step : steps) {
        AsAnn([&] { step.change(this); });
        players.Run(0.05f);
        EXPECT_EQ(describe(), step.left) << step.what;
    }
}

TEST_F(PlayingByKeys, AClickShorterThanAFrameIsAShot) {
    Press({Key::MouseLeft}, true);
    Press({Key::MouseLeft}, false);
    players.room.Frame();
    EXPECT_TRUE(acted.Fire);
    players.room.Frame();
    EXPECT_FALSE(acted.Fire);
}

TEST_F(PlayingByKeys, TheMouseTurnsTheViewUntilEscape) {
    const auto turn = [&] {
        AsAnn([] { Input::FeedMouseMovement({100, 0}); });
        players.Run(0.016f);
        return acted.AimDelta.y;
    };
    const float once = turn();
    EXPECT_GT(once, 0);
    AsAnn([] {
        const auto settings = std::make_shared<ControlsSettings>();
        settings->Sensitivity = 2;
        Controls().SetControlsSettings(settings);
    });
    EXPECT_NEAR(turn(), once * 2, 1e-4f);

    Press({Key::Escape}, true);
    players.Run(0.05f);
    AsAnn([] { EXPECT_FALSE(Input::IsMouseCaptured()); });
    EXPECT_EQ(turn(), 0);
    // The click that takes it back fires no shot.
    Press({Key::MouseLeft}, true);
    players.Run(0.05f);
    EXPECT_FALSE(acted.Fire);
    Press({Key::MouseLeft}, false);
    players.Run(0.05f);
    EXPECT_FALSE(acted.Fire);
    EXPECT_GT(turn(), 0);
    AsAnn([&] {
        Controls().RequestDisable(this);
        Loop::Step(0);
        EXPECT_FALSE(Input::IsMouseCaptured());
        Controls().RequestEnable(this);
        Loop::Step(0);
        EXPECT_TRUE(Input::IsMouseCaptured());
        // Who watches somebody else chooses whom.
        Controls().SetPlayerController(players.Find("bob"));
        Loop::Step(0);
        EXPECT_FALSE(Input::IsMouseCaptured());
    });
}

TEST_F(PlayingByKeys, TheHudTellsHowThePlayerFares) {
    const auto text = [&](const char* path) { return Part(path).Find<Text>()->GetText(); };
    const auto isMarked = [&](const char* path) { return Part(path).Find<Animator>()->IsEnabled(); };
    AsAnn([&] {
        EXPECT_EQ(text("Health/Number") + " " + text("Armour/Number") + " " + text("Magazine"), "100 100 30");
    });
    // At the chest; a head would be too much.
    AsAnn([] { Input::FeedMouseMovement({0, -50}); });
    Press({Key::MouseLeft}, true);
    players.Run(0.05f);
    Press({Key::MouseLeft}, false);
    players.Run(0.3f);
    AsAnn([&] {
        ASSERT_TRUE(players.Find("bob"));
        EXPECT_EQ(text("Magazine"), "29");
        EXPECT_LT(players.Find("bob")->GetHealth(), 100);
        EXPECT_TRUE(isMarked("HitMarkers/Hit") && !isMarked("HitMarkers/Kill"));
    });

    players.As("bob", [&] {
        players.Find("bob")->WeaponryController()->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
    });
    players.Run(2);
    players.inputs["bob"].AimDelta.x = -3;
    players.room.Frame();
    players.inputs["bob"].AimDelta = {};
    players.inputs["bob"].Fire = true;
    players.Run(0.05f);
    players.inputs["bob"].Fire = false;
    players.Run(0.3f);
    AsAnn([&] {
        ASSERT_TRUE(players.Find("ann"));
        const int health = ann->GetHealth();
        EXPECT_LT(health, 100);
        EXPECT_EQ(text("Health/Number"), std::to_string(health));
        EXPECT_FLOAT_EQ(Part("Health/Fill").Find<Image>()->FillAmount(), float(health) / 100);
        // The shot came from ahead.
        EXPECT_TRUE(Part("Arc1").Find<Image>()->IsEnabled() && !Part("Arc2").Find<Image>()->IsEnabled());
        EXPECT_NEAR(DeltaAngle(0, Part("Arc1").LocalAngles().z), 0, 5);
    });

    Press({Key::MouseLeft}, true);
    players.room.Until([&] { return players.As("ann", [&] { return !players.Find("bob"); }); });
    AsAnn([&] {
        EXPECT_TRUE(isMarked("HitMarkers/Kill") && !isMarked("HitMarkers/Hit"));
        Controls().SetPlayerController(nullptr);
        EXPECT_FALSE(Controls().HudView()->GetObject().IsActive());
    });
}

TEST_F(PlayingByKeys, MarkersTellFriendFromFoe) {
    players.Add("catherine the great", Team::Ct, {-2, 0, 8}, 180);
    // What the marker of a player shows: its label, and the panel if that is open.
    const auto shown = [&](const std::string& who) {
        return players.As("ann", [&]() -> std::string {
            for (const auto& each : MarkerControls::Instance()->ActiveTriggers()) {
                const Object& view = each.view->GetObject();
                if (each.trigger->Find<PlayerController>() != players.Find(who)) continue;
                const Image& label = *view.FindChild("Label")->Find<Image>();
                std::string text = !label.IsEnabled()           ? "nothing"
                                   : label.GetColour().r > 0.9f ? "red"
                                                                : "blue";
                const Ref<Object> info = view.FindChild("Info");
                if (info->Find<CanvasGroup>()->Alpha() == 0) return text;
                const Ref<Text> health = info->FindChild("Health")->Find<Text>();
                const auto width = [&](const char* part) {
                    return RectPlacement::Of(part ? *info->FindChild(part) : *info).Width();
                };
                EXPECT_NEAR(width(nullptr) - width("Name"), health->IsEnabled() ? 34 + width("Health") : 24,
                            1)
                    << "the plate ends with its text";
                text += " " + info->FindChild("Name")->Find<Text>()->GetText();
                return text + (health->IsEnabled() ? " " + health->GetText() : "");
            }
            return "none";
        });
    };
    const auto turn = [&](float degrees) {
        AsAnn([&] { Input::FeedMouseMovement({degrees / 0.06f, 0}); });
        players.Run(0.05f);
    };
    players.Run(0.5f);
    EXPECT_EQ(shown("bob"), "red bob");
    EXPECT_EQ(shown("catherine the great"), "blue");
    turn(-14);
    players.Run(0.1f);
    EXPECT_EQ(shown("catherine the great"), "blue catherine the g 100%");
    EXPECT_EQ(shown("bob"), "red bob") << "for a moment";
    players.Run(0.3f);
    EXPECT_EQ(shown("bob"), "nothing");
    // She is dead: friends stay friends.
    AsAnn([&] { Controls().SetPlayerController(nullptr); });
    players.Add("dora", Team::Ct, {2, 0, 12}, 180);
    players.Run(0.5f);
    EXPECT_EQ(shown("dora"), "blue");
    // She changes sides, and so do they.
    AsAnn([&] { PlayerPropertiesExtensions::SetTeam(ann->Player(), Team::Tr); });
    players.Run(0.5f);
    EXPECT_EQ(shown("catherine the great"), "red catherine the g");
    AsAnn([&] { PlayerPropertiesExtensions::SetTeam(ann->Player(), Team::Ct); });
    players.Run(0.5f);
    EXPECT_EQ(shown("catherine the great"), "blue catherine the g 100%");
    AsAnn([&] { Controls().SetPlayerController(ann); });
    turn(-150);
    players.Run(0.1f);
    EXPECT_EQ(shown("bob"), "none");
}

TEST_F(PlayingByKeys, NothingLiesInTheLensOfAScope) {
    // What is seen of the strip at the lower edge, from left to right, as the distance from the middle.
    const auto edges = [&](const char* name) {
        return players.As("ann", [&] {
            Object& part = Part(name);
            const auto corners = RectPlacement::Of(part).WorldCorners();
            const float middle = RectPlacement::Of(Controls().GetObject()).WorldCorners()[2].x / 2;
            return Vector2{corners[0].x - middle, corners[2].x - middle};
        });
    };
    const auto isWeaponSeen = [&] {
        return players.As("ann", [&] { return Part("WeaponInfo").Find<CanvasGroup>()->Alpha() > 0; });
    };
    AsAnn([&] { ann->WeaponryController()->SetWeapon(WeaponId::AWM, WeaponSetMode::SetAndTake); });
    players.Run(2);
    const Vector2 atRest = edges("PlayerStats");
    EXPECT_LT(edges("Ammo").x, 0);
    EXPECT_TRUE(isWeaponSeen());
    Press({Key::MouseRight}, true);
    players.Run(0.1f);
    Press({Key::MouseRight}, false);
    players.Run(1);
    // As wide as the lens is at their height.
    EXPECT_LT(edges("PlayerStats").y, -300);
    EXPECT_GT(edges("Ammo").x, 300);
    EXPECT_FALSE(isWeaponSeen());
    // What belongs to somebody who is watched stays below the spectators' panel.
    players.As("bob", [&] {
        players.Find("bob")->WeaponryController()->SetWeapon(WeaponId::AWM, WeaponSetMode::SetAndTake);
    });
    players.Run(2);
    players.inputs["bob"].Aim = true;
    players.room.Frame();
    players.inputs["bob"].Aim = false;
    AsAnn([&] { Controls().SetPlayerController(players.Find("bob")); });
    players.Run(1);
    AsAnn([&] { EXPECT_TRUE(Scenes::FindComponent<AimView>()->IsScopeShown()); });
    EXPECT_EQ(edges("PlayerStats").x, atRest.x);
}

TEST_F(PlayingByKeys, TheEdgeOfThePictureTellsThatLittleHealthIsLeft) {
    const auto dangerAt = [&](int health) {
        AsAnn([&] { PlayerProperties::SetHealth(RoomClient::Current().LocalPlayer(), health); });
        players.room.Frame();
        return players.As("ann", [&] { return Part("Danger").Find<Image>()->GetColour().a; });
    };
    EXPECT_EQ(dangerAt(100), 0);
    EXPECT_EQ(dangerAt(21), 0);
    EXPECT_GT(dangerAt(20), 0.3f);
    EXPECT_GT(dangerAt(5), 0.5f);
    EXPECT_EQ(dangerAt(80), 0);
}

// With a hand that knows where the controls are.
class PlayingByTouch : public Playing {
protected:
    PlayingByTouch() { Begin(Platform::Android); }
    Vector2 Middle(const char* part) {
        return players.As("ann", [&] {
            const auto corners = RectPlacement::Of(Part(part)).WorldCorners();
            return ((corners[0] + corners[2]) / 2).XY();
        });
    }
    void Touch(int finger, Vector2 place, TouchPhase phase = TouchPhase::Began) {
        AsAnn([&] { Input::FeedTouch(finger, phase, place); });
        players.room.Frame();
    }
    void Drag(int finger, Vector2 from, Vector2 to, int frames = 10) {
        for (int i = 1; i <= frames; ++i)
            Touch(finger, Vector2::Lerp(from, to, float(i) / float(frames)), TouchPhase::Moved);
    }
    void Lift(int finger, Vector2 place) { Touch(finger, place, TouchPhase::Ended); }
    void Tap(Vector2 place) {
        Touch(9, place);
        Lift(9, place);
    }
    GunController& Gun() { return dynamic_cast<GunController&>(*ann->WeaponryController()->CurrentWeapon()); }
};

TEST_F(PlayingByTouch, ThreeFingersMoveLookAndShootAtOnce) {
    const Vector2 stick{300, 300}, free{1300, 700}, shoot = Middle("ShootButton");
    Touch(0, stick);
    Drag(0, stick, stick + Vector2{0, 200});
    Touch(1, free);
    Drag(1, free, free + Vector2{150, 0});
    EXPECT_EQ(acted.Vertical, 1);
    EXPECT_GT(acted.AimDelta.y, 0);
    EXPECT_FALSE(acted.Fire);
    Touch(2, shoot);
    EXPECT_EQ(acted.Vertical, 1);
    EXPECT_TRUE(acted.Fire);
    players.Run(0.3f);
    AsAnn([&] {
        EXPECT_GT(ann->Transform().Position().z, 0.5f);
        EXPECT_GT(ann->AimController()->GetObject().Forward().x, 0.1f);
        EXPECT_LT(Gun().MagazineCapacity(), 30);
    });
    // The finger that shoots turns the view once the other is gone; the stick's never does.
    Lift(1, free);
    Drag(2, shoot, shoot - Vector2{150, 0});
    EXPECT_LT(acted.AimDelta.y, 0);
    EXPECT_TRUE(acted.Fire);
    Lift(2, shoot);
    players.Run(0.3f);
    EXPECT_NEAR(acted.AimDelta.y, 0, 1e-3f);
    Drag(0, stick + Vector2{0, 200}, stick + Vector2{200, 0});
    EXPECT_NEAR(acted.AimDelta.y, 0, 1e-3f);
    EXPECT_EQ(acted.Horizontal, 1);
    EXPECT_FALSE(acted.Fire);
}

TEST_F(PlayingByTouch, ThumbsMayChangePlacesWhileNobodyReadsThem) {
    const Vector2 stick{300, 300}, free{1300, 700}, shoot = Middle("ShootButton");
    const std::pair<const char*, std::function<void(bool)>> breaks[] = {
        {"dead", [&](bool begins) { Controls().SetPlayerController(begins ? nullptr : ann); }},
        {"behind a menu",
         [&](bool begins) { begins ? Controls().RequestDisable(this) : Controls().RequestEnable(this); }}};
    for (const auto& [name, switchBreak] : breaks) {
        Touch(0, stick);
        Drag(0, stick, stick + Vector2{0, 200});
        EXPECT_EQ(acted.Vertical, 1) << name;
        AsAnn([&] { switchBreak(true); });
        Lift(0, stick);
        // The first finger that comes back is the other thumb, and turns the view.
        Touch(0, free);
        AsAnn([&] { switchBreak(false); });
        players.room.Frame();
        EXPECT_NEAR(acted.AimDelta.Length(), 0, 1e-3f) << name;
        Drag(0, free, free + Vector2{150, 0});
        EXPECT_GT(acted.AimDelta.y, 0) << name;
        EXPECT_EQ((Vector2{acted.Horizontal, acted.Vertical}), Vector2{}) << name;
        Lift(0, free);
        players.Run(0.3f);

        // One that stays where it is goes on, and one that comes back in time counts as well.
        Touch(0, stick);
        Drag(0, stick, stick + Vector2{0, 200});
        AsAnn([&] { switchBreak(true); });
        players.Run(0.3f);
        AsAnn([&] { switchBreak(false); });
        players.room.Frame();
        EXPECT_EQ(acted.Vertical, 1) << name;
        AsAnn([&] { switchBreak(true); });
        Lift(0, stick);
        Touch(0, stick);
        AsAnn([&] { switchBreak(false); });
        Drag(0, stick, stick + Vector2{200, 0});
        EXPECT_EQ(acted.Horizontal, 1) << name;
        Lift(0, stick);

        // Whoever closes a menu over the button doesn't shoot by that.
        AsAnn([&] { switchBreak(true); });
        Touch(0, shoot);
        AsAnn([&] {
            Input::FeedTouch(0, TouchPhase::Ended, shoot);
            switchBreak(false);
        });
        players.room.Frame();
        EXPECT_FALSE(acted.Fire) << name;
        players.room.Frame();
        EXPECT_FALSE(acted.Fire) << name;
    }
}

TEST_F(PlayingByTouch, TheLessonGoesOnWithWhoHasDoneWhatItSays) {
    Ref<TutorialView> lesson;
    AsAnn([&] {
        const Ref<Object> canvas = Controls().GetObject().Parent();
        lesson = Assets::Load<Object>("UI/Tutorial")->Clone(canvas)->Find<TutorialView>();
        lesson->Show();
    });
    const auto shown = [&] {
        return players.As("ann", [&] {
            std::string names;
            if (!lesson) return names;
            for (const Ref<Object>& step : lesson->GetObject().FindChild("Thumbs")->Children())
                if (step->IsActive()) names += step->Name() + " ";
            return names;
        });
    };
    players.Run(1);
    EXPECT_EQ(shown(), "Move ");
    // Something else isn't what it waits for.
    const Vector2 stick{300, 300}, free{1300, 700}, shoot = Middle("ShootButton");
    Touch(2, shoot);
    players.Run(1);
    Lift(2, shoot);
    EXPECT_EQ(shown(), "Move ");
    Touch(0, stick);
    Drag(0, stick, stick + Vector2{0, 200});
    Lift(0, stick);
    players.Run(1);
    EXPECT_EQ(shown(), "Look ");
    Touch(1, free);
    Drag(1, free, free + Vector2{150, 0});
    Lift(1, free);
    players.Run(1);
    EXPECT_EQ(shown(), "Shoot ");
    Touch(2, shoot);
    players.Run(1);
    Lift(2, shoot);
    EXPECT_EQ(shown(), "Weapon ");
    // How to reload is told with a gun in hand.
    const auto isSeenWith = [&](WeaponId weapon) {
        AsAnn([&] { ann->WeaponryController()->SetWeapon(weapon, WeaponSetMode::SetAndTake); });
        players.Run(0.5f);
        return players.As("ann", [&] { return lesson->Find<CanvasGroup>()->Alpha() == 1; });
    };
    EXPECT_FALSE(isSeenWith(WeaponId::Knife));
    EXPECT_TRUE(isSeenWith(WeaponId::AKR));
    // Whoever does nothing isn't bothered for long.
    players.Run(40);
    EXPECT_EQ(shown(), "");
    AsAnn([&] { EXPECT_FALSE(lesson); });
}

TEST_F(PlayingByTouch, TheLessonIsOnlyForThosePlayingAndCanBeClosed) {
    Ref<TutorialView> lesson;
    AsAnn([&] {
        const Ref<Object> canvas = Controls().GetObject().Parent();
        lesson = Assets::Load<Object>("UI/Tutorial")->Clone(canvas)->Find<TutorialView>();
        lesson->Show();
    });
    for (const char* shown : {"bob", "ann"}) {
        AsAnn([&] { Controls().SetPlayerController(players.Find(shown)); });
        players.Run(1);
        AsAnn([&] { EXPECT_EQ(lesson->Find<CanvasGroup>()->Alpha(), shown == std::string("ann")) << shown; });
    }
    Tap(players.As("ann", [&] {
        const auto corners = RectPlacement::Of(*lesson->GetObject().FindChild("Close")).WorldCorners();
        return ((corners[0] + corners[2]) / 2).XY();
    }));
    players.room.Frame();
    AsAnn([&] { EXPECT_FALSE(lesson); });
}

TEST_F(PlayingByTouch, TheButtonShowsTheWeaponThatItTakes) {
    AsAnn([] {
        Object::MakeWith<Component>("drops")->StartRoutine(
            WeaponDropManager::Instantiate(WeaponAssetNames::LoadWeaponParametersByIds({WeaponId::M4})));
    });
    players.Run(0.2f);
    AsAnn([&] {
        WeaponDropManager::Instance()->BindPlayer(ann->WeaponryController());
        WeaponDropMessage drop;
        drop.weaponId = WeaponId::M4;
        drop.position = {0, 0.3f, 0};
        WeaponDropManager::Instance()->DropImmediately(drop);
    });
    players.Run(1);
    AsAnn([&] {
        EXPECT_EQ(Part("PickupButton/Icon").Find<Image>()->GetSprite(),
                  WeaponManager::Instance()->GetParameters(WeaponId::M4)->Sprites().Icon());
    });
    Touch(0, Middle("PickupButton"));
    players.Run(0.5f);
    AsAnn([&] { EXPECT_TRUE(ann->WeaponryController()->HasWeapon(WeaponId::M4)); });
}

TEST_F(PlayingByTouch, TapsJumpCrouchReloadAndChoose) {
    const Vector2 weapon = Middle("WeaponInfo");
    Tap({1300, 700});
    players.Run(0.05f);
    Touch(9, {1310, 700});
    EXPECT_TRUE(acted.Jump);
    Lift(9, {1310, 700});
    players.Run(0.3f);
    AsAnn([&] { EXPECT_GT(ann->Transform().Position().y, 0.1f); });

    Tap(Middle("CrouchButton"));
    players.Run(1.5f);
    EXPECT_TRUE(acted.Crouch);
    AsAnn([&] { EXPECT_EQ(ann->MovementController()->CurrentStateEnum(), MovementStateId::Crouch); });
    Tap(Middle("CrouchButton"));
    players.room.Frame();
    EXPECT_FALSE(acted.Crouch);

    // Up and to the left is the second slot.
    Touch(9, weapon);
    AsAnn([&] { EXPECT_TRUE(Part("ItemSelect").IsActive()); });
    Drag(9, weapon, weapon + Vector2{-60, 150});
    AsAnn([&] { EXPECT_TRUE(Part("Slot2/Header").IsActive()); });
    Lift(9, weapon + Vector2{-60, 150});
    players.Run(1.5f);
    AsAnn([&] {
        EXPECT_FALSE(Part("ItemSelect").IsActive());
        EXPECT_EQ(Gun().WeaponId(), WeaponId::G22);
        Gun().SetMagazineCapacity(1);
    });
    Tap(weapon);
    players.Run(4);
    AsAnn([&] { EXPECT_GT(Gun().MagazineCapacity(), 1); });
}

}  // namespace
}  // namespace game

#include "hud/player_controls.h"

#include "core/assets/scene_names.h"
#include "core/assets/scene_prefab.h"
#include "core/routine_await_bridge.h"
#include "engine/base/task.h"
#include "engine/graphics/screen.h"
#include "hud/crosshair.h"
#include "hud/hud_component_view.h"
#include "hud/touch/shoot_area.h"
#include "hud/touch/touch_controller.h"
#include "settings/controls_custom_settings.h"
#include "settings/controls_settings.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class PlayerControlsTest : public UiTest {
protected:
    PlayerControlsTest() {
        const Task<> made = Create(canvas);
        Loop::StepUntil([&] { return made.IsCompleted(); });
        made.Wait();
    }
    static Task<> Create(Ref<Object> canvas) { co_await PlayerControls::CreateInstance(canvas); }

    Object& Controls() const { return PlayerControls::Instance()->GetObject(); }
};

// A new element of the HUD, which nothing but the scene names.
class SpeedView : public HudComponentView {
public:
    int told = 0;
    void SetPlayerController(const Ref<PlayerController>&) override { ++told; }
    void UpdateView(PlayerController&) override {}
};

TEST_F(PlayerControlsTest, ANewElementStandsInTheSceneAndIsTold) {
    const auto load = []() -> Task<> {
        co_await ScenePrefab::Instance()->LoadPrefab<PlayerControls>(SceneNames::ControlsScene);
    };
    const Task<> loaded = load();
    Loop::StepUntil([&] { return loaded.IsCompleted(); });
    const Ref<Object> parked(&ScenePrefab::Instance()->GetObject());
    const Ref<SpeedView> speed = Object::MakeWith<SpeedView>("Speed", parked->FindDeep("Hud/Widgets"));
    const Ref<PlayerControls> controls = ScenePrefab::Instance()->Singleton<PlayerControls>(canvas, true);
    controls->SetPlayerController(nullptr);
    EXPECT_EQ(speed->told, 1);
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

TEST_F(PlayerControlsTest, ThumbsHaveRoomOnEveryScreen) {
    EXPECT_EQ(log.Count("error") + log.Count("warning"), 0) << log.Text();
    // A phone, a longer one, and a tablet.
    const Vector2 screens[] = {{1920, 1080}, {2400, 1080}, {2048, 1536}};
    for (const Vector2 screen : screens) {
        Screen::SetSize(int(screen.x), int(screen.y));
        Step(2);
        std::vector<Ref<InteractableZone>> buttons;
        for (const Ref<InteractableZone>& zone : Controls().FindAllInChildren<InteractableZone>(true)) {
            const Vector2 size = zone->interactiveZone->Size();
            EXPECT_GE(std::min(size.x, size.y), 144) << zone->GetObject().Name();
            if (zone->layer < 10) continue;
            const auto corners = zone->interactiveZone->WorldCorners();
            EXPECT_TRUE(corners[0].x >= 0 && corners[0].y >= 0 && corners[2].x <= screen.x &&
                        corners[2].y <= screen.y)
                << zone->GetObject().Name();
            for (const Ref<InteractableZone>& other : buttons) {
                const auto others = other->interactiveZone->WorldCorners();
                const bool apart = others[0].x >= corners[2].x || others[2].x <= corners[0].x ||
                                   others[0].y >= corners[2].y || others[2].y <= corners[0].y;
                EXPECT_TRUE(apart) << zone->GetObject().Name() << " and " << other->GetObject().Name();
            }
            buttons.push_back(zone);
        }
        EXPECT_EQ(buttons.size(), 9u);
    }
}

TEST_F(PlayerControlsTest, AFireZoneAboveAHighBorderHasRoomForAThumb) {
    const Ref<TouchController> touch = Controls().FindInChildren<TouchController>(true);
    const Ref<RectPlacement> zone = Controls().FindInChildren<ShootArea>(true)->interactiveZone;
    const auto heightAbove = [&](float border) {
        ControlsCustomSettings layout;
        layout.FireZone = border;
        touch->ApplyCustomization(layout);
        EXPECT_NEAR(zone->WorldCorners()[0].y, border * float(Screen::Height()), 0.5f);
        return zone->Height();
    };
    const float usual = heightAbove(0.55f);
    EXPECT_GE(heightAbove(0.8f), 143.9f);
    EXPECT_NEAR(heightAbove(0.55f), usual, 0.1f);
}

TEST_F(PlayerControlsTest, TheCrosshairHasTheFormThatThePlayerWants) {
    const Ref<Crosshair> crosshair = Controls().FindInChildren<Crosshair>(true);
    const auto part = [&](const char* path) { return crosshair->GetObject().FindChild(path); };
    const auto inner = [&](const char* side) {
        const auto corners = RectPlacement::Of(*part(side)).WorldCorners();
        return ((corners[0] + corners[3]) / 2).XY() - Vector2{960, 540};
    };
    CrosshairSettings settings;
    settings.LineOffset = 6;
    settings.LineLength = 20;
    settings.HexCode = "#920000FF";
    crosshair->SetSettings(settings);
    crosshair->SetSpread(10);
    const std::pair<const char*, Vector2> sides[] = {
        {"Top/Line", {0, 16}}, {"Right/Line", {16, 0}}, {"Bottom/Line", {0, -16}}, {"Left/Line", {-16, 0}}};
    for (const auto& [side, place] : sides) EXPECT_LT(Vector2::Distance(inner(side), place), 0.01f) << side;
    EXPECT_TRUE(crosshair->IsDynamic());

    log.Clear();
    settings.HexCode = "green";
    settings.LineEnabled = false;
    settings.PointSize = 0.01f;
    crosshair->SetSettings(settings);
    EXPECT_EQ(log.Count("Can't parse green"), 1);
    EXPECT_FALSE(crosshair->IsDynamic());
    EXPECT_FALSE(part("Point")->IsActiveSelf());
    EXPECT_FALSE(part("Top/Line")->IsActiveSelf());
    EXPECT_EQ(part("Point")->Find<Image>()->GetColour(), (Colour{146 / 255.f, 0, 0, 1}));
}

TEST_F(PlayerControlsTest, ThereIsOneAtATime) {
    const Task<> second = Create(canvas);
    EXPECT_TRUE(second.IsFaulted());
    EXPECT_THROW(PlayerControls::Instance()->SetControlsSettings(nullptr), ArgumentNullException);
    Object::DestroyNow(Ref<Object>(&Controls()));
    EXPECT_FALSE(PlayerControls::Instance());
}

}  // namespace
}  // namespace game

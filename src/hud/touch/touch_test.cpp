#include <gtest/gtest.h>

#include "engine/assets/device_info.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/rect_placement.h"
#include "hud/touch/aiming_area.h"
#include "hud/touch/double_tap_area.h"
#include "hud/touch/floating_joystick.h"
#include "hud/touch/interactable_button.h"
#include "hud/touch/item_select_area.h"
#include "hud/touch/touch_handler.h"

namespace game {
namespace {

// A screen of 1920 x 1080, whose units are pixels.
class TouchTest : public testing::Test {
protected:
    static constexpr float frame = 1.0f / 60;

    TouchTest() {
        DeviceInfo::Current().platform = Platform::Android;
        area->FillParent();
        handler->interactiveArea = area;
    }

    Ref<RectPlacement> MakeRect(const char* name, Rect place) {
        const Ref<RectPlacement> rect =
            Object::MakeWith<RectPlacement>(name, Ref<Object>(&area->GetObject()));
        rect->SetAnchors({0, 0}, {0, 0});
        rect->SetPivot({0, 0});
        rect->SetSizeDelta(place.Size());
        rect->SetAnchoredPosition({place.x, place.y});
        return rect;
    }
    template <class T>
    Ref<T> MakeZone(Rect place) {
        const Ref<RectPlacement> rect = MakeRect("Zone", place);
        const Ref<T> zone = rect->GetObject().Add<T>();
        zone->interactiveZone = rect;
        handler->interactableZoneList.push_back(zone);
        handler->Initialize();
        return zone;
    }
    void Step(float seconds = frame) {
        Loop::Step(seconds);
        handler->Handle();
    }
    void Put(int finger, Vector2 position, TouchPhase phase = TouchPhase::Began) {
        Input::FeedTouch(finger, phase, position);
        Step();
    }
    void Move(int finger, Vector2 position) { Put(finger, position, TouchPhase::Moved); }
    void Lift(int finger, Vector2 position) { Put(finger, position, TouchPhase::Ended); }

    Client client;
    Client::Scope scope{client};
    // Zones complain that they are made before their rectangle is set.
    CapturedLog log;
    Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    Ref<RectPlacement> area = Object::MakeWith<RectPlacement>("Area", Ref<Object>(&canvas->GetObject()));
    Ref<TouchHandler> handler = area->GetObject().Add<TouchHandler>();
};

TEST_F(TouchTest, UpperZonesDecideWhoGetsAFingerToo) {
    struct {
        bool blocks, counts;
        int lowerRank;
        bool lowerGetsIt;
    } const cases[] = {
        {true, true, 10, false}, {false, true, 10, true}, {false, true, 0, false}, {false, false, 0, true}};
    const Ref<InteractableButton> lower = MakeZone<InteractableButton>({0, 0, 400, 400});
    const Ref<InteractableButton> upper = MakeZone<InteractableButton>({100, 100, 100, 100});
    upper->layer = 1;
    handler->Initialize();
    for (const auto& each : cases) {
        upper->blockTouch = each.blocks;
        upper->affectTouch = each.counts;
        lower->maxTouchRank = each.lowerRank;
        // The border belongs to the zone.
        Put(3, {200, 100});
        EXPECT_TRUE(upper->IsButton());
        EXPECT_EQ(lower->IsButton(), each.lowerGetsIt) << each.blocks << each.counts << each.lowerRank;
        Lift(3, {200, 100});
        EXPECT_FALSE(upper->IsButton() || lower->IsButton());
    }
}

TEST_F(TouchTest, AZoneLetsGoOfAFingerThatLeavesItOrVanishes) {
    const Ref<InteractableButton> button = MakeZone<InteractableButton>({0, 0, 100, 100});
    std::string events;
    button->OnButtonDownEvent.Add([&] { events += "down "; });
    button->OnButtonStayActiveEvent.Add([&] { events += "stay "; });
    button->OnButtonUpEvent.Add([&] { events += "up "; });
    Put(0, {50, 50});
    Move(0, {60, 50});
    Move(0, {150, 50});
    Move(0, {50, 50});
    EXPECT_EQ(events, "down stay up ");
    EXPECT_EQ(button->GetTouchData(), nullptr);
    EXPECT_EQ(button->GetInitTouchData()->position, (Vector2{50, 50}));
    Lift(0, {50, 50});

    events.clear();
    button->areaActiveOnly = false;
    Put(0, {50, 50});
    Move(0, {900, 900});
    button->SetIsActive(false);
    Lift(0, {900, 900});
    EXPECT_TRUE(button->IsButton());
    button->SetIsActive(true);
    Step();
    EXPECT_EQ(events, "down stay up ");
}

TEST_F(TouchTest, AMultitouchZoneGoesOverToTheOtherFinger) {
    const Ref<AimingArea> look = MakeZone<AimingArea>({0, 0, 1920, 1080});
    look->multitouchSupport = true;
    const Ref<InteractableButton> fire = MakeZone<InteractableButton>({1500, 0, 200, 200});
    fire->layer = 1;
    fire->blockTouch = false;
    handler->Initialize();
    const auto heldFinger = [&] { return look->HasTouch() ? look->GetTouchData()->fingerId : -1; };

    // The finger on the button turns the view, until a free one comes; then again when that is lifted.
    Put(0, {1600, 100});
    EXPECT_EQ(heldFinger(), 0);
    Put(1, {900, 500});
    EXPECT_EQ(heldFinger(), 1);
    EXPECT_TRUE(fire->IsButton());
    Lift(1, {900, 500});
    EXPECT_EQ(heldFinger(), 0);
    Lift(0, {1600, 100});
    EXPECT_EQ(heldFinger(), -1);
}

TEST_F(TouchTest, OnAComputerTheMouseIsAFinger) {
    const Ref<InteractableButton> button = MakeZone<InteractableButton>({0, 0, 100, 100});
    for (const Platform platform : {Platform::Android, Platform::Unknown}) {
        DeviceInfo::Current().platform = platform;
        Input::FeedMouse({50, 50});
        Input::FeedKey(Key::MouseLeft, true);
        Step();
        Step();
        EXPECT_EQ(button->IsButton(), platform == Platform::Unknown);
        Input::FeedKey(Key::MouseLeft, false);
        Step();
        EXPECT_FALSE(button->IsButton());
    }
}

class JoystickTest : public TouchTest {
protected:
    JoystickTest() {
        stick->areaActiveOnly = false;
        stick->touchTriggerArea = MakeRect("Trigger", {0, 0, 800, 600});
        stick->joystickCurcleRect = MakeRect("Circle", {100, 100, 200, 200});
        stick->joystickPointerRect = MakeRect("Pointer", {0, 0, 50, 50});
    }
    // How far the circle's graphic is from there; its pivot is its lower left corner.
    float CircleFrom(Vector2 place) const {
        return Vector2::Distance(stick->joystickCurcleRect->GetObject().Position().XY(), place);
    }

    Ref<FloatingJoystick> stick = MakeZone<FloatingJoystick>({0, 0, 900, 1000});
};

TEST_F(JoystickTest, ThereAreThreeSpeeds) {
    Put(0, {400, 300});
    const struct {
        float away, length;
    } cases[] = {{40, 0}, {46, 0.45f}, {79, 0.45f}, {81, 0.81f}, {100, 1}, {300, 1}};
    for (const auto& each : cases) {
        Move(0, {400 + each.away, 300});
        EXPECT_NEAR(stick->JoystickAxis().x, each.length, 1e-5f) << each.away;
        EXPECT_EQ(stick->JoystickAxis().y, 0);
        EXPECT_LT(CircleFrom({400, 300}), 0.01f);
    }
    Lift(0, {700, 300});
    EXPECT_EQ(stick->JoystickAxis(), Vector2());
    EXPECT_FALSE(stick->joystickCurcleRect->GetObject().IsActiveSelf());
    Put(0, {400, 700});
    Move(0, {400, 900});
    EXPECT_EQ(stick->JoystickAxis(), Vector2()) << "above the trigger area";
}

TEST_F(JoystickTest, AFixedStickStaysAndAFloatingOneFollows) {
    Put(0, {400, 300});
    Lift(0, {500, 300});
    // Its place is the one that it was designed for, wherever it was before.
    stick->SetJoystickType(JoystickType::Fixed);
    Put(0, {200, 290});
    EXPECT_NEAR(stick->JoystickAxis().y, 0.9f, 1e-5f);
    Lift(0, {200, 290});
    EXPECT_TRUE(stick->joystickCurcleRect->GetObject().IsActiveSelf());

    stick->SetJoystickType(JoystickType::Floating);
    Put(0, {400, 300});
    Move(0, {550, 300});
    EXPECT_LT(CircleFrom({450, 300}), 0.01f) << "dragged by its rim";
    // The centre of the circle stays within 300 of the trigger area's.
    Move(0, {890, 300});
    EXPECT_LT(CircleFrom({700, 300}), 0.01f);
}

TEST_F(TouchTest, AimingFollowsTheFingerSmoothlyInHeightsOfTheScreen) {
    const Ref<AimingArea> look = MakeZone<AimingArea>({0, 0, 1920, 1080});
    EXPECT_EQ(look->AimingAxis(), Vector2());
    Put(0, {500, 500});
    EXPECT_EQ(look->AimingAxis(), Vector2());
    Input::FeedTouch(0, TouchPhase::Moved, {608, 392});
    Step(0.015f);
    // A tenth of the height at half weight; each reading goes three tenths of the way.
    EXPECT_NEAR(look->AimingAxis().x, 0.05f * 0.3f, 1e-5f);
    EXPECT_NEAR(look->AimingAxis().y, -0.05f * 0.51f, 1e-5f);
    Step(0);
    EXPECT_NEAR(look->AimingAxis().x, 0.05f * 0.51f, 1e-5f);
    Lift(0, {608, 392});
    for (int i = 0; i < 60; ++i) look->AimingAxis();
    EXPECT_NEAR(look->AimingAxis().Length(), 0, 1e-5f);
}

TEST_F(TouchTest, TwoQuickTapsNearEachOtherAreOne) {
    const Ref<DoubleTapArea> taps = MakeZone<DoubleTapArea>({0, 0, 1920, 1080});
    int doubleTaps = 0;
    taps->onSecondTapEvent.Add([&] { ++doubleTaps; });
    const auto tap = [&](Vector2 down, Vector2 up) {
        Put(0, down);
        Lift(0, up);
    };
    const struct {
        const char* what;
        Vector2 firstUp, second;
        int pause, expected;
    } cases[] = {{"quick and near", {500, 520}, {560, 520}, 2, 1},
                 {"the first was dragged", {500, 600}, {500, 600}, 2, 0},
                 {"far apart", {500, 500}, {900, 500}, 2, 0},
                 {"slow", {500, 500}, {500, 500}, 20, 0}};
    for (const auto& each : cases) {
        doubleTaps = 0;
        tap({500, 500}, each.firstUp);
        for (int i = 0; i < each.pause; ++i) Step();
        tap(each.second, each.second);
        EXPECT_EQ(doubleTaps, each.expected) << each.what;
        // Ends whatever has begun.
        tap({1800, 900}, {1000, 900});
    }
}

TEST_F(TouchTest, ADragChoosesASlotByItsDirection) {
    const Ref<ItemSelectArea> select = MakeZone<ItemSelectArea>({0, 0, 1920, 1080});
    select->TriggerRadius = 50;
    select->DefaultSelectedSlotIndex = 7;
    select->sectors = {{1, -45, 45}, {2, 45, 135}, {3, 135, -135}};
    std::string told;
    select->onItemSelect.Add([&](int slot) { told += std::to_string(slot) + " "; });
    select->onItemSelected.Add([&](int slot) { told += "[" + std::to_string(slot) + "]"; });
    const struct {
        const char* what;
        std::vector<Vector2> drag;
        const char* told;
    } cases[] = {{"a tap", {{0, 0}, {0, 40}}, "0 [7]"},
                 {"up and to the right", {{0, 60}, {9, 60}, {60, 0}}, "1 2 [2]"},
                 {"straight down", {{0, -60}}, "3 [3]"},
                 {"back to where it began", {{0, 60}, {0, 20}}, "1 0 [7]"},
                 {"to the left, where no slot is", {{-60, 0}}, ""}};
    const Vector2 start{500, 500};
    for (const auto& each : cases) {
        told.clear();
        Put(0, start);
        for (const Vector2 to : each.drag) Move(0, start + to);
        Lift(0, start + each.drag.back());
        EXPECT_EQ(told, each.told) << each.what;
    }
}

}  // namespace
}  // namespace game

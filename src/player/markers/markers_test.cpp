#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/sphere_collider.h"
#include "engine/render/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/rect_placement.h"
#include "player/camera/player_main_camera.h"
#include "player/markers/marker_controls.h"
#include "player/markers/marker_presenter.h"
#include "player/occlusion/object_occludee.h"

namespace game {
namespace {

// Has an empty box and gives no points to look for; the tests set its visibility themselves.
class TestOccludee : public ObjectOccludee {
public:
    Box GetBounds() override { return {}; }

protected:
    void AddHitPoints(Vector3 viewerPosition, std::vector<Vector3>& points) override {}
};

// The visible flag says whether it wants a marker. It is apart from what the occludee reports, so
// lending can be tested without See.
class TestTrigger : public MarkerTrigger {
public:
    bool visible = true;
    Box GetBounds() const override { return {}; }
    Ref<Collider> GetTrigger() const override { return Find<Collider>(); }
    Vector3 GetScreenPoint() override { return GetObject().Position(); }
    bool IsVisible() const override { return visible; }
    bool CanCastTrigger() const override { return true; }
};

// Nobody serves its kind.
class StrangeTrigger : public TestTrigger {};

// Records what it is told. Two copies are fewer than the three triggers of the lending test, so
// one has to wait. It starts active, so that hiding the template can be noticed.
class TestView : public MarkerView {
public:
    int GetPoolSize() const override { return 2; }
    void SetActive(bool value) override { active = value; }
    void SetScreenPosition(Vector3 value) override { point = value; }
    bool active = true;
    Vector3 point;
};

class TestPresenter : public MarkerPresenterOf<TestView, TestTrigger> {
public:
    void Present(TestView& view, TestTrigger& trigger, Vector3 point) override {
        view.SetScreenPosition(point);
    }
};

// The camera stands at the origin and looks along z.
class MarkersTest : public testing::Test {
protected:
    MarkersTest() {
        camera->SetActive(true);
        // Handle gets its camera from PlayerMainCamera::Instance, so the triggers need this
        // component to exist.
        camera->FindOrAdd<PlayerMainCamera>();
    }

    template <class T = TestTrigger>
    Ref<T> MakeTrigger(Vector3 place) {
        const Ref<Object> object = Object::Make("thing");
        object->SetPosition(place);
        // The collider and the occludee have to be there before OnPreInitialize, which looks up
        // both.
        object->Add<BoxCollider>()->SetTrigger(true);
        object->Add<TestOccludee>()->PreInitialize();
        const Ref<T> trigger = object->Add<T>();
        trigger->OnPreInitialize();
        return trigger;
    }
    static void See(const MarkerTrigger& trigger, bool visible) {
        const Ref<ObjectOccludee> occludee = trigger.Find<ObjectOccludee>();
        occludee->SetVisible(visible);
        occludee->SetInFrustumArea(visible);
    }
    // The default is longer than the interval of 1/30 s, so the next Handle isn't skipped.
    static void Step(float seconds = 0.05f) { Loop::Step(seconds); }

    Client client;
    // Members are built in order and destroyed in reverse, so the client is current from before
    // the camera is cloned until after it is gone.
    Client::Scope scope{client};
    CapturedLog log;
    Ref<Object> camera = Assets::Load<Object>("Camera/MainCamera")->Clone();
};

TEST_F(MarkersTest, ATriggerKnowsWhenTheMiddleOfThePictureLiesOnIt) {
    using State = MarkerTrigger::VisibilityState;
    const Ref<TestTrigger> trigger = MakeTrigger({0, 0, 20});
    // Takes the clock well past lastHandleTime, which starts at 0; otherwise the first Handle
    // could be skipped.
    Step(1);
    trigger->Handle();
    EXPECT_FALSE(trigger->IsApproached()) << "not seen yet";
    See(*trigger, true);
    // 0.02 s is less than the interval of about 0.033 s. The next step brings the total to 0.07 s,
    // which is enough.
    Step(0.02f);
    trigger->Handle();
    EXPECT_EQ(trigger->Visibility(), State::Invisible) << "too soon after the last time";
    Step();
    trigger->Handle();
    EXPECT_EQ(trigger->Visibility(), State::Visible);
    EXPECT_EQ(trigger->FrustumVisibility(), State::Visible);
    EXPECT_TRUE(trigger->IsApproached());
    const float start = Time::Now();
    // The sighting and the approach happen in the same Handle, so they share one time.
    EXPECT_EQ(trigger->CastHitStartTime(), start);
    EXPECT_EQ(trigger->BecameVisibleTime(), start);

    // Smoke stands in the way, then a wall, then something that shots go past.
    const struct {
        int layer;
        bool trigger, reaches;
    } cases[] = {
        {Layers::IgnoreMarkers, true, false}, {Layers::Bullet, false, false}, {Layers::Default, false, true}};
    const Ref<Object> obstacle = Object::Make("obstacle");
    // Halfway to the trigger, on the line from the camera.
    obstacle->SetPosition({0, 0, 10});
    const Ref<BoxCollider> box = obstacle->Add<BoxCollider>();
    for (const auto& each : cases) {
        obstacle->SetLayer(each.layer);
        // The first two layers are in RaycastMask and the third isn't. The first case also shows
        // that a trigger collider can block the look.
        box->SetTrigger(each.trigger);
        Step();
        trigger->Handle();
        EXPECT_EQ(trigger->IsApproached(), each.reaches) << each.layer;
    }
    See(*trigger, false);
    Step();
    trigger->Handle();
    EXPECT_FALSE(trigger->IsApproached());
    // Hiding the object ends the approach in the same Handle, so both end times are now.
    EXPECT_EQ(trigger->CastHitEndTime(), Time::Now());
    EXPECT_EQ(trigger->BecameInvisibleTime(), Time::Now());
    // The last obstacle let the look through again after two that blocked it, which began a new
    // approach.
    EXPECT_GT(trigger->CastHitStartTime(), start);
}

class MarkerControlsTest : public MarkersTest {
protected:
    MarkerControlsTest() {
        // Sets the private reference to the marker area by its field name, since these controls
        // are built in code and not loaded from a scene.
        struct Template : FieldVisitor {
            Ref<RectPlacement> area;
            void VisitReference(const char* name, const ReferenceField& field) override {
                if (std::string_view(name) == "_markerArea") field.Set(area.Get());
            }
        } fields;
        fields.area = &RectPlacement::Of(*controls);
        // Makes the area as large as the canvas, on which the expected marker positions depend.
        fields.area->FillParent();
        controls->VisitFields(fields);
        // A child of the controls' object, which is also the marker area, so Initialize finds it
        // as a template.
        view = Object::MakeWith<TestView>("view", Ref<Object>(&controls->GetObject()));
    }
    void Initialize() { controls->Initialize({std::make_shared<TestPresenter>()}, camera->Find<Camera>()); }

    Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    Ref<MarkerControls> controls =
        Object::MakeWith<MarkerControls>("Markers", Ref<Object>(&canvas->GetObject()));
    Ref<TestView> view;
};

TEST_F(MarkerControlsTest, ViewsAreLentToThoseWhoAreSeen) {
    Initialize();
    std::vector<Ref<TestTrigger>> triggers;
    for (int i = 0; i < 3; ++i) {
        triggers.push_back(MakeTrigger({float(i), 0, 10}));
        controls->RegisterObjectTrigger(triggers.back());
    }
    // Spells the triggers that have a marker as their indices, in the order in which they got it:
    // "12" means the second and then the third. It also checks that each lent view is shown.
    const auto shown = [&] {
        std::string names;
        for (const auto& each : controls->ActiveTriggers()) {
            EXPECT_TRUE(static_cast<TestView&>(*each.view).active);
            names +=
                char('0' + (std::find(triggers.begin(), triggers.end(), each.trigger) - triggers.begin()));
        }
        return names;
    };
    Step();
    // Triggers ask in the order of registration, so the two views go to the first two.
    EXPECT_EQ(shown(), "01");
    EXPECT_FALSE(view->active) << "the template is never lent";
    // The middle of the screen, in units of the area from its lower left corner.
    const auto& first = static_cast<TestView&>(*controls->ActiveTriggers()[0].view);
    // The first trigger is straight ahead, at 0.5 and 0.5 of the view, which makes 960 and 540 in
    // an area of 1920 by 1080. Its z is the 10 m to the trigger.
    EXPECT_NEAR(first.point.x, 960, 0.1f);
    EXPECT_NEAR(first.point.y, 540, 0.1f);
    EXPECT_NEAR(first.point.z, 10, 0.01f);

    triggers[0]->visible = false;
    Step();
    // The first trigger gives its view back before the third asks in the same frame, so the third
    // gets it at once and stands behind the second.
    EXPECT_EQ(shown(), "12");
    controls->RemoveTrigger(triggers[1]);
    // The second removal finds nothing and must change nothing.
    controls->RemoveTrigger(triggers[1]);
    triggers[0]->visible = true;
    Step();
    // The third trigger kept its view; the first takes the one freed by the removal and so comes
    // after it.
    EXPECT_EQ(shown(), "20");
    // Destroyed without RemoveTrigger: the next frame has to forget it and take its view back.
    Object::DestroyNow(Ref<Object>(&triggers[2]->GetObject()));
    Step();
    EXPECT_EQ(shown(), "0");
}

TEST_F(MarkerControlsTest, EachKindNeedsAPresenterAndEachTriggerOneRegistration) {
    const Ref<TestTrigger> trigger = MakeTrigger({});
    EXPECT_THROW(controls->RegisterObjectTrigger(trigger), Exception);
    // The template finds no presenter, so Initialize logs the error and leaves before the controls
    // count as initialized.
    controls->Initialize({}, camera->Find<Camera>());
    EXPECT_EQ(log.Count("No presenter found for TestView "), 1);
    EXPECT_FALSE(MarkerControls::IsInitialized());
    // Can follow the failed call, which left before it made any clones.
    Initialize();
    controls->RegisterObjectTrigger(trigger);
    // The second registration is logged and ignored, not thrown.
    controls->RegisterObjectTrigger(trigger);
    EXPECT_EQ(log.Count("Trigger of type : TestTrigger already registered"), 1);
    // It derives from TestTrigger, but kinds are looked up by the exact class, so the presenter
    // for TestTrigger doesn't serve it.
    controls->RegisterObjectTrigger(MakeTrigger<StrangeTrigger>({}));
    EXPECT_EQ(log.Count("No markerView registered for StrangeTrigger type"), 1);
}

}  // namespace
}  // namespace game

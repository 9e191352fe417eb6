/*
 * Checks what is seen, who is told of it and in which order. Handlers and the listener write into
 * one string, which Step returns and empties after running a frame; what is heard between frames
 * has to be taken out by the test itself. The last two tests run no frames and check the edge of
 * the picture and the points of a player.
 */
#include <gtest/gtest.h>

#include "engine/assets/json_record.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "player/occlusion/object_occlusion_controller.h"
#include "player/occlusion/occluder.h"
#include "player/occlusion/occlusion_camera.h"
#include "player/occlusion/occlusion_control.h"
#include "player/occlusion/player_occlusion_controller.h"

namespace game {
namespace {

// Outlives the single test, so the fixture clears it before each one.
std::string heard;

// Marks the first call with +, the call that follows it with ! and the loss with -.
struct Handler : Component, IOcclusionHandler {
    void OnOcclusionBecameVisible() override { heard += name + "+ "; }
    void OnOcclusionPostBecameVisible() override { heard += name + "! "; }
    void OnOcclusionBecameInvisible() override { heard += name + "- "; }
    std::string name;
};
struct Listener : Component, IOcclusionListener {
    void OnOcclusionBecameVisible(ObjectOccludee& occludee) override {
        heard += occludee.GetObject().Name() + " seen ";
        // Lets a test act in the middle of a judgement.
        if (Event) Event();
    }
    void OnOcclusionBecameInvisible(ObjectOccludee& occludee) override {
        heard += occludee.GetObject().Name() + " lost ";
    }
    Action<> Event;
};

// A camera at the origin that looks along z.
class OcclusionTest : public testing::Test {
protected:
    OcclusionTest() {
        heard.clear();
        camera->GetObject().Add<OcclusionCamera>();
        OcclusionControl::Instance()->AddListener(listener);
        // Added twice on purpose: each object must still be reported once.
        OcclusionControl::Instance()->AddListener(listener);
    }
    // One cubic metre with two handlers, registered.
    static Ref<ObjectOccludee> MakeObject(const char* name, Vector3 position) {
        const Ref<Object> object = Object::Make(name);
        object->SetPosition(position);
        object->Add<BoxCollider>();
        // The handlers have to be there before PreInitialize, which collects them.
        for (const char* handler : {"A", "B"}) object->Add<Handler>()->name = handler;
        const Ref<ObjectOccludee> occludee = object->Add<ObjectOcclusionController>();
        occludee->PreInitialize();
        OcclusionControl::Instance()->Register(occludee);
        return occludee;
    }
    static void MakeOccluder(Vector3 position, Vector3 size) {
        const Ref<Object> object = Object::Make("occluder");
        object->SetPosition(position);
        object->SetLocalScale(size);
        object->Add<Occluder>();
    }
    static std::string Step() {
        Loop::Step(0.02f);
        return std::exchange(heard, "");
    }

    // Members are built from top to bottom and destroyed in reverse, so the camera and the
    // listener live entirely within the client's scope.
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    const Ref<Camera> camera = Object::MakeWith<Camera>("camera");
    const Ref<Listener> listener = Object::MakeWith<Listener>("listener");
};

TEST_F(OcclusionTest, ObjectsAreSeenUntilAnOccluderHidesAllOfTheirPoints) {
    const Ref<ObjectOccludee> box = MakeObject("box", {0, 0, 10});
    // PreInitialize left the occludee disabled, so the frame passes it over.
    EXPECT_EQ(Step(), "");
    box->Initialize(true);
    EXPECT_EQ(std::exchange(heard, ""), "A+ B+ A! B! box seen ");
    EXPECT_EQ(Step(), "");

    // Something else in the way hides nothing.
    Object::MakeWith<BoxCollider>("wall")->GetObject().SetPosition({0, 0, 5});
    EXPECT_EQ(Step(), "");
    // The middle is hidden, a corner isn't.
    MakeOccluder({0, 0, 5}, {0.1f, 0.1f, 0.1f});
    // The line to the corner {0.5, 0.5, 10.5} is at x 0.24 when z is 5, well outside an occluder
    // that reaches only to 0.05.
    EXPECT_EQ(Step(), "");
    MakeOccluder({0, 0, 5}, {3, 3, 1});
    // This one reaches to 1.5, so the lines to all three points run into it.
    EXPECT_EQ(Step(), "A- B- box lost ");
    // Being hidden doesn't take the box out of the view; the two answers are kept apart.
    EXPECT_TRUE(box->IsInFrustumArea());

    // An inactive one keeps its state, though it could be seen.
    box->GetObject().SetActive(false);
    // From here the line to the middle passes z 5 at x 2, beside the large occluder.
    box->GetObject().SetPosition({4, 0, 10});
    EXPECT_EQ(Step(), "");
    box->GetObject().SetActive(true);
    Step();
    EXPECT_TRUE(box->IsVisible());
    box->GetObject().SetPosition({0, 0, -10});
    // Behind the camera the box fails the frustum test, so no ray is needed to lose it.
    EXPECT_EQ(Step(), "A- B- box lost ");
    EXPECT_FALSE(box->IsInFrustumArea());
}

TEST_F(OcclusionTest, OwnersDecideWhatIsToldToWhom) {
    const Ref<ObjectOccludee> box = MakeObject("box", {0, 0, -10});
    box->Initialize(false);
    EXPECT_TRUE(box->IsVisible());
    EXPECT_EQ(heard, "");
    // It had counted as visible since Initialize, so the first verdict is a change and is told.
    EXPECT_EQ(Step(), "A- B- box lost ");
    box->SetVisible(true);
    // The second call finds the state as it is and adds nothing to the string. The listener's
    // words are missing because forcing a state bypasses it.
    box->SetVisible(true);
    EXPECT_EQ(std::exchange(heard, ""), "A+ B+ A! B! ");
    box->OnReturnToPool();
    EXPECT_FALSE(box->IsVisible());
    EXPECT_EQ(Step(), "");
}

TEST_F(OcclusionTest, TheRegistryMayChangeWhileObjectsAreJudged) {
    const Ref<ObjectOccludee> first = MakeObject("first", {0, 0, 10});
    const Ref<ObjectOccludee> second = MakeObject("second", {0, 0, 12});
    first->Initialize(false);
    second->Initialize(false);
    // Both must start hidden: otherwise being in sight would be no change, and the listener's
    // action would not run.
    first->SetVisible(false);
    second->SetVisible(false);
    heard.clear();
    // Runs while the first object is being reported: it removes the next in line, makes the list
    // grow and destroys the object just judged.
    listener->Event = [&] {
        listener->Event = nullptr;
        OcclusionControl::Instance()->Unregister(second);
        for (int i = 0; i < 20; ++i) MakeObject("new", {0, 0, 14})->Initialize(false);
        Object::DestroyNow(Ref<Object>(&first->GetObject()));
    };
    // The second was in sight too, but its place was emptied before the walk got there.
    EXPECT_EQ(Step(), "A+ B+ A! B! first seen ");
    // The new ones counted as visible from the start and are in sight, so their first judgement is
    // silent.
    EXPECT_EQ(Step(), "");
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(OcclusionTest, WithoutACameraNothingIsJudged) {
    const Ref<ObjectOccludee> box = MakeObject("box", {0, 0, 10});
    Object::DestroyNow(Ref<Object>(&camera->GetObject()));
    box->Initialize(true);
    // The judgement returns before it touches the state, so None stays.
    EXPECT_EQ(box->State(), OcclusionState::None);
    EXPECT_EQ(Step(), "");
    // The next one goes on with it, before its first frame.
    Object::MakeWith<Camera>("other")->GetObject().Add<OcclusionCamera>();
    box->Initialize(true);
    EXPECT_TRUE(box->IsVisible());
}

TEST_F(OcclusionTest, PointsOnTheBorderOfThePictureCount) {
    const OcclusionControl& control = *OcclusionControl::Instance();
    // Half the picture's width at distance 1, which is why the points beside the border have z 1.
    // They lie a thousandth to either side, so that rounding can't decide.
    const float right = camera->HalfHeight() * camera->Aspect();
    EXPECT_TRUE(control.CheckVisibilityByFrustumPlane({right * 0.999f, 0, 1}));
    EXPECT_FALSE(control.CheckVisibilityByFrustumPlane({right * 1.001f, 0, 1}));
    EXPECT_TRUE(control.CheckVisibilityByFrustumPlane({0, 0, 10000}));
    EXPECT_FALSE(control.CheckVisibilityByFrustumPlane({0, 0, 0}));
    EXPECT_FALSE(control.CheckVisibilityByFrustumPlane({0, 0, -1}));
}

TEST_F(OcclusionTest, PlayersLeanTheirPointsTowardsTheViewer) {
    const Ref<PlayerOcclusionController> player = Object::MakeWith<PlayerOcclusionController>("player");
    // Each pair gives a point's offset to the side and its height; the player stands at the
    // origin.
    ReadJsonRecord(
        R"({"_hitPoints": [[0.3, 1.6], [0, 1.4], [0, 1.2], [0, 0.8], [0, 0.5], [0, 0.1], [1, 1]]})", &*player,
        [](void* of, FieldVisitor& visit) {
            static_cast<PlayerOcclusionController*>(of)->VisitFields(visit);
        });

    const std::vector<Vector3> fromAbove = player->GetRaycastHitPoints({0, 1.7f, 10});
    // From a height of 1.7 the top point leans away from the viewer at z 10, by 0.4, while the one
    // at height 0.1 leans towards them by as much.
    EXPECT_EQ(fromAbove[0], (Vector3{-0.3f, 1.6f, -0.4f}));
    EXPECT_EQ(fromAbove[1], (Vector3{0, 1.4f, -0.2f}));
    EXPECT_EQ(fromAbove[5], (Vector3{0, 0.1f, 0.4f}));
    // The seventh point keeps its offset to the side but doesn't lean.
    EXPECT_EQ(fromAbove[6], (Vector3{-1, 1, 0}));
    const std::vector<Vector3> level = player->GetRaycastHitPoints({0, 0, 10});
    // From the ground the lean of the top point is turned round: 0.4 towards the viewer.
    EXPECT_EQ(level[0], (Vector3{-0.3f, 1.6f, 0.4f}));
    // From straight above there is no horizontal direction to the viewer, so both the offset and
    // the lean vanish.
    EXPECT_EQ(player->GetRaycastHitPoints({0, 5, 0})[0], (Vector3{0, 1.6f, 0}));
}

}  // namespace
}  // namespace game

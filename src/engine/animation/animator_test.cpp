/*
 * Checks the animator through its public face on a small figure: a spine, a hand below it, and a
 * panel that clips fade and that records their events. The fixture builds one state machine with a
 * base layer and an arms layer, and each test sets parameters or forces states, advances by chosen
 * seconds, and compares angles, fields and events with values that can be worked out by hand.
 * Tests that look at bones must call Load first, because bone tracks are not there before that.
 */
#include "engine/animation/animator.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"

namespace game {
namespace {

// A widget that clips fade, and that hears their events.
class Panel : public Component {
public:
    float _alpha = 1;
    Colour _colour;
    std::string heard;
    int validations = 0;

    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(_alpha));
        visit(FIELD(_colour));
    }
    void OnValidate() override { ++validations; }
    bool Invoke(std::string_view operation) override {
        heard += std::string(operation) + " ";
        // The animator sits on the same object, so this event switches off the very animator whose
        // clip called it.
        if (operation == "Close") GetObject().SetActive(false);
        return operation != "Nothing";
    }
};

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        const Ref<AnimationClip> open = Clip(1, false);
        open->properties = {{"", "Panel", "_alpha", Curve::Linear({{0, 0}, {1, 1}})},
                            {"", "Panel", "_colour.g", Curve::Linear({{0, 0.5f}})}};
        open->events = {{0, "Begin"}, {1, "Opened"}};
        const Ref<AnimationClip> close = Clip(0.5f, false);
        close->events = {{0.5f, "Close"}};

        const Ref<AnimationClip> walk = Clip(1, true);
        // The spine turns from 0 to 90 degrees and the hand moves from 0 to 1 in one loop, so half
        // way they are at 45 and 0.5.
        walk->bones = {{"Spine", {{0, 0, 0}, {0, 90, 0}}, {}}, {"Hand", {}, {{0, 0, 0}, {1, 0, 0}}}};
        walk->parameters = {{"Step", Curve::Linear({{0, 0}, {1, 1}})}};
        walk->events = {{0.25f, "Foot"}};
        const Ref<AnimationClip> run = Clip(0.5f, true);
        run->bones = {{"Spine", {{0, 90, 0}}, {}}};
        const Ref<AnimationClip> aim = Clip(1, false);
        aim->bones = {{"Hand", {{90, 0, 0}}, {}}};
        const Ref<AnimationClip> recoil = Clip(1, false);
        recoil->bones = {{"Hand", {{0, 0, 0}, {-40, 0, 0}}, {}}};

        machine->SetName("Machine");
        for (const auto& [name, kind] : {std::pair("open", ParameterKind::Trigger),
                                         {"close", ParameterKind::Trigger},
                                         {"aim", ParameterKind::Bool},
                                         {"Weapon", ParameterKind::Integer},
                                         {"Speed", ParameterKind::Float},
                                         {"Step", ParameterKind::Float},
                                         {"Recoil", ParameterKind::Float}}) {
            machine->parameters.push_back({name, kind});
        }
        using State = StateMachine::State;
        const auto playing = [](const char* name, const Ref<AnimationClip>& clip) {
            State state{name};
            state.motion.clip = clip;
            return state;
        };
        State move{"Move"};
        // Walk lies at 0 and run at 1 on the Speed axis, so a Speed of 0.5 takes half of each.
        move.motion.blend.resize(2);
        move.motion.blend[0].clip = walk;
        move.motion.blend[1].clip = run;
        move.motion.blend[1].at = {1, 0};
        move.motion.x = "Speed";
        State hold = playing("Hold", aim);
        hold.added.resize(1);
        hold.added[0].clip = recoil;
        // The parameter takes the place of time here: Recoil 0.5 holds the clip at its middle,
        // however long the state has lasted.
        hold.added[0].progress = "Recoil";

        StateMachine::Layer base{"Base", "Closed"};
        base.states = {State{"Closed"}, playing("Open", open), playing("Closing", close), move};
        // The first transition has no source state, so it can start from any state, Open included.
        // The last one waits for one whole loop of Open and enters Move half way through.
        base.transitions = {{"", "", "Open", {{"open"}}},
                            {"leave", "Open", "Closing", {{"close"}}, -1, 0.5f},
                            {"", "Open", "Move", {{"Weapon", Comparison::Equal, 3}}, 1, 0.2f, 0.5f}};
        StateMachine::Layer arms{"Arms"};
        // The arms layer moves the hand and what is below it; the base layer names no nodes and so
        // moves everything.
        arms.nodes = {"Hand"};
        arms.states = {State{"Empty"}, hold};
        arms.transitions = {{"", "Empty", "Hold", {{"aim"}}},
                            {"", "Hold", "Empty", {{"aim", Comparison::NotSet}}, -1, 1}};
        machine->layers = {base, arms};

        object = Object::Make("Figure");
        spine = Object::Make("Spine", object);
        hand = Object::Make("Hand", spine);
        panel = object->Add<Panel>();
        animator = object->Add<Animator>();
        animator->SetStateMachine(machine);
    }

    static Ref<AnimationClip> Clip(float length, bool loops) {
        const Ref<AnimationClip> clip = MakeRef<AnimationClip>();
        clip->length = length;
        clip->loops = loops;
        return clip;
    }
    // Tracks are made from the fields when they are loaded.
    void Load() {
        for (const StateMachine::Clip& clip : machine->Clips()) clip.clip->OnLoad();
    }
    // Reading also empties the record, so each check sees just the events since the one before.
    std::string Heard() { return std::exchange(panel->heard, ""); }

    // The client and its scope are declared first because members are built in this order and
    // destroyed in the reverse one: the objects below are made inside the scope and are gone
    // before it ends.
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    Ref<StateMachine> machine = MakeRef<StateMachine>();
    Ref<Object> object, spine, hand;
    Ref<Panel> panel;
    Ref<Animator> animator;
};

TEST_F(AnimatorTest, AScreenOpensByATriggerAndClosesByAnEvent) {
    panel->_alpha = 0;
    animator->SetTrigger("open");
    Loop::Step(0.25f);
    EXPECT_TRUE(animator->CurrentState(0).Is("Open"));
    EXPECT_TRUE(animator->CurrentState(0).Is("Base.Open"));
    EXPECT_EQ(panel->_alpha, 0);
    EXPECT_EQ(Heard(), "Begin ");
    Loop::Step(0.25f);
    EXPECT_FLOAT_EQ(panel->_alpha, 0.25f);
    EXPECT_FLOAT_EQ(panel->_colour.g, 0.5f);
    // Only changes are reported: the first step changes the colour while alpha stays 0, the second
    // changes alpha while the colour stays 0.5.
    EXPECT_EQ(panel->validations, 2);

    // A trigger set again restarts the clip.
    animator->SetTrigger("open");
    Loop::Step(0.25f);
    EXPECT_EQ(panel->_alpha, 0);
    // Eight steps of 0.25 seconds make two lengths of the clip. Its time goes on to 2, but the
    // curve stays at its end and Opened is called once, when time reaches 1.
    for (int i = 0; i < 8; ++i) Loop::Step(0.25f);
    EXPECT_EQ(panel->_alpha, 1);
    EXPECT_FLOAT_EQ(animator->CurrentState(0).normalizedTime, 2);
    EXPECT_EQ(Heard(), "Begin Opened ");

    animator->SetTrigger("close");
    Loop::Step(0.25f);
    EXPECT_TRUE(animator->IsInTransition(0));
    EXPECT_TRUE(animator->NextState(0).Is("Closing"));
    EXPECT_EQ(animator->CurrentTransition(0).name, NameHash("leave"));
    // The transition lasts 0.5 seconds, so this step brings it half way. The closing clip is as
    // long, so the next step ends both and reaches the event at the clip's end.
    Loop::Step(0.25f);
    EXPECT_FLOAT_EQ(animator->CurrentTransition(0).normalizedTime, 0.5f);
    Loop::Step(0.25f);
    EXPECT_EQ(Heard(), "Close ");
    EXPECT_FALSE(object->IsActive());

    // An inactive object takes no triggers and comes back at the start, able to take them at once.
    animator->SetTrigger("open");
    object->SetActive(true);
    animator->Advance(0);
    EXPECT_TRUE(animator->CurrentState(0).Is("Closed"));
    animator->SetTrigger("open");
    animator->Advance(0);
    EXPECT_TRUE(animator->CurrentState(0).Is("Open"));
}

// The hooks of components that stand before the animator run before its own.
TEST_F(AnimatorTest, ATriggerSetByTheActivationItselfCounts) {
    class Opener : public Component {
    public:
        Ref<Animator> animator;
        void OnEnabled() override {
            // The hook must bear a null animator, since the field is filled only after Add has
            // returned.
            if (animator) animator->SetTrigger("open");
        }
    };
    const Ref<Object> button = Object::Make("button");
    const Ref<Opener> opener = button->Add<Opener>();
    opener->animator = button->Add<Animator>();
    opener->animator->SetStateMachine(machine);
    button->SetActive(false);
    button->SetActive(true);
    Loop::Step(0.1f);
    EXPECT_TRUE(opener->animator->CurrentState(0).Is("Open"));
}

TEST_F(AnimatorTest, ForcedStatesShowExactlyWhatWasAsked) {
    Load();
    animator->Play("Move", 0, 2.5f);
    // Play only leaves a request; the current state changes at the next evaluation.
    EXPECT_TRUE(animator->CurrentState(0).Is("Closed"));
    Loop::Step(0.1f);
    // The step of 0.1 seconds is not added to a state that was just forced. The next step adds it
    // and gives 2.6.
    EXPECT_FLOAT_EQ(animator->CurrentState(0).normalizedTime, 2.5f);
    EXPECT_NEAR(spine->LocalAngles().y, 45, 0.01f);
    EXPECT_NEAR(hand->LocalPosition().x, 0.5f, 1e-5f);
    EXPECT_FLOAT_EQ(animator->GetFloat("Step"), 0.5f);
    Loop::Step(0.1f);
    EXPECT_FLOAT_EQ(animator->CurrentState(0).normalizedTime, 2.6f);

    animator->Play("Nowhere");
    animator->Play("Move", 7);
    // Move is already the current state, so this request is dropped, like the unknown state and
    // layer above.
    animator->CrossFade("Move", 0, 0.5f);
    animator->Advance(0);
    EXPECT_FALSE(animator->IsInTransition(0));

    // Half of Move's length of 1 second gives a transition of 0.5 seconds.
    animator->CrossFade("Open", 0, 0.5f, 0.25f);
    animator->Advance(0);
    EXPECT_FLOAT_EQ(animator->NextState(0).normalizedTime, 0.25f);
    animator->Advance(0.25f);
    // Asking again for the state that is being entered must not restart it: the transition stays
    // half way and Open stays at 0.25 + 0.25.
    animator->CrossFade("Open", 0, 0.5f, 0.25f);
    animator->Advance(0);
    EXPECT_FLOAT_EQ(animator->CurrentTransition(0).normalizedTime, 0.5f);
    EXPECT_FLOAT_EQ(animator->NextState(0).normalizedTime, 0.5f);
    animator->Advance(0.25f);
    EXPECT_TRUE(animator->CurrentState(0).Is("Open"));
}

TEST_F(AnimatorTest, BlendsByParametersAndPassesEventsOncePerLoop) {
    Load();
    animator->Play("Move");
    animator->Advance(0);
    struct Case {
        float speed, angle, length;
    };
    // At 0.5 the length is half of 1 plus half of 0.5, so 0.75. A Speed of 3 lies beyond the last
    // clip and gives the same as 1.
    for (const Case& c : {Case{0, 0, 1}, {0.5f, 45, 0.75f}, {1, 90, 0.5f}, {3, 90, 0.5f}}) {
        animator->SetFloat("Speed", c.speed);
        animator->Advance(0);
        EXPECT_NEAR(spine->LocalAngles().y, c.angle, 0.01f) << c.speed;
        EXPECT_FLOAT_EQ(animator->CurrentState(0).length, c.length);
    }
    animator->SetFloat("Speed", 0);
    Heard();
    // Three seconds are three loops of walk, and each passes the event at 0.25 once.
    for (int i = 0; i < 30; ++i) animator->Advance(0.1f);
    EXPECT_EQ(Heard(), "Foot Foot Foot ");
}

TEST_F(AnimatorTest, AnUpperLayerMovesItsNodesOnly) {
    Load();
    animator->Play("Move", 0, 0.5f);
    animator->SetBool("aim", true);
    animator->SetFloat("Recoil", 0.5f);
    animator->Advance(0);
    // Aim holds the hand at 90 degrees and half of the recoil takes 20 off. The spine keeps what
    // the base layer gives it.
    EXPECT_NEAR(hand->LocalAngles().x, 70, 0.01f);
    EXPECT_NEAR(spine->LocalAngles().y, 45, 0.01f);

    // Disabled it moves nothing and keeps its state; code has the last word over bones.
    animator->SetEnabled(false);
    spine->SetLocalAngles({0, 10, 0});
    animator->Advance(1);
    EXPECT_NEAR(spine->LocalAngles().y, 10, 0.01f);
    animator->SetEnabled(true);
    EXPECT_TRUE(animator->CurrentState(1).Is("Hold"));
}

TEST_F(AnimatorTest, ARigGivesBonesTheirRestPose) {
    Load();
    const Ref<Rig> rig = MakeRef<Rig>();
    rig->bones = {{"Spine", "", {0, 1, 0}, {0, 20, 0}}, {"Hand", "Spine", {}, {}}};
    animator->SetRig(rig);
    // Closed moves no bone, so the spine must leave this angle and return to the 20 degrees of the
    // rig.
    spine->SetLocalAngles({0, 170, 0});
    animator->Advance(0);
    EXPECT_NEAR(spine->LocalAngles().y, 20, 0.01f);
    EXPECT_EQ(spine->LocalPosition(), Vector3(0, 1, 0));
    // Half way from nothing to a clip is half way from the rest pose.
    animator->CrossFade("Move", 0, 1);
    animator->Advance(0);
    animator->SetFloat("Speed", 1);
    // Half way through the transition of 1 second, the run's 90 degrees and the rest pose's 20
    // give 55.
    animator->Advance(0.5f);
    EXPECT_NEAR(spine->LocalAngles().y, 55, 0.1f);
}

TEST_F(AnimatorTest, ATransitionThatIsBrokenIntoGoesOnFromWhatItShowed) {
    Load();
    animator->Play("Move", 0, 0);
    animator->SetFloat("Speed", 1);
    animator->Advance(0);
    // At Speed 1 the Move state is 0.5 seconds long, so 0.25 seconds later this transition is half
    // way when the next one breaks in.
    animator->CrossFade("Closing", 0, 1);
    animator->Advance(0);
    animator->Advance(0.25f);
    const float shown = spine->LocalAngles().y;
    animator->CrossFade("Open", 0, 1);
    animator->Advance(0);
    EXPECT_NEAR(spine->LocalAngles().y, shown, 0.01f);
}

TEST_F(AnimatorTest, NamesAreTheSameNumbersForever) {
    EXPECT_EQ(NameHash("Idle_AKR").value, NameHash(std::string("Idle_AKR")).value);
    // These are well-known results of 32-bit FNV-1a, so a change to the function shows here even
    // if it agrees with itself.
    EXPECT_EQ(NameHash("a").value, int32_t(0xE40C292Cu));
    EXPECT_EQ(NameHash("foobar").value, int32_t(0xBF9CF968u));
}

}  // namespace
}  // namespace game

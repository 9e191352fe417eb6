/*
 * Checks objects, components, routines and scenes by the exact order of what happens to them.
 * Witness appends a word to a story for the hooks it gets, and ObjectTest::Take returns that story
 * and empties it, so an expected story covers only what came since the last Take. Frames pass only
 * when a test calls Loop::Step, which makes waits and orders repeatable. Objects live in the
 * client whose scope is open, so the fixture opens one before a test makes anything.
 */
#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/objects/component.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

// Writes down what happens to it.
class Witness : public Component {
public:
    static inline ClientLocal<std::string> Story;
    std::string _letter;
    Ref<Witness> _friend;
    std::vector<Ref<Object>> _places;
    Ref<Witness> other;
    bool hidesItself = false;

    // A witness without a letter yet tells as a question mark, which shows that a hook ran before
    // the letter was set.
    void Tell(const char* what) { *Story += (_letter.empty() ? "?" : _letter) + what + " "; }
    void OnCreate() override {
        Tell("create");
        if (hidesItself) GetObject().SetActive(false);
    }
    void OnEnabled() override { Tell("on"); }
    void OnDisabled() override { Tell("off"); }
    void OnStart() override { Tell("start"); }
    void OnFrame() override {
        Tell("frame");
        if (_letter == "!") throw InvalidOperationException("bad day");
    }
    void OnRemoved() override { Tell(_friend ? "removed+" : "removed"); }
    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(_letter));
        visit(FIELD(_friend));
        visit(FIELD(_places));
    }
    Routine Count(int steps) {
        for (int i = 0; i < steps; ++i) {
            Tell("step");
            co_yield nullptr;
        }
        Tell("done");
    }
    Routine Outer() {
        try {
            co_yield Count(1);
            co_yield Fail();
        } catch (const InvalidOperationException&) {
            Tell("caught");
        }
        co_yield Wait::Seconds(0.05f);
        Tell("end");
    }
    Routine Fail() {
        co_yield nullptr;
        throw InvalidOperationException("routine");
    }
};
REGISTER_CLASS(Witness);

class ObjectTest : public testing::Test {
protected:
    std::string Take() { return std::exchange(*Witness::Story, ""); }
    // Switches the object off before adding the witness, so no hook runs until a test activates
    // it, and OnCreate already finds its letter.
    Ref<Witness> Make(const char* letter, const Ref<Object>& parent = nullptr) {
        const Ref<Object> object = Object::Make(letter, parent);
        object->SetActive(false);
        const Ref<Witness> witness = object->Add<Witness>();
        witness->_letter = letter;
        return witness;
    }

    // Built in this order and destroyed in reverse, so the client outlives the scope that refers
    // to it.
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(ObjectTest, HooksComeInOrderAndInsideTheActivatingCall) {
    const Ref<Witness> a = Make("a");
    const Ref<Witness> b = Make("b", Ref<Object>(&a->GetObject()));
    b->GetObject().SetActive(true);
    EXPECT_EQ(Take(), "");
    a->GetObject().SetActive(true);
    EXPECT_EQ(Take(), "acreate aon bcreate bon ");
    Loop::Step(0.01f);
    EXPECT_EQ(Take(), "astart bstart aframe bframe ");
    // b's own switch stays off while its object goes off and on with a, so b tells nothing more;
    // OnStart does not come a second time for a.
    b->SetEnabled(false);
    a->GetObject().SetActive(false);
    a->GetObject().SetActive(true);
    Loop::Step(0.01f);
    EXPECT_EQ(Take(), "boff aoff aon aframe ");
    // Takes effect in the next step, after the frame hooks: a still gets its frame, then its child
    // goes with it. b is disabled already and tells no off.
    Object::Destroy(Ref<Object>(&a->GetObject()));
    EXPECT_TRUE(b);
    Loop::Step(0.01f);
    EXPECT_EQ(Take(), "aframe aoff aremoved bremoved ");
    EXPECT_FALSE(b);
    EXPECT_EQ(b.Kept()->_letter, "b");
}

TEST_F(ObjectTest, AHookMaySwitchItsObjectOff) {
    const Ref<Witness> a = Make("a");
    a->hidesItself = true;
    a->GetObject().SetActive(true);
    EXPECT_FALSE(a->GetObject().IsActive());
    // Neither on nor off follows, since the object was off again before OnEnabled was due.
    EXPECT_EQ(Take(), "acreate ");
}

TEST_F(ObjectTest, AFailingHookCostsOneLineAndThatCallOnly) {
    Make("!")->GetObject().SetActive(true);
    Make("b")->GetObject().SetActive(true);
    Loop::Step(0.01f);
    Loop::Step(0.01f);
    EXPECT_EQ(Take(), "!create !on bcreate bon !start bstart !frame bframe !frame bframe ");
    // The hook threw in both frames, but the second time added no line; b got its frames all the
    // same.
    EXPECT_EQ(log.Text(), "error [Witness] Unhandled InvalidOperationException: bad day\n");
}

TEST_F(ObjectTest, AHookThatFailsInEveryFrameDoesntFloodTheLog) {
    Make("!")->GetObject().SetActive(true);
    // 150 failures give three lines with the message, and the count of 100 is told once.
    for (int i = 0; i < 150; ++i) Loop::Step(0.01f);
    EXPECT_EQ(log.Count("bad day"), 3);
    EXPECT_EQ(log.Count("100 times by now"), 1);
}

TEST_F(ObjectTest, ObjectsActivatedDuringThePassWaitForTheNextFrame) {
    class Waker : public Component {
    public:
        Ref<Object> sleeper;
        void OnFrame() override { sleeper->SetActive(true); }
    };
    const Ref<Witness> sleeper = Make("s");
    const Ref<Waker> waker = Object::MakeWith<Waker>("waker");
    waker->sleeper = Ref<Object>(&sleeper->GetObject());
    // The sleeper gets create and on within the waker's OnFrame; its start and first frame come a
    // step later.
    Loop::Step(0.01f);
    EXPECT_EQ(Take(), "screate son ");
    Loop::Step(0.01f);
    EXPECT_EQ(Take(), "sstart sframe ");
}

TEST_F(ObjectTest, CopiesPointIntoThemselves) {
    const Ref<Witness> a = Make("a");
    const Ref<Witness> b = Make("b", Ref<Object>(&a->GetObject()));
    const Ref<Witness> outside = Make("o");
    a->_friend = b;
    b->_friend = outside;
    b->_places = {Ref<Object>(&a->GetObject()), nullptr, Ref<Object>(&outside->GetObject())};
    b->GetObject().SetActive(true);
    b->GetObject().SetLocalPosition({1, 2, 3});
    a->GetObject().SetActive(true);
    Take();

    // The fields are filled in before the hooks run, or the copies would tell question marks
    // instead of letters.
    const Ref<Object> copy = a->GetObject().Clone();
    EXPECT_EQ(Take(), "acreate aon bcreate bon ");
    EXPECT_EQ(copy->Name(), "a");
    const Ref<Witness> copyB = copy->Child(0)->Find<Witness>();
    // References into the copied tree turn to the copy, those to the outside stay as they are and
    // null stays null.
    EXPECT_EQ(copy->Find<Witness>()->_friend, copyB);
    EXPECT_NE(copyB, b);
    EXPECT_EQ(copyB->_friend, outside);
    EXPECT_EQ(copyB->_places[0], copy);
    EXPECT_EQ(copyB->_places[1], nullptr);
    EXPECT_EQ(copyB->_places[2].Get(), &outside->GetObject());
    EXPECT_EQ(copyB->GetObject().Position(), (Vector3{1, 2, 3}));
}

// What a component that is made in the middle of a frame may count on.
class Newcomer : public Witness {
public:
    void OnPhysicsStep() override { Tell("physics"); }
    void OnLateFrame() override { Tell("late"); }
};

TEST_F(ObjectTest, NewcomersAreInTheNextPhysicsStepAndOnTimeForDrawing) {
    class Maker : public Component {
    public:
        void OnFrame() override {
            if (std::exchange(done, true)) return;
            Object::MakeWith<Newcomer>("new")->_letter = "n";
        }
        bool done = false;
    };
    Object::MakeWith<Maker>("maker");
    Loop::Step(0.02f);
    // The letter is set once MakeWith has returned, hence the question marks. Made during the
    // frame hooks, the newcomer misses OnFrame but still gets start and the late hook.
    EXPECT_EQ(Take(), "?create ?on nstart nlate ");
    Loop::Step(0.02f);
    EXPECT_EQ(Take(), "nphysics nframe nlate ");
    // In the queue, before the physics steps.
    client.Queue().Post([] { Object::MakeWith<Newcomer>("posted")->_letter = "p"; });
    Loop::Step(0.02f);
    // Made before the physics steps, p takes part in them at once, with its start told just before
    // its first physics.
    EXPECT_EQ(Take(), "?create ?on nphysics pstart pphysics nframe pframe nlate plate ");
}

struct Place {
    int number = 0;
    Ref<Object> where;
    // Lets a plain record be walked field by field, so that the reference within it can be
    // redirected in a copy.
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(number));
        visit(FIELD(where));
    }
};

class Map : public Component {
public:
    Place _first;
    std::vector<Place> _places;
    std::shared_ptr<Place> _shared;
    Vector3 _size;
    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(_first));
        visit(FIELD(_places));
        visit(FIELD(_shared));
        visit(FIELD(_size));
    }
};

TEST_F(ObjectTest, RecordsAreCopiedUnlessShared) {
    const Ref<Map> map = Object::MakeWith<Map>("map");
    const Ref<Object> inside = Object::Make("inside", Ref<Object>(&map->GetObject()));
    const Ref<Object> outside = Object::Make("outside");
    map->_first = {1, inside};
    map->_places = {{2, outside}, {3, inside}};
    map->_shared = std::make_shared<Place>(Place{4, inside});
    map->_size = {1, 2, 3};

    const Ref<Map> copy = map->GetObject().Clone()->Find<Map>();
    EXPECT_EQ(copy->_first.number, 1);
    EXPECT_EQ(copy->_first.where, copy->GetObject().Child(0));
    ASSERT_EQ(copy->_places.size(), 2u);
    EXPECT_EQ(copy->_places[0].where, outside);
    EXPECT_EQ(copy->_places[1].number, 3);
    EXPECT_EQ(copy->_places[1].where, copy->GetObject().Child(0));
    // A shared record is not copied: both maps hold the same one, so its reference still leads to
    // the original's child.
    EXPECT_EQ(copy->_shared, map->_shared);
    EXPECT_EQ(copy->_shared->where, inside);
    EXPECT_EQ(copy->_size, (Vector3{1, 2, 3}));

    // What is destroyed takes nothing from the others, and still tells what it knew of them.
    Object::DestroyNow(Ref<Object>(&copy->GetObject()));
    EXPECT_EQ(map->_shared->where, inside);
    EXPECT_EQ(copy.Kept()->_places[0].where, outside);
}

TEST_F(ObjectTest, RoutinesNestWaitAndEndWithTheirObject) {
    const Ref<Witness> a = Make("a");
    EXPECT_EQ(a->StartRoutine(a->Count(1)), nullptr);
    EXPECT_EQ(log.Count("inactive"), 1);
    a->GetObject().SetActive(true);
    // Keeps frame hooks out of the story; routines run on a disabled component as long as its
    // object is active.
    a->SetEnabled(false);
    Take();

    // Count runs its first step within this call, so its word is there before any frame.
    const RoutineHandle outer = a->StartRoutine(a->Outer());
    EXPECT_EQ(Take(), "astep ");
    // Count ends and Outer goes on in the same pass, up to the first yield of Fail.
    Loop::Step(0.02f);
    EXPECT_EQ(Take(), "adone ");
    Loop::Step(0.02f);
    EXPECT_EQ(Take(), "acaught ");
    // Caught at T, the wait is due at T + 0.05: nothing at T + 0.02 and T + 0.04, end at T + 0.06.
    Loop::Step(0.02f);
    Loop::Step(0.02f);
    EXPECT_EQ(Take(), "");
    Loop::Step(0.02f);
    EXPECT_EQ(Take(), "aend ");

    a->StartRoutine(a->Count(5));
    // Ends the routine for good; activating the object again does not bring it back, so no further
    // step is told.
    a->GetObject().SetActive(false);
    a->GetObject().SetActive(true);
    Loop::Step(0.02f);
    EXPECT_EQ(Take(), "astep ");
}

TEST_F(ObjectTest, ADelayedCallOutlivesDeactivationAndLaterOnesButNotItsObject) {
    class Notice : public Witness {
    public:
        virtual void Hide() { Tell("base"); }
    };
    class Sale : public Notice {
    public:
        void Hide() override { Tell("hide"); }
    };
    const Ref<Notice> notice = Object::MakeWith<Sale>("sale");
    notice->CallLater(0.05f, &Notice::Hide);
    notice->CallLater(0.09f, &Notice::Hide);
    notice->CallLater(0.2f, &Notice::Hide);
    notice->GetObject().SetActive(false);
    Take();
    // Five steps end at 0.02, 0.04, 0.06, 0.08 and 0.10, so the call due at 0.05 comes in the
    // third and the one at 0.09 in the fifth. The call due at 0.2 is still open when the object is
    // destroyed.
    const char* const expected[] = {"", "", "?hide ", "", "?hide "};
    for (const char* told : expected) {
        Loop::Step(0.02f);
        EXPECT_EQ(Take(), told);
    }
    Object::DestroyNow(Ref<Object>(&notice->GetObject()));
    Take();
    Loop::Step(0.3f);
    EXPECT_EQ(Take(), "");
}

TEST_F(ObjectTest, ARoutineGoesOnInTheNextFrameWhereverInTheFrameItBegan) {
    class Loader : public Witness {
    public:
        void OnFrame() override {
            if (!std::exchange(done, true)) StartRoutine(Reload());
        }
        Routine Reload() {
            // The load comes before the routine goes on, so the dialog lands in the new scene.
            Scenes::Load("next");
            co_yield nullptr;
            Object::Make("dialog");
            co_yield Wait::PhysicsStep();
            // Zero seconds still cost a frame: yielded in the physics pass of the third step, this
            // ends in the fourth.
            co_yield Wait::Seconds(0);
            Tell("end");
        }
        bool done = false;
    };
    Scenes::SetReader([](const std::string& name) { return true; });
    const Ref<Loader> loader = Object::MakeWith<Loader>("loader");
    loader->GetObject().SurviveSceneLoads();
    Take();
    Loop::Step(0.02f);
    EXPECT_FALSE(Object::FindByName("dialog"));
    Loop::Step(0.02f);
    EXPECT_TRUE(Object::FindByName("dialog")) << "in the new scene";
    Loop::Step(0.02f);
    EXPECT_EQ(Take(), "?start ");
    Loop::Step(0.02f);
    EXPECT_EQ(Take(), "?end ");
}

TEST_F(ObjectTest, SceneLoadsRemoveEverythingBeforeAnythingIsMade) {
    Scenes::SetReader([](const std::string& name) {
        if (name == "none") return false;
        const Ref<Witness> made = Object::MakeWith<Witness>(name);
        // Set after MakeWith, yet the story starts with xcreate: the hooks of what a reader makes
        // come later than this line.
        made->_letter = name;
        return true;
    });
    Scenes::Load("x");
    Loop::Step(0.01f);
    EXPECT_EQ(Take(), "xcreate xon xstart xframe ");
    const Ref<Witness> x = Scenes::FindComponent<Witness>();
    const Ref<Witness> kept = Make("k");
    kept->GetObject().SurviveSceneLoads();
    // A ring of references between the dead must not keep their memory.
    x->other = Make("y");
    x->other->other = x;
    RefWatch memory(x->Life());
    // Unloads before it reads: the old x and y are gone by the time the new x is created, and k
    // stays.
    Scenes::Load("x");
    const auto missing = Scenes::LoadAdditive("none");
    Loop::Step(0.01f);
    EXPECT_EQ(Take(), "xoff xremoved yremoved xcreate xon xstart xframe ");
    EXPECT_TRUE(missing->HasFailed());
    EXPECT_FALSE(Scenes::IsLoaded("none"));
    EXPECT_FALSE(x);
    EXPECT_TRUE(kept);
    // Dead but readable until the next load, which frees the memory in spite of the ring.
    EXPECT_EQ(x.Kept()->_letter, "x");
    Scenes::Load("x");
    Loop::Step(0.01f);
    EXPECT_EQ(x.Kept(), nullptr);
    EXPECT_THROW(x->Tell(""), NullReferenceException);
}

// Changes the tree from within a hook.
class Meddler : public Component {
public:
    std::function<void(Meddler&)> whenRemoved = [](Meddler&) {};
    std::function<void(Meddler&)> whenMoved = [](Meddler&) {};
    std::function<void(Meddler&)> eachFrame = [](Meddler&) {};
    void OnRemoved() override { whenRemoved(*this); }
    void OnMoved() override { whenMoved(*this); }
    void OnFrame() override { eachFrame(*this); }
};
REGISTER_CLASS(Meddler);

TEST_F(ObjectTest, WhatAHookTakesOutOfADyingObjectLivesOn) {
    const Ref<Object> player = Object::Make("player");
    const Ref<Witness> bomb = Make("b", player);
    bomb->GetObject().SetActive(true);
    player->Add<Meddler>()->whenRemoved = [&](Meddler& meddler) {
        // Moves the bomb out before its turn comes, so it survives and keeps getting frames.
        bomb->GetObject().SetParent(nullptr);
        // Nothing wakes what is leaving.
        meddler.GetObject().SetActive(false);
        meddler.GetObject().SetActive(true);
        Object::Make("last word", Ref<Object>(&meddler.GetObject()));
    };
    Loop::Step(0.01f);
    Take();
    Object::Destroy(player);
    Loop::Step(0.01f);
    Take();
    EXPECT_FALSE(player);
    ASSERT_TRUE(bomb);
    Loop::Step(0.01f);
    EXPECT_EQ(Take(), "bframe ");
    EXPECT_EQ(Object::FindByName("last word"), nullptr);
    EXPECT_EQ(Scenes::Active().Roots().size(), 1u);
}

TEST_F(ObjectTest, WhatIsLeavingLeavesOnce) {
    const Ref<Object> door = Object::Make("door"), house = Object::Make("house");
    const auto count = [] { return Scenes::Active().Roots().size(); };
    const Ref<Object> lock = Object::Make("lock", door);
    for (const Ref<Object>& part : {door, lock}) {
        part->Add<Meddler>()->whenRemoved = [&](Meddler&) {
            // Destroying door again while it is leaving does nothing: door still counts as alive
            // and stays among the two roots until its hooks are through.
            Object::DestroyNow(door);
            EXPECT_TRUE(door) << "the hooks still run";
            EXPECT_EQ(count(), 2u);
        };
    }
    Object::DestroyNow(door);
    EXPECT_FALSE(door || lock);
    EXPECT_TRUE(house);
    EXPECT_EQ(count(), 1u);
}

TEST_F(ObjectTest, HooksMayChangeTheTreeTheyStandIn) {
    const Ref<Object> place = Object::Make("place");
    const Ref<Meddler> meddler = place->Add<Meddler>();
    const Ref<Object> elsewhere = Object::Make("elsewhere");
    int moves = 0;
    meddler->whenMoved = [&](Meddler& self) {
        // Only the first call changes the tree, or a move caused by SetParent would start it all
        // over.
        if (moves++) return;
        for (int i = 0; i < 20; ++i) {
            self.GetObject().Add<Witness>();
            Object::Make("sibling");
        }
        self.GetObject().SetParent(elsewhere);
    };
    place->Position();
    place->SetLocalPosition({1, 0, 0});
    EXPECT_EQ(place->Parent(), elsewhere);

    int after = 0;
    meddler->eachFrame = [&](Meddler& self) {
        Object::DestroyNow(Ref<Object>(&self.GetObject()));
        // The component's memory is still there.
        self.whenMoved = nullptr;
        ++after;
    };
    Loop::Step(0.01f);
    EXPECT_EQ(after, 1);
    EXPECT_FALSE(place);
}

TEST_F(ObjectTest, ASceneThatDoesNotExistCostsNothing) {
    Scenes::SetDefaultReader([](const std::string&) { return true; },
                             [](const std::string& name) { return name != "nowhere"; });
    // This client sets no reader of its own, so the default ones apply.
    Client other;
    Client::Scope scope(other);
    const CapturedLog lines;
    const Ref<Object> here = Object::Make("here");
    // The check for the name fails, so the current scene is kept; a found name below does replace
    // it.
    const std::shared_ptr<SceneOperation> load = Scenes::Load("nowhere");
    Loop::Step(0.01f);
    EXPECT_TRUE(load->IsDone() && load->HasFailed());
    EXPECT_EQ(lines.Count("nowhere not found"), 1);
    EXPECT_TRUE(here);
    Scenes::Load("somewhere");
    Loop::Step(0.01f);
    EXPECT_FALSE(here);
}

TEST_F(ObjectTest, ParentsCarryTheirChildren) {
    const Ref<Object> parent = Object::Make("parent");
    const Ref<Object> child = Object::Make("child", parent);
    parent->SetLocalScale({2, 2, 2});
    parent->SetLocalAngles({0, 90, 0});
    child->SetLocalPosition({0, 0, 1});
    // Scaled by 2, (0, 0, 1) becomes (0, 0, 2), and the turn of 90 degrees about y takes that to
    // (2, 0, 0).
    EXPECT_LT(Vector3::Distance(child->Position(), {2, 0, 0}), 1e-5f);
    parent->SetLocalPosition({0, 5, 0});
    EXPECT_LT(Vector3::Distance(child->Position(), {2, 5, 0}), 1e-5f);
    EXPECT_LT(Vector3::Distance(child->PointToLocal({2, 5, 0}), {}), 1e-5f);
    // The true keeps the place in the world: the parent's offset and scale go into the child's own
    // values.
    child->SetParent(nullptr, true);
    EXPECT_LT(Vector3::Distance(child->Position(), {2, 5, 0}), 1e-5f);
    EXPECT_LT(Vector3::Distance(child->LocalScale(), {2, 2, 2}), 1e-5f);
    EXPECT_THROW(parent->SetParent(parent), ArgumentException);
}

TEST_F(ObjectTest, TwoClientsShareNothing) {
    Make("a")->GetObject().SetActive(true);
    Client second;
    {
        Client::Scope other(second);
        EXPECT_EQ(*Witness::Story, "");
        EXPECT_FALSE(Object::FindByName("a"));
        Loop::Step(0.01f);
    }
    EXPECT_TRUE(Object::FindByName("a"));
    // The step ran in the second client, so the first has counted no frame.
    EXPECT_EQ(Time::FrameCount(), 0);
}

}  // namespace
}  // namespace game

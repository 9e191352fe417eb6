#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>
#include <random>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/objects/component.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

// Changes a tree of objects at random, mostly from within its hooks and routines, and looks after each frame
// whether all of it fits together. SEED=123 does the same again.
class MeddlingTest : public testing::Test {
protected:
    class Part;

    static int Below(int count) { return int(random() % unsigned(count)); }
    static Ref<Object> Any();
    static void Meddle();
    static void Change(const Ref<Object>& object, const Ref<Object>& other);
    static void Check(const Ref<Object>& object, const Ref<Object>& parent, const Scene& scene, int place);

    static inline std::mt19937 random;
    // How many changes may still come in this frame, and how many are under way, one within the other.
    static inline int left = 0, depth = 0;
};

class MeddlingTest::Part : public Component {
public:
    Ref<Object> other;
    int created = 0, started = 0, on = 0;

    void OnCreate() override { EXPECT_EQ(++created, 1), Hook(); }
    void OnStart() override { EXPECT_EQ(++started, 1), Hook(); }
    void OnEnabled() override { EXPECT_EQ(++on, 1), Hook(); }
    void OnDisabled() override { EXPECT_EQ(--on, 0), Hook(); }
    void OnFrame() override { EXPECT_TRUE(IsRunning()), Hook(); }
    void OnLateFrame() override { Hook(); }
    void OnPhysicsStep() override { Hook(); }
    void OnMoved() override { Hook(); }
    void OnParentChanged() override { Hook(); }
    void OnRemoved() override { Hook(); }
    void VisitFields(FieldVisitor& visit) override { visit(FIELD(other)); }

    void Hook() {
        if (left > 0 && depth < 4 && Below(6) == 0) Meddle();
    }
    Routine Work(int length) {
        const Ref<Part> self(this);
        const auto isMet = [self, text = std::string(50, 'x')] {
            self.Kept()->Hook();
            return text.back() == 'x' && Below(2) == 0;
        };
        for (; length > 0; --length) {
            Hook();
            const Wait waits[] = {nullptr, Wait::Seconds(0.02f), Wait::PhysicsStep(), Wait::Until(isMet)};
            co_yield waits[Below(4)];
            if (Below(4) == 0) co_yield Work(length - 1);
        }
    }
};

Ref<Object> MeddlingTest::Any() {
    const std::vector<Ref<Object>>& roots = Scenes::All()[size_t(Below(int(Scenes::All().size())))]->Roots();
    Ref<Object> at = roots.empty() ? nullptr : roots[size_t(Below(int(roots.size())))];
    while (at && at->ChildCount() > 0 && Below(3) > 0) at = at->Child(Below(at->ChildCount()));
    return at;
}

void MeddlingTest::Meddle() {
    const Ref<Object> object = Any(), other = Any();
    if (!object) return;
    --left;
    ++depth;
    try {
        Change(object, other);
    } catch (const NullReferenceException&) {
        // A hook has ended what was to be changed.
    }
    --depth;
}

void MeddlingTest::Change(const Ref<Object>& object, const Ref<Object>& other) {
    const Ref<Part> part = object->Find<Part>();
    switch (Below(part ? 18 : 12)) {
        case 0:
        case 1:
        case 2:
            Object::MakeWith<Part>("made", Below(3) > 0 ? object : nullptr)->other = other;
            break;
        case 3:
            if (object != other && !(other && other->IsBelow(*object)))
                object->SetParent(other, Below(2) > 0);
            break;
        case 4:
        case 5:
            object->SetActive(Below(2) > 0);
            break;
        case 6:
            Object::Destroy(object);
            break;
        case 7:
            Object::DestroyNow(object);
            break;
        case 8:
            if (object->ChildCount() < 4) object->Clone(other);
            break;
        case 9:
            object->Add<Part>();
            break;
        case 10:
            object->SetSiblingIndex(Below(5));
            break;
        case 11:
            if (!object->Parent() && Below(4) == 0) object->SurviveSceneLoads();
            break;
        case 12:
            object->SetPosition(object->Position() + Vector3::Up);
            break;
        case 13:
            Object::DestroyNow(object->ComponentAt(Below(object->ComponentCount())));
            break;
        case 14:
            if (object->IsActive()) part->StartRoutine(part->Work(5));
            break;
        case 15:
            part->StopAllRoutines();
            break;
        case 16:
            part->SetEnabled(Below(2) > 0);
            break;
        case 17:
            part->CallLater(0.02f, &Part::Hook);
    }
}

void MeddlingTest::Check(const Ref<Object>& object, const Ref<Object>& parent, const Scene& scene,
                         int place) {
    ASSERT_TRUE(object);
    EXPECT_EQ(object->Parent(), parent);
    EXPECT_EQ(&object->GetScene(), &scene);
    EXPECT_EQ(object->SiblingIndex(), place);
    EXPECT_EQ(object->IsActive(), object->IsActiveSelf() && (!parent || parent->IsActive()));
    for (const Ref<Part>& part : object->FindAll<Part>()) {
        EXPECT_EQ(part->IsRunning(), object->IsActive() && part->IsEnabled());
        EXPECT_EQ(part->on, part->IsRunning());
    }
    for (int i = 0; i < object->ChildCount(); ++i) Check(object->Child(i), object, scene, i);
}

TEST_F(MeddlingTest, TheTreeHoldsTogetherWhateverItsHooksDo) {
    const char* const wanted = std::getenv("SEED");
    const unsigned first = wanted ? unsigned(std::atoi(wanted)) : 1;
    for (unsigned seed = first; seed < first + (wanted ? 1 : 200) && !HasFailure(); ++seed) {
        SCOPED_TRACE("SEED=" + std::to_string(seed));
        random.seed(seed);
        Client client;
        Client::Scope scope(client);
        Scenes::SetReader([](const std::string&) {
            for (int i = 0; i < 3; ++i) Object::MakeWith<Part>("read");
            return true;
        });
        for (int frame = 0; frame < 150 && !HasFailure(); ++frame) {
            left = 30;
            for (int i = 0; i < 4; ++i) Meddle();
            if (Below(50) == 0) Scenes::Unload("more");
            if (Below(50) == 0) Scenes::LoadAdditive("more");
            if (frame % 50 == 0) Scenes::Load("next");
            Loop::Step(0.016f);
            for (const auto& each : Scenes::All()) {
                for (int i = 0; i < int(each->Roots().size()); ++i)
                    Check(each->Roots()[size_t(i)], nullptr, *each, i);
            }
        }
        left = 0;
    }
}

}  // namespace
}  // namespace game

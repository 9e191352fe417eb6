/*
 * Loads screens from a made-up scene "Friends", whose three roots include two that carry a Screen,
 * and follows them from parking to handing out. The fixture makes the canvas first, because the
 * prefab object looks it up by name in OnCreate. Each test steps the loop until the load has
 * completed before it looks at the outcome.
 */
#include "core/assets/scene_prefab.h"

#include <gtest/gtest.h>

#include "core/routine_await_bridge.h"
#include "engine/base/log.h"
#include "engine/base/task.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"

namespace game {
namespace {

class Screen : public Component {};

class ScenePrefabTest : public testing::Test {
protected:
    void SetUp() override {
        canvas = Object::Make("Canvas");
        canvas->Add<Canvas>();
        // A child that is there beforehand, so the check of child 0 shows that the prefab object
        // really moved in front.
        Object::Make("Background", canvas);
        Scenes::SetReader([](const std::string& name) {
            if (name != "Friends") return false;
            for (const char* root : {"first", "second", "light"}) {
                const Ref<Object> object = Object::Make(root);
                if (object->Name() != "light") Object::MakeWith<Screen>("screen", object);
            }
            return true;
        });
    }
    // The name is taken by value: the coroutine keeps its own copy while it is suspended.
    static Task<> Load(std::string scene) { co_await ScenePrefab::Instance()->LoadPrefab<Screen>(scene); }
    void Run(const Task<>& load) {
        ASSERT_TRUE(Loop::StepUntil([&] { return load.IsCompleted(); }, 10));
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    Ref<Object> canvas;
};

TEST_F(ScenePrefabTest, TakesEachRootsScreenOutOfItsScene) {
    Run(Load("Friends"));
    EXPECT_FALSE(Scenes::IsLoaded("Friends"));
    EXPECT_FALSE(Object::FindByName("light"));
    EXPECT_EQ(canvas->Child(0)->Name(), "ScenePrefab");
    // Both screens are below the canvas now, but inactive, and a search without the flag passes
    // over them.
    EXPECT_FALSE(canvas->FindInChildren<Screen>());

    const Ref<Screen> shown = ScenePrefab::Instance()->Singleton<Screen>(canvas, true);
    const Ref<Screen> hidden = ScenePrefab::Instance()->Singleton<Screen>(canvas, false);
    EXPECT_NE(shown, hidden);
    EXPECT_TRUE(shown->GetObject().IsActive());
    EXPECT_FALSE(hidden->GetObject().IsActive());
    EXPECT_EQ(hidden->GetObject().Parent(), canvas);
    // Two were parked and both are out, so a third request finds none.
    EXPECT_THROW(ScenePrefab::Instance()->Singleton<Screen>(canvas, true), InvalidOperationException);
}

TEST_F(ScenePrefabTest, AMissingSceneFails) {
    const Task<> load = Load("Nowhere");
    Run(load);
    EXPECT_THROW(load.Result(), ArgumentException);
}

}  // namespace
}  // namespace game

/*
 * Checks when the two kinds of singleton come into being and that a scene load ends them. Profile
 * has to be made by Init, while Sounds appears with its first use. Both can be made again after
 * the load.
 */
#include "core/singleton.h"

#include <gtest/gtest.h>

#include "core/coroutine_runner.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

class Profile : public Singleton<Profile> {
public:
    int inits = 0;
    bool sawItself = false;

protected:
    void OnInit() override {
        ++inits;
        // Instance() would throw here if Init stored the new component only after OnInit.
        sawItself = bool(Instance());
    }
};

class Sounds : public LazySingleton<Sounds> {};

class SingletonTest : public testing::Test {
protected:
    void ChangeScene() {
        // Accepts any scene name, so that the load needs no real scene. The step afterwards gives
        // the loop a frame before anything is checked.
        Scenes::SetReader([](const std::string&) { return true; });
        Scenes::Load("next");
        Loop::Step(0.01f);
    }
    // Gives the message of the Exception that the action throws, or an empty text if it throws
    // none. Other types pass through and fail the test.
    template <class F>
    std::string MessageOf(F&& action) {
        try {
            action();
        } catch (const Exception& failure) {
            return failure.Message();
        }
        return "";
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(SingletonTest, IsMadeOnceAndAgainAfterItsScene) {
    EXPECT_FALSE(Profile::IsInitialized());
    EXPECT_EQ(MessageOf([] { Profile::Instance(); }), "Profile not initialized");
    Profile::Init();
    EXPECT_EQ(Profile::Instance()->GetObject().Name(), "Profile");
    EXPECT_TRUE(Profile::Instance()->sawItself);
    EXPECT_EQ(MessageOf([] { Profile::Init(); }), "Profile already initialized");
    // The refused Init threw before it came to OnInit, so the count stays at 1.
    EXPECT_EQ(Profile::Instance()->inits, 1);

    ChangeScene();
    EXPECT_FALSE(Profile::IsInitialized());
    Profile::Init();
    EXPECT_TRUE(Profile::IsInitialized());
}

TEST_F(SingletonTest, LazyOnesComeWithTheFirstUse) {
    EXPECT_FALSE(Sounds::IsInitialized());
    // Asking whether there is one must not have made it.
    EXPECT_FALSE(Object::FindByName("Sounds"));
    const Ref<Sounds> first = Sounds::Instance();
    EXPECT_EQ(Sounds::Instance(), first);
    // Two calls of Instance() have made a single component.
    EXPECT_EQ(Scenes::FindComponents<Sounds>().size(), 1u);

    ChangeScene();
    EXPECT_FALSE(Sounds::IsInitialized());
    // Kept() still gives the pointer to the component that went with its scene, to compare with
    // the new one.
    EXPECT_NE(Sounds::Instance().Get(), first.Kept());
    EXPECT_EQ(CoroutineRunner::Instance()->GetObject().Name(), "CoroutineRunner");
}

}  // namespace
}  // namespace game

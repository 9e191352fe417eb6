#include "ui/hud.h"

#include "core/assets/blur_image.h"
#include "core/routine_await_bridge.h"
#include "core/world/main_camera.h"
#include "engine/base/task.h"
#include "engine/render/camera.h"
#include "ui/canvas_utils.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class CountingBlur : public BlurImage {
public:
    Ref<Camera> camera;
    int blurs = 0;
    void Init(const Ref<Camera>& newCamera, bool blurNow, const Ref<BlurProfile>& profile) override {
        EXPECT_TRUE(profile);
        camera = newCamera;
        blurs += blurNow;
    }
    void Blur() override { ++blurs; }
};

class Results : public Hud<Results> {};

class HudTest : public UiTest {
protected:
    static Task<> Create(Ref<Object> parent) { co_await Results::CreateInstance(parent, "Results"); }

    Ref<MainCamera> camera = Object::MakeWith<MainCamera>("camera");
};

TEST_F(HudTest, OpensOverABlurredMatch) {
    camera->GetObject().Add<Camera>();
    Scenes::SetReader([](const std::string&) {
        Object::MakeWith<Results>("Results")->GetObject().Add<CountingBlur>();
        return true;
    });
    const Task<> made = Create(canvas);
    ASSERT_TRUE(Loop::StepUntil([&] { return made.IsCompleted(); }, 10));
    const Ref<Results> results = Results::Instance();
    Object::Make("later", canvas);
    ASSERT_TRUE(results);
    EXPECT_FALSE(results->GetObject().IsActive());
    results->Init();
    const Ref<CountingBlur> blur = results->Find<CountingBlur>();
    EXPECT_EQ(blur->camera, camera->Find<Camera>());
    const Ref<CanvasGroup> match = canvas->Find<CanvasGroup>();
    EXPECT_EQ(match->Alpha(), 1);

    results->Open();
    results->Open();
    EXPECT_EQ(blur->blurs, 1);
    EXPECT_EQ(match->Alpha(), 0.01f);
    EXPECT_FALSE(match->BlocksPointer());
    EXPECT_TRUE(results->Find<CanvasGroup>()->IgnoresParentGroups());
    // The screen's menus open where they can be seen and touched.
    EXPECT_TRUE(CanvasUtils::GetCanvas(results->GetObject())->GetObject().IsBelow(*canvas));
    results->Close();
    EXPECT_EQ(match->Alpha(), 1);
    EXPECT_TRUE(match->BlocksPointer());

    Object::DestroyNow(Ref<Object>(&results->GetObject()));
    EXPECT_FALSE(Results::Instance());
}

TEST_F(HudTest, OrLeavesTheMatchInSight) {
    const Ref<Results> results = Object::MakeWith<Results>("Results", canvas);
    results->Init();
    results->Open();
    EXPECT_EQ(canvas->Find<CanvasGroup>()->Alpha(), 1);
    EXPECT_TRUE(canvas->Find<CanvasGroup>()->BlocksPointer());
}

}  // namespace
}  // namespace game

#include "ui/controller.h"

#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"

namespace game {
namespace {

class ShopScreen : public UI::Controller {
public:
    std::string story;
    using Controller::Uninit;
    void OnInit() override { story += "init "; }
    void OnOpen() override { story += IsOpen() ? "open " : "?"; }
    void OnClose() override { story += IsOpen() ? "?" : "close "; }
};

class AnimatedScreen : public ShopScreen {
public:
    AnimatedScreen() { _animatorController = Assets::Load<StateMachine>("UI/Animations/Screen"); }
};

class ControllerTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(ControllerTest, OpensAndClosesOnceInitialised) {
    const Ref<ShopScreen> screen = Object::MakeWith<ShopScreen>("shop");
    screen->OpenStateChangedEvent.Add([&](bool open) { screen->story += open ? "+" : "-"; });
    EXPECT_TRUE(screen->IsBlockRaycasts());
    screen->Open();
    EXPECT_EQ(screen->story, "");

    screen->Init();
    screen->Init();
    EXPECT_FALSE(screen->IsBlockRaycasts());
    screen->Close();
    screen->GetObject().SetActive(false);
    screen->Open();
    screen->Open();
    EXPECT_TRUE(screen->GetObject().IsActive());
    EXPECT_TRUE(screen->IsBlockRaycasts());
    EXPECT_EQ(screen->Find<CanvasGroup>()->Alpha(), 1);
    screen->Close();
    EXPECT_FALSE(screen->GetObject().IsActive());
    EXPECT_FALSE(screen->IsBlockRaycasts());
    EXPECT_EQ(screen->story, "init +open -close ");

    screen->Uninit();
    screen->Open();
    EXPECT_FALSE(screen->IsOpen());
    screen->Init();
    screen->Open();
    EXPECT_EQ(screen->story, "init +open -close init open ");
}

TEST_F(ControllerTest, ComesInWithTheScreenItWasOpenedIn) {
    const Ref<Object> parent = Object::Make("Screen");
    const Ref<AnimatedScreen> tab = Object::MakeWith<AnimatedScreen>("tab", parent);
    tab->Init();
    Loop::Step(0.01f);
    parent->SetActive(false);
    tab->Open();
    Loop::Step(0.01f);
    parent->SetActive(true);
    const Ref<CanvasGroup> group = tab->Find<CanvasGroup>();
    EXPECT_TRUE(Loop::StepUntil([&] { return group->Alpha() == 1; }, 60));
    // One that closes together with it leaves no ghost.
    tab->Close();
    Loop::Step(0.01f);
    parent->SetActive(false);
    parent->SetActive(true);
    Loop::Step(0.01f);
    EXPECT_FALSE(tab->GetObject().IsActive());
}

TEST_F(ControllerTest, StaysUntilTheClosingAnimationHasEnded) {
    const Ref<Object> parent = Object::Make("Canvas");
    const Ref<AnimatedScreen> screen = Object::MakeWith<AnimatedScreen>("shop", parent);
    screen->Init();
    screen->Open();
    const Ref<CanvasGroup> group = screen->Find<CanvasGroup>();
    EXPECT_EQ(group->Alpha(), 0);
    EXPECT_TRUE(Loop::StepUntil([&] { return group->Alpha() == 1; }, 60));

    screen->Close();
    Loop::Step(0.01f);
    EXPECT_TRUE(screen->GetObject().IsActive());
    EXPECT_FALSE(screen->IsBlockRaycasts());
    screen->Open();
    screen->OnAnimationClose();
    EXPECT_TRUE(screen->GetObject().IsActive());
    EXPECT_TRUE(Loop::StepUntil([&] { return group->Alpha() == 1; }, 60));

    // To show what is new.
    screen->Close();
    screen->Open();
    for (int i = 0; i < 60; ++i) Loop::Step(1.0f / 60);
    EXPECT_EQ(group->Alpha(), 1);

    // A screen fades on a canvas that is switched off as well.
    const Ref<Canvas> canvas = parent->Add<Canvas>();
    canvas->SetEnabled(false);
    screen->Close();
    EXPECT_TRUE(Loop::StepUntil([&] { return !screen->GetObject().IsActive(); }, 60));
    screen->Open();
    canvas->SetEnabled(true);
    EXPECT_TRUE(Loop::StepUntil([&] { return group->Alpha() == 1; }, 60));
    screen->Close();
    EXPECT_TRUE(Loop::StepUntil([&] { return !screen->GetObject().IsActive(); }, 60));

    screen->Open();
    parent->SetActive(false);
    screen->Close();
    EXPECT_FALSE(screen->GetObject().IsActiveSelf());
}

}  // namespace
}  // namespace game

#include "settings/fps_counter.h"

#include <gtest/gtest.h>

#include "engine/assets/generated_template.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "settings/game_settings_manager.h"

namespace game {
namespace {

class FpsCounterTest : public testing::Test {
protected:
    void Switch(bool isOn) {
        const auto record = std::make_shared<GameSettings>();
        record->IsFpsCounterEnabled = isOn;
        host->StartRoutine(GameSettingsManager::Instance()->Save(record));
    }
    std::string After(int frames, float rate) {
        for (int i = 0; i < frames; ++i) Loop::Step(1 / rate);
        return text->GetText();
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    Ref<Component> host = Object::MakeWith<Component>("host");
    Ref<FpsCounter> counter = GeneratedTemplate::Make<FpsCounter>();
    Ref<Text> text = counter->GetObject().FindInChildren<Text>(true);
};

TEST_F(FpsCounterTest, AveragesTwentyFrames) {
    EXPECT_FALSE(counter->GetObject().IsActive());
    Switch(true);
    EXPECT_TRUE(text->GetObject().IsActive());
    EXPECT_EQ(After(1, 64), "3");
    EXPECT_EQ(After(19, 64), "64");
    const Colour green = text->GetColour();
    EXPECT_EQ(After(20, 32), "32");
    const Colour yellow = text->GetColour();
    EXPECT_EQ(After(20, 16), "16");
    EXPECT_NE(green, yellow);
    EXPECT_NE(yellow, text->GetColour());
    Loop::Step(0);
    EXPECT_EQ(text->GetText(), "16");
}

TEST_F(FpsCounterTest, ShowsTheRatesOfUsualScreens) {
    Switch(true);
    for (const int rate : {24, 30, 44, 45, 60, 90, 120, 144})
        EXPECT_EQ(After(20, rate), std::to_string(rate));
}

TEST_F(FpsCounterTest, FollowsTheSettingsUntilItIsGone) {
    Switch(true);
    Switch(false);
    EXPECT_FALSE(counter->GetObject().IsActive());
    Object::DestroyNow(Ref<Object>(&counter->GetObject()));
    Switch(true);
    EXPECT_EQ(log.Count("error"), 0);
}

}  // namespace
}  // namespace game

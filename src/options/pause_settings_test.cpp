#include "core/routine_await_bridge.h"
#include "core/world/main_camera.h"
#include "engine/base/task.h"
#include "engine/render/camera.h"
#include "hud/game_hud.h"
#include "hud/pause/pause_hud.h"
#include "options/audio_settings_controller.h"
#include "settings/audio_volume_manager.h"
#include "ui/dialogs/dialog.h"
#include "ui/ui_test.h"

namespace game {
namespace {

Task<> MakePauseMenu(Ref<Object> canvas) {
    co_await GameHud::CreateInstance(canvas, "GameHud");
    co_await GameHud::Instance()->Init();
    co_await PauseHud::CreateInstance(canvas, "PauseHud");
    co_await PauseHud::Instance()->InitYield();
}

TEST_F(UiTest, SettingsThatAreChangedInAMatchAreNotLostOnTheWayBack) {
    Object::MakeWith<MainCamera>("Camera")->GetObject().Add<Camera>();
    const Task<> made = MakePauseMenu(canvas);
    ASSERT_TRUE(Loop::StepUntil([&] { return made.IsCompleted(); }, 100));
    made.Wait();
    const Ref<PauseHud> pause = PauseHud::Instance();
    pause->Init();
    const auto press = [&](const char* name) {
        Tap(*pause->GetObject().FindDeep(name));
        Step(20);
    };
    // The button of the question, by its place.
    const auto answer = [](int button) {
        const std::vector<Ref<Dialog>> questions = Scenes::FindComponents<Dialog>();
        ASSERT_EQ(questions.size(), 1);
        Tap(questions[0]->GetObject().FindAllInChildren<Button>()[button]);
        Step(20);
    };
    pause->Open();
    Step(60);
    press("SettingsTab");
    press("AudioTab");
    const auto volume = pause->GetObject().FindDeep("VolumeField")->Find<FloatSlider>();
    volume->SetValue(0.25f);
    press("SideBar/Back");
    answer(2);
    EXPECT_TRUE(pause->IsOpen());
    PressKey(Key::Escape);
    Step(20);
    answer(0);
    EXPECT_FALSE(pause->IsOpen());
    EXPECT_EQ(AudioVolumeManager::Instance()->Settings()->MasterVolume, 0.25f);
}

}  // namespace
}  // namespace game

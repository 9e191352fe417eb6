#include "core/assets/scene_prefab.h"
#include "engine/assets/json_record.h"
#include "engine/assets/local_store.h"
#include "engine/graphics/screen.h"
#include "net/server_registry.h"
#include "options/settings_controller.h"
#include "settings/audio_volume_manager.h"
#include "settings/controls_settings_manager.h"
#include "settings/game_settings_manager.h"
#include "settings/settings_manager.h"
#include "settings/video_settings_manager.h"
#include "ui/dialogs/dialog.h"
#include "ui/ui_test.h"

namespace game {
namespace {

class SettingsScreenTest : public UiTest {
protected:
    void Open() {
        if (!screen) {
            const Ref<Component> host = Object::MakeWith<Component>("Host");
            host->StartRoutine(ScenePrefab::Instance()->LoadPrefab<SettingsController>("Settings"));
            Step(5);
            screen = ScenePrefab::Instance()->Singleton<SettingsController>(canvas, false);
            screen->Init();
        }
        screen->Open();
        Step(60);
    }
    template <class T>
    Ref<T> Find(const char* name) {
        return screen->GetObject().FindDeep(name)->Find<T>();
    }
    void Press(const char* name) {
        Tap(*screen->GetObject().FindDeep(name));
        Step(5);
    }
    static std::vector<Ref<Dialog>> OpenDialogs() { return Scenes::FindComponents<Dialog>(); }
    // By its place in the dialog that is open.
    static void Answer(int button) {
        const std::vector<Ref<Dialog>> dialogs = OpenDialogs();
        ASSERT_EQ(dialogs.size(), 1);
        Tap(dialogs[0]->GetObject().FindAllInChildren<Button>()[button]);
        Step(10);
    }
    bool CanApply() { return Find<Button>("ApplySettings")->IsInteractable(); }

    Ref<SettingsController> screen;
};

TEST_F(SettingsScreenTest, ChangesAreAppliedDroppedOrKeptWhenATabIsLeft) {
    Open();
    Press("AudioTab");
    EXPECT_FALSE(CanApply());
    const Ref<FloatSlider> volume = Find<FloatSlider>("VolumeField");
    volume->SetValue(0.25f);
    EXPECT_TRUE(CanApply());

    Press("VideoTab");
    Answer(2);
    EXPECT_TRUE(AudioSettingsController::Instance()->IsOpen());
    EXPECT_EQ(volume->GetValue(), 0.25f);

    Press("VideoTab");
    Answer(1);
    EXPECT_TRUE(VideoSettingsController::Instance()->IsOpen());
    EXPECT_EQ(AudioVolumeManager::Instance()->Settings()->MasterVolume, 1);

    Press("AudioTab");
    EXPECT_EQ(volume->GetValue(), 1);
    volume->SetValue(0.5f);
    Press("VideoTab");
    Answer(0);
    EXPECT_TRUE(VideoSettingsController::Instance()->IsOpen());
    EXPECT_EQ(AudioVolumeManager::Instance()->Settings()->MasterVolume, 0.5f);
    EXPECT_TRUE(OpenDialogs().empty());

    // On the way to another screen as well.
    Press("AudioTab");
    volume->SetValue(1);
    for (const bool leaves : {false, true}) {
        std::optional<bool> answer;
        screen->CanClose([&](bool canClose) { answer = canClose; });
        Step(5);
        Answer(leaves ? 1 : 2);
        EXPECT_EQ(answer, leaves);
    }
    screen->Close();
    Open();
    EXPECT_TRUE(GameSettingsController::Instance()->IsOpen());
}

TEST_F(SettingsScreenTest, AValueThatIsNotOfferedCostsItsOwnFieldOnly) {
    VideoSettings& stored = *VideoSettingsManager::Instance()->Settings();
    stored.ShaderDetail = QualityLevel::VeryHigh;
    stored.EffectDetail = QualityLevel::Disabled;
    stored.AnisoLevelValue = AnisoLevel::X8;
    stored.TargetFps = 77;
    Open();
    Press("VideoTab");
    EXPECT_FALSE(CanApply());
    Find<TargetFpsField>("TargetFpsField")->SelectNext();
    Press("ApplySettings");
    Step(10);
    EXPECT_FALSE(CanApply());
    const VideoSettings& applied = *VideoSettingsManager::Instance()->Settings();
    EXPECT_EQ(applied.ShaderDetail, QualityLevel::High);
    EXPECT_EQ(applied.EffectDetail, VideoSettingsManager::CreateDefaultSettings()->EffectDetail);
    EXPECT_EQ(applied.AnisoLevelValue, AnisoLevel::X8);
    EXPECT_EQ(applied.TargetFps, 90);
}

// Its disk is full for a while.
class FailingStore : public ISettingsStore {
public:
    bool isFull = true;

private:
    std::string LoadText(const std::string&) override { return ""; }
    Routine SaveText(std::string key, std::string) override {
        co_yield nullptr;
        if (isFull) SaveFailed(key);
    }
};

TEST_F(SettingsScreenTest, AFailedSaveLeavesTheTabDirtyAndNoWaitDialog) {
    const auto disk = std::make_shared<FailingStore>();
    SettingsManager::Init(disk);
    Open();
    Press("FpsCounterToggle");
    Press("ApplySettings");
    Step(10);
    EXPECT_TRUE(CanApply());
    // That says what happened.
    Answer(0);
    EXPECT_TRUE(OpenDialogs().empty());
    disk->isFull = false;
    Press("ApplySettings");
    Step(10);
    EXPECT_FALSE(CanApply());
}

TEST_F(SettingsScreenTest, AFailingListenerKeepsNothingFromBeingStored) {
    Open();
    GameSettingsManager::Instance()->SettingsChanged.Add(
        [](const std::shared_ptr<GameSettings>&) { throw Exception("listener"); });
    int heard = 0;
    GameSettingsManager::Instance()->SettingsChanged.Add(
        [&](const std::shared_ptr<GameSettings>&) { ++heard; });
    Press("FpsCounterToggle");
    Press("ApplySettings");
    Step(10);
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(CanApply());
    EXPECT_TRUE(OpenDialogs().empty());
    SettingsManager::Init();
    EXPECT_TRUE(GameSettingsManager::Instance()->Settings()->IsFpsCounterEnabled);
}

TEST_F(SettingsScreenTest, DefaultsCountOnceTheyAreApplied) {
    Open();
    Press("ControlsTab");
    ControlsSettings& record = *ControlsSettingsManager::Instance()->Settings();
    Find<FloatSlider>("SensitivitySlider")->SetValue(3.5f);
    Find<JoysticTypeField>("JoystickTypeField")->SetValue(JoystickType::Fixed);
    Press("ApplySettings");
    Step(10);
    EXPECT_EQ(record.Sensitivity, 3.5f);
    EXPECT_EQ(record.JoysticType, JoystickType::Fixed);

    Press("ResetDefaults");
    EXPECT_EQ(record.Sensitivity, 3.5f);
    Press("ApplySettings");
    Step(10);
    EXPECT_EQ(record.Sensitivity, 1);
    EXPECT_EQ(record.JoysticType, JoystickType::FreeTouch);

    ServerRegistry::SetServers({std::make_shared<PhotonServer>("eu", "Europe", "a", "b"),
                                std::make_shared<PhotonServer>("ru", "Russia", "c", "d")});
    Press("GameTab");
    const auto stored = [] { return ToJson(*GameSettingsManager::Instance()->Settings()); };
    const std::string standard = stored();
    for (const char* button : {"FpsCounterToggle", "SwitchWeaponOnPickupToggle", "ApplySettings"})
        Press(button);
    EXPECT_NE(stored(), standard);
    Press("ResetDefaults");
    Press("ApplySettings");
    EXPECT_EQ(stored(), standard);
}

TEST_F(SettingsScreenTest, TheCrosshairIsEditedOnACopy) {
    Open();
    Press("ControlsTab");
    const CrosshairSettings& record = ControlsSettingsManager::Instance()->Settings()->CrosshairSettings;
    const Ref<CrosshairColorEditor> colour = CrosshairColorEditor::Instance();
    const auto hexField = [&] { return colour->GetObject().FindDeep("HexField")->Find<InputField>(); };
    colour->Open(record);
    Step(5);
    EXPECT_EQ(hexField()->GetText(), "3b9110ff");
    EXPECT_FALSE(colour->IsDirty());
    const auto type = [&](const char* text) {
        hexField()->SetText(text);
        hexField()->EditEnded(text);
    };
    type("zz");
    EXPECT_FALSE(colour->IsDirty());
    type("abc");
    EXPECT_EQ(hexField()->GetText(), "abc");
    EXPECT_TRUE(colour->IsDirty());
    Tap(*colour->GetObject().FindDeep("SelectEdited"));
    Step(5);
    EXPECT_FALSE(colour->IsOpen());
    EXPECT_TRUE(CanApply());
    EXPECT_EQ(record.HexCode, CrosshairSettings::DefaultCrosshairColor);

    const Ref<CrosshairTypeEditor> shape = CrosshairTypeEditor::Instance();
    Press("EditCrosshairType");
    ASSERT_TRUE(shape->IsOpen());
    const auto slider = [&](const char* name) {
        return shape->GetObject().FindDeep(name)->Find<FloatSlider>();
    };
    slider("PointSizeField")->SetValue(20);
    Tap(*shape->GetObject().FindDeep("ResetEdited"));
    Step(5);
    EXPECT_EQ(slider("PointSizeField")->GetValue(), 9);
    EXPECT_FALSE(shape->IsDirty());
    Tap(*shape->GetObject().FindDeep("LineToggle"));
    Step(5);
    EXPECT_FALSE(slider("LineLengthField")->GetObject().IsActive());
    EXPECT_TRUE(slider("PointSizeField")->GetObject().IsActive());
    Tap(*shape->GetObject().FindDeep("SelectEdited"));
    Step(5);

    Press("ApplySettings");
    Step(10);
    EXPECT_FALSE(record.LineEnabled);
    EXPECT_EQ(record.HexCode, "#AABBCCFF");
}

TEST_F(SettingsScreenTest, ControlsStandWhereThePlayerHasPutThem) {
    Open();
    Press("ControlsTab");
    Press("EditLayout");
    Step(60);
    const Ref<ControlsCustomizationController> editor = ControlsCustomizationController::Instance();
    ASSERT_TRUE(editor->IsOpen());
    EXPECT_FALSE(editor->IsDirty());
    const auto object = [&](const char* name) { return editor->GetObject().FindDeep(name); };
    const auto place = [&](const char* name) {
        const Vector3 position = object(name)->Position();
        return Vector2{position.x, position.y};
    };
    const auto drag = [&](const char* name, Vector2 way) { Swipe(place(name), place(name) + way); };

    // A tap selects and changes nothing.
    Tap(*object("CrouchButton"));
    EXPECT_TRUE(object("SizeField")->IsActive());
    EXPECT_FALSE(editor->IsDirty());
    const Vector2 crouch = place("CrouchButton");
    drag("CrouchButton", {-200, 300});
    EXPECT_TRUE(editor->IsDirty());
    // It begins to move once the finger has gone some way.
    EXPECT_NEAR(place("CrouchButton").x, crouch.x - 200, 30);
    EXPECT_TRUE(object("SizeField")->IsActive());
    object("SizeField")->Find<ControlsCustomizationField>()->SetValue(0.5f);
    EXPECT_NEAR(RectPlacement::Of(*object("CrouchButton")).Width(), 350, 1);

    // The joystick stays in its half, below the border, which takes it along.
    drag("Circle", {900, 0});
    EXPECT_NEAR(place("Circle").x, 960, 1);
    drag("ZoneHandle", {0, -300});
    const float border = place("ZoneHandle").y;
    EXPECT_NEAR(border, 0.55f * 1080 - 300, 1);
    EXPECT_LE(place("Circle").y, border + 1);

    const Vector2 joystick = place("Circle"), button = place("CrouchButton");
    Tap(*object("ApplyLayout"));
    Step(10);
    EXPECT_FALSE(editor->IsDirty());
    Tap(*object("Close"));
    Step(30);
    EXPECT_FALSE(editor->IsOpen());

    SettingsManager::Init();
    const ControlsCustomSettings& stored = *ControlsSettingsManager::Instance()->Settings()->CustomSettings;
    EXPECT_NEAR(stored.FireZone, border / 1080, 0.001f);
    editor->Open();
    Step(60);
    EXPECT_NEAR(place("Circle").x, joystick.x, 1);
    EXPECT_NEAR(place("Circle").y, joystick.y, 1);
    EXPECT_NEAR(place("CrouchButton").x, button.x, 1);
    EXPECT_NEAR(RectPlacement::Of(*object("CrouchButton")).Width(), 350, 1);
    // Only there for the finger.
    EXPECT_EQ(object("GrenadeInfo")->Find<Image>()->GetColour().a, 0);
    // On a narrower display nothing is out of reach.
    editor->Close();
    Step(30);
    Screen::SetSize(1440, 1080);
    Step(2);
    editor->Open();
    Step(60);
    EXPECT_LE(RectPlacement::Of(*object("AimButton")).WorldCorners()[2].x, 1441);
    editor->Close();
    Step(30);
    Screen::SetSize(1920, 1080);
    Step(2);
    editor->Open();
    Step(60);
    Tap(*object("ResetLayout"));
    Step(60);
    EXPECT_NEAR(place("CrouchButton").x, crouch.x, 1);
    EXPECT_TRUE(ControlsSettingsManager::Instance()->Settings()->CustomSettings);
}

// Sliders of a picker report while a colour is set; the last report counts.
TEST_F(UiTest, AColourPickerEndsWithTheColourThatWasSet) {
    const Ref<Object> made = Assets::Load<Object>("UI/Settings/CrosshairColorEditor")->Clone(canvas);
    made->SetActive(true);
    Step();
    const Ref<ColorFields::ColorPicker> picker = made->FindInChildren<ColorFields::ColorPicker>();
    std::vector<Colour> heard;
    picker->ValueChangedHandler = [&](const Colour& colour) { heard.push_back(colour); };
    for (const Colour colour : {Colour{0, 0, 1, 0.5f}, Colour{0.5f, 0.5f, 0.5f, 1}, Colour{1, 0, 0, 0}}) {
        picker->SetValue(colour);
        EXPECT_EQ(heard.back(), colour);
        EXPECT_EQ(picker->GetValue().ToHexRgba(), colour.ToHexRgba());
    }
    // Beyond its edges a finger picks the colour of the edge.
    const Ref<RawImage> palette = made->FindDeep("Palette")->Find<RawImage>();
    const std::array<Vector3, 4> corners = palette->Placement().WorldCorners();
    Swipe({corners[0].x + 10, corners[0].y + 10}, {corners[2].x + 30, corners[2].y + 30});
    EXPECT_EQ(picker->GetValue().ToHexRgba(), "FF000000");
}

}  // namespace
}  // namespace game

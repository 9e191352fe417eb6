#include <gtest/gtest.h>

#include "core/texts/localized_texts.h"
#include "engine/assets/device_info.h"
#include "engine/assets/local_store.h"
#include "engine/base/log.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/platform/frame_pace.h"
#include "engine/render/quality.h"
#include "engine/sound/sound.h"
#include "engine/widgets/image.h"
#include "settings/audio_volume_manager.h"
#include "settings/controls_settings_manager.h"
#include "settings/game_settings_manager.h"
#include "settings/settings_manager.h"
#include "settings/video_settings_manager.h"
#include "ui/dialogs/dialog.h"

namespace game {
namespace {

class SettingsTest : public testing::Test {
protected:
    SettingsTest() { DeviceInfo::Current().identifier = "phone"; }

    void Run(Routine routine) {
        host->StartRoutine(std::move(routine));
        Loop::Step(0.02f);
        Loop::Step(0.02f);
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    Ref<Component> host = Object::MakeWith<Component>("host");
};

TEST_F(SettingsTest, StoredTextsAreExact) {
    auto controls = std::make_shared<ControlsSettings>();
    controls->CustomSettings = std::make_shared<ControlsCustomSettings>();
    controls->CustomSettings->FireZone = 0.5f;
    controls->CustomSettings->Buttons = {{"Jump", {1, 2, 3, 0.5f}}};
    Run(ControlsSettingsManager::Instance()->Save(controls));
    EXPECT_EQ(
        LocalStore::GetText("ControlSettings_phone"),
        "{\"Sensitivity\":1.0,\"ScopeSensitivity\":1.0,\"Acceleration\":1.0,\"JumpByDoubleTap\":true,"
        "\"JoysticType\":2,\"ShootingMode\":0,\"CrosshairSettings\":{\"PointSize\":9.0,\"LineEnabled\":true,"
        "\"LineThickness\":10.0,\"LineLength\":27.0,\"LineOffset\":2.7,\"IsDynamic\":true,"
        "\"HexCode\":\"#3b9110ff\"},\"IsGrenadeSecondButtonEnabled\":false,\"CrouchButtonMode\":0,"
        "\"CustomSettings\":{\"FireZone\":0.5,\"Joystick\":{\"PosX\":0.0,\"PosY\":0.0,\"SizeX\":0.0,"
        "\"Alpha\":0.0},"
        "\"AmmoView\":{\"PosX\":0.0,\"PosY\":0.0,\"SizeX\":0.0,\"Alpha\":0.0},"
        "\"WeaponInfoView\":{\"PosX\":0.0,\"PosY\":0.0,\"SizeX\":0.0,\"Alpha\":0.0},"
        "\"GrenadeInfoView\":{\"PosX\":0.0,\"PosY\":0.0,\"SizeX\":0.0,\"Alpha\":0.0},"
        "\"Buttons\":[{\"Name\":\"Jump\",\"Element\":{\"PosX\":1.0,\"PosY\":2.0,\"SizeX\":3.0,\"Alpha\":0.5}}"
        "]},"
        "\"CustomSettingsNull\":false}");

    Run(VideoSettingsManager::Instance()->Save(std::make_shared<VideoSettings>()));
    EXPECT_EQ(
        LocalStore::GetText("VideoSettings_phone"),
        "{\"ShaderDetail\":0,\"ModelDetail\":0,\"TextureDetail\":0,\"EffectDetail\":0,\"ScreenResolution\":0,"
        "\"AntiAliasing\":0,\"AnisoLevelValue\":0,\"PostProcessEnabled\":false,\"TargetFps\":60}");
    Run(GameSettingsManager::Instance()->Save(std::make_shared<GameSettings>()));
    EXPECT_EQ(LocalStore::GetText("GameSettings_phone"),
              "{\"Region\":\"\",\"IsFpsCounterEnabled\":false,\"FieldOfViewType\":0,\"SwitchWeaponOnPickup\":"
              "true}");
    Run(AudioVolumeManager::Instance()->Save(std::make_shared<AudioSettings>()));
    EXPECT_EQ(
        LocalStore::GetText("AudioSettings_phone"),
        "{\"MasterVolume\":1.0,\"MenuMusicVolume\":1.0,\"GameMusicVolume\":1.0,\"MusicOfPlantedBomb\":true,"
        "\"IsVoiceChatEnabled\":false,\"VoiceVolume\":1.0}");
}

TEST_F(SettingsTest, DamageCostsOnlyWhatIsDamaged) {
    LocalStore::SetText(
        "VideoSettings_phone",
        "{\"ShaderDetail\":99,\"ModelDetail\":-2,\"TextureDetail\":3,\"TargetFps\":\"fast\"}");
    LocalStore::SetText("AudioSettings_phone", "{\"MasterVolume\":1e300,\"VoiceVolume\":0.25}");
    LocalStore::SetText("GameSettings_phone", "{\"Region\":\"eu");
    LocalStore::SetText("ControlSettings_phone", "[]");
    SettingsManager::Init();

    const VideoSettings& video = *VideoSettingsManager::Instance()->Settings();
    EXPECT_EQ(video.ShaderDetail, QualityLevel::VeryLow);
    EXPECT_EQ(video.ModelDetail, QualityLevel::VeryLow);
    EXPECT_EQ(video.TextureDetail, QualityLevel::High);
    EXPECT_EQ(video.TargetFps, 60);
    EXPECT_EQ(AudioVolumeManager::Instance()->Settings()->MasterVolume, 1);
    EXPECT_EQ(AudioVolumeManager::Instance()->Settings()->VoiceVolume, 0.25f);
    EXPECT_TRUE(GameSettingsManager::Instance()->Settings()->SwitchWeaponOnPickup);
    EXPECT_EQ(log.Count("error [SettingsManager] The stored GameSettings_phone is damaged"), 1);
    EXPECT_EQ(log.Count("error"), 2);
    EXPECT_EQ(LocalStore::GetText("GameSettings_phone"), "{\"Region\":\"eu");
}

TEST_F(SettingsTest, AMissingLayoutStaysMissing) {
    auto record = std::make_shared<ControlsSettings>();
    record->CustomSettingsNull = false;
    bool toldNull = false;
    ControlsSettingsManager::Instance()->SettingsChanged.Add(
        [&](const std::shared_ptr<ControlsSettings>& changed) { toldNull = changed->CustomSettingsNull; });
    Run(ControlsSettingsManager::Instance()->Save(record));
    EXPECT_TRUE(toldNull);
    EXPECT_EQ(ControlsSettingsManager::Instance()->Settings(), record);
    EXPECT_FALSE(record->CustomSettings);
    ControlsSettingsManager::Init();
    EXPECT_FALSE(ControlsSettingsManager::Instance()->Settings()->CustomSettings);

    record->CustomSettings = std::make_shared<ControlsCustomSettings>();
    record->CustomSettings->FireZone = 0.3f;
    Run(ControlsSettingsManager::Instance()->Save(record));
    ControlsSettingsManager::Init();
    EXPECT_EQ(ControlsSettingsManager::Instance()->Settings()->CustomSettings->FireZone, 0.3f);
}

TEST_F(SettingsTest, ControlsAreMovedSizedAndFaded) {
    const Ref<Image> control = Object::MakeWith<Image>("control");
    control->Placement().SetSize({200, 100});
    ControlsSettingsManager::ApplyElement(control->Placement(), {});
    EXPECT_EQ(control->Placement().Size(), (Vector2{200, 100}));
    ControlsSettingsManager::ApplyElement(control->Placement(), {10, 20, 300, 0.5f});
    EXPECT_EQ(control->GetObject().LocalPosition(), (Vector3{10, 20, 0}));
    EXPECT_EQ(control->Placement().Size(), (Vector2{300, 150}));
    EXPECT_EQ(control->GetColour().a, 0.5f);
    // Nothing is divided by a width of nought.
    ControlsSettingsManager::ApplyElement(control->Placement(), {0, 0, 0, 1});
    ControlsSettingsManager::ApplyElement(control->Placement(), {0, 0, 300, 1});
    EXPECT_EQ(control->Placement().Size(), (Vector2{0, 0}));
    EXPECT_EQ(ControlsSettingsManager::ClampZoneValue(0.1f), 0.2f);
    EXPECT_EQ(ControlsSettingsManager::ClampZoneValue(0.9f), 0.8f);
}

TEST_F(SettingsTest, VideoDefaultsFollowTheMemory) {
    DeviceInfo::Current().memoryMegabytes = 1099;
    const auto low = VideoSettingsManager::CreateDefaultSettings();
    EXPECT_EQ(low->TextureDetail, QualityLevel::Low);
    EXPECT_EQ(low->EffectDetail, QualityLevel::VeryLow);
    EXPECT_EQ(low->ScreenResolution, QualityLevel::Medium);
    // The record keeps what was chosen, the pictures are halved all the same.
    low->TextureDetail = QualityLevel::VeryHigh;
    Run(VideoSettingsManager::Instance()->Save(low));
    EXPECT_EQ(VideoSettingsManager::Instance()->TextureDetail(), QualityLevel::VeryHigh);
    EXPECT_EQ(Quality::TextureLimit(), 1);

    DeviceInfo::Current().memoryMegabytes = 1100;
    const auto high = VideoSettingsManager::CreateDefaultSettings();
    EXPECT_EQ(high->TextureDetail, QualityLevel::High);
    EXPECT_EQ(high->EffectDetail, QualityLevel::Medium);
}

TEST_F(SettingsTest, VideoChangesAreToldOnce) {
    const Ref<VideoSettingsManager> manager = VideoSettingsManager::Instance();
    std::string told;
    manager->ModelDetailChanged.Add([&] { told += "model "; });
    manager->ShaderDetailChanged.Add([&] { told += "shader "; });
    manager->EffectDetailChanged.Add([&] { told += "effect "; });
    manager->AnisoLevelChanged.Add([&] { told += "aniso "; });
    manager->PostProcessChanged.Add([&] { told += "post "; });
    const auto current = manager->Settings();
    const auto record = std::make_shared<VideoSettings>(*current);
    Run(manager->Save(record));
    EXPECT_EQ(told, "");

    record->ModelDetail = record->ShaderDetail = record->EffectDetail = QualityLevel::Low;
    record->AnisoLevelValue = AnisoLevel::X4;
    record->AntiAliasing = AntiAliasingLevel::X8;
    record->PostProcessEnabled = true;
    record->TargetFps = 30;
    Run(manager->Save(record));
    EXPECT_EQ(told, "model shader effect aniso post ");
    EXPECT_EQ(manager->Settings(), current);
    EXPECT_EQ(current->AnisoLevelValue, AnisoLevel::X4);
    EXPECT_EQ(Quality::MaximumLod(), 2);
    EXPECT_EQ(Quality::Samples(), 8);
    EXPECT_EQ(FramePace::TargetRate(), 30);
    record->ModelDetail = QualityLevel(5);
    EXPECT_THROW(manager->Save(record).Step(), ArgumentOutOfRangeException);
}

TEST_F(SettingsTest, MatchesAreDrawnWithFewerPixels) {
    DeviceInfo::Current().platform = Platform::Android;
    const auto record = std::make_shared<VideoSettings>();
    record->ScreenResolution = QualityLevel::Low;
    Run(VideoSettingsManager::Instance()->Save(record));
    EXPECT_EQ(Quality::SceneScale(), 1);
    VideoSettingsManager::Instance()->ApplyScreenResolution();
    EXPECT_EQ(Quality::SceneScale(), 0.6f);
    VideoSettingsManager::Init();
    VideoSettingsManager::Instance()->ApplyScreenResolution();
    record->ScreenResolution = QualityLevel::Disabled;
    Run(VideoSettingsManager::Instance()->Save(record));
    EXPECT_EQ(Quality::SceneScale(), 0.4f);
    VideoSettingsManager::Instance()->ResetScreenResolution();
    EXPECT_EQ(Quality::SceneScale(), 1);
}

TEST_F(SettingsTest, VolumesAreHeardBeforeTheyAreStored) {
    EXPECT_EQ(AudioVolumeManager::Instance()->Settings()->MasterVolume, 1);
    const auto record = std::make_shared<AudioSettings>();
    record->MasterVolume = 0;
    record->MenuMusicVolume = 0.5f;
    float heard = 1;
    AudioVolumeManager::Instance()->SettingsChanged.Add(
        [&](const std::shared_ptr<AudioSettings>&) { heard = Sound::Volume("bus:/"); });
    Routine save = AudioVolumeManager::Instance()->Save(record);
    save.Step();
    EXPECT_EQ(heard, 0);
    EXPECT_EQ(Sound::Volume("vca:/menu-music"), 0.5f);
    EXPECT_FALSE(LocalStore::Contains("AudioSettings_phone"));
}

class FailingStore : public ISettingsStore {
    std::string LoadText(const std::string&) override { return ""; }
    Routine SaveText(std::string key, std::string) override {
        co_yield nullptr;
        SaveFailed(key);
    }
};

TEST_F(SettingsTest, TheManagersChangeTheirStoreTogether) {
    EXPECT_THROW(SettingsManager::Init(nullptr), ArgumentNullException);
    EXPECT_THROW(GameSettingsManager::Init(nullptr), ArgumentNullException);
    EXPECT_FALSE(SettingsManager::Initialized());
    const Ref<GameSettingsManager> own = GameSettingsManager::Instance();
    SettingsManager::EnsureInitialized();
    EXPECT_NE(GameSettingsManager::Instance(), own);
    SettingsManager::Init(std::make_shared<FailingStore>());
    const Ref<GameSettingsManager> chosen = GameSettingsManager::Instance();
    SettingsManager::EnsureInitialized();
    EXPECT_EQ(GameSettingsManager::Instance(), chosen);

    // The new record counts for this run, and the player knows that it is gone after it.
    const auto record = std::make_shared<GameSettings>();
    record->Region = "eu";
    Run(chosen->Save(record));
    EXPECT_EQ(chosen->Settings()->Region, "eu");
    const std::vector<Ref<Dialog>> dialogs = Object::FindByName("Dialogs")->FindAllInChildren<Dialog>();
    ASSERT_EQ(dialogs.size(), 1);
    EXPECT_EQ(dialogs[0]->Title(), LocalizedTexts::Common::Error());
}

}  // namespace
}  // namespace game

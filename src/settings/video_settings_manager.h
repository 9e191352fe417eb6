#pragma once

#include "engine/base/event.h"
#include "settings/record_manager.h"
#include "settings/video_settings.h"

namespace game {

// Keeps the video settings, hands them to the renderer, and tells those who draw by them what has changed.
class VideoSettingsManager : public RecordManager<VideoSettingsManager, VideoSettings> {
public:
    // ArgumentNullException "fileStorage" without a store.
    static void Init(std::shared_ptr<ISettingsStore> store);
    static void Init() { RecordManager::Init(); }
    explicit VideoSettingsManager(std::shared_ptr<ISettingsStore> store);

    // Raised when the record has the new value already.
    Event<> ModelDetailChanged;
    Event<> ShaderDetailChanged;
    Event<> EffectDetailChanged;
    Event<> AnisoLevelChanged;
    Event<> PostProcessChanged;

    // Settings that suit the device's memory.
    static std::shared_ptr<VideoSettings> CreateDefaultSettings();

    // Copies the values into the current record, which stays the same object. Ends when it is stored.
    Routine Save(std::shared_ptr<VideoSettings> record);

    QualityLevel ShaderDetail() const { return Settings()->ShaderDetail; }
    QualityLevel ModelDetail() const { return Settings()->ModelDetail; }
    QualityLevel TextureDetail() const { return Settings()->TextureDetail; }
    QualityLevel EffectDetail() const { return Settings()->EffectDetail; }
    AnisoLevel AnisoLevelValue() const { return Settings()->AnisoLevelValue; }
    void SetPostProcessEnabled(bool enabled);

    // Draws the scene of a match with the chosen share of the pixels; the menus and all of the interface have
    // them all. Only Android has a choice.
    void ApplyScreenResolution();
    void ResetScreenResolution();

private:
    void Apply(const VideoSettings& record);
    void SetModelDetail(QualityLevel level);
    void SetShaderDetail(QualityLevel level);
    void SetTextureDetail(QualityLevel level);
    void SetEffectDetail(QualityLevel level);
    void SetAntiAliasing(AntiAliasingLevel level);
    void SetAnisoLevel(AnisoLevel level);
    void SetScreenResolution(QualityLevel level);
    void SetTargetFps(int framesPerSecond);

    bool isResolutionApplied = false;
};

}  // namespace game

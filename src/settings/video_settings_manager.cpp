#include "settings/video_settings_manager.h"

#include "core/log/tagged_logger.h"
#include "engine/assets/assets.h"
#include "engine/assets/device_info.h"
#include "engine/platform/frame_pace.h"
#include "engine/render/quality.h"

namespace game {

namespace {

bool HasLittleMemory() {
    return DeviceInfo::Current().memoryMegabytes < 1100;
}

// The most detailed level of models, and the halvings of pictures.
int StepsDown(QualityLevel level) {
    switch (level) {
        case QualityLevel::Disabled:
        case QualityLevel::VeryLow:
            return 3;
        case QualityLevel::Low:
            return 2;
        case QualityLevel::Medium:
            return 1;
        case QualityLevel::High:
        case QualityLevel::VeryHigh:
            return 0;
    }
    throw ArgumentOutOfRangeException("value", std::to_string(int(level)));
}

float GetResolutionScale(QualityLevel level) {
    if (level > QualityLevel::Medium) return 1;
    if (level == QualityLevel::Medium) return 0.8f;
    return level == QualityLevel::Low ? 0.6f : 0.4f;
}

}  // namespace

void VideoSettingsManager::Init(std::shared_ptr<ISettingsStore> store) {
    if (!store) throw ArgumentNullException("fileStorage");
    RecordManager::Init(std::move(store));
}

VideoSettingsManager::VideoSettingsManager(std::shared_ptr<ISettingsStore> store)
    : RecordManager("VideoSettings", std::move(store)) {
    Apply(*Settings());
}

std::shared_ptr<VideoSettings> VideoSettingsManager::CreateDefaultSettings() {
    const bool low = HasLittleMemory();
    const auto record = std::make_shared<VideoSettings>();
    record->ShaderDetail = record->ModelDetail = record->TextureDetail =
        low ? QualityLevel::Low : QualityLevel::High;
    record->EffectDetail = low ? QualityLevel::VeryLow : QualityLevel::Medium;
    record->ScreenResolution = low ? QualityLevel::Medium : QualityLevel::High;
    return record;
}

Routine VideoSettingsManager::Save(std::shared_ptr<VideoSettings> record) {
    if (!record) throw ArgumentNullException("settings");
    Apply(*record);
    co_yield Store();
    // Less detail leaves assets behind.
    Assets::UnloadUnused();
}

void VideoSettingsManager::Apply(const VideoSettings& record) {
    SetModelDetail(record.ModelDetail);
    SetShaderDetail(record.ShaderDetail);
    SetTextureDetail(record.TextureDetail);
    SetEffectDetail(record.EffectDetail);
    SetAntiAliasing(record.AntiAliasing);
    SetAnisoLevel(record.AnisoLevelValue);
    SetScreenResolution(record.ScreenResolution);
    SetPostProcessEnabled(record.PostProcessEnabled);
    SetTargetFps(record.TargetFps);
}

void VideoSettingsManager::SetModelDetail(QualityLevel level) {
    Quality::SetMaximumLod(StepsDown(level));
    if (level == Settings()->ModelDetail) return;
    Settings()->ModelDetail = level;
    LoggerOf<VideoSettingsManager>().Info("ModelDetailChanged to " + ToText(level));
    Announce(ModelDetailChanged);
}

void VideoSettingsManager::SetShaderDetail(QualityLevel level) {
    Quality::SetFineSurfaces(level >= QualityLevel::Medium);
    if (level == Settings()->ShaderDetail) return;
    Settings()->ShaderDetail = level;
    LoggerOf<VideoSettingsManager>().Info("ShaderDetailChanged to " + ToText(level));
    Announce(ShaderDetailChanged);
}

void VideoSettingsManager::SetTextureDetail(QualityLevel level) {
    int limit = StepsDown(level);
    if (HasLittleMemory() && level >= QualityLevel::High) limit = 1;
    if (limit != Quality::TextureLimit()) {
        Quality::SetTextureLimit(limit);
        LoggerOf<VideoSettingsManager>().Info("TextureDetailChanged to " + ToText(level));
    }
    Settings()->TextureDetail = level;
}

void VideoSettingsManager::SetEffectDetail(QualityLevel level) {
    if (level == Settings()->EffectDetail) return;
    Settings()->EffectDetail = level;
    LoggerOf<VideoSettingsManager>().Info("EffectDetailChanged to " + ToText(level));
    Announce(EffectDetailChanged);
}

void VideoSettingsManager::SetAntiAliasing(AntiAliasingLevel level) {
    Settings()->AntiAliasing = level;
    Quality::SetSamples(int(level));
    LoggerOf<VideoSettingsManager>().Info("AntoAliasing " + ToText(level));
}

void VideoSettingsManager::SetAnisoLevel(AnisoLevel level) {
    if (level == Settings()->AnisoLevelValue) return;
    Settings()->AnisoLevelValue = level;
    LoggerOf<VideoSettingsManager>().Info("AnisoLevel " + ToText(level));
    Announce(AnisoLevelChanged);
}

void VideoSettingsManager::SetScreenResolution(QualityLevel level) {
    Settings()->ScreenResolution = level;
    if (isResolutionApplied) ApplyScreenResolution();
}

void VideoSettingsManager::SetPostProcessEnabled(bool enabled) {
    if (enabled == Settings()->PostProcessEnabled) return;
    Settings()->PostProcessEnabled = enabled;
    Announce(PostProcessChanged);
}

void VideoSettingsManager::SetTargetFps(int framesPerSecond) {
    Settings()->TargetFps = framesPerSecond;
    FramePace::SetTargetRate(framesPerSecond);
}

void VideoSettingsManager::ApplyScreenResolution() {
    if (DeviceInfo::Current().platform == Platform::Android)
        Quality::SetSceneScale(GetResolutionScale(Settings()->ScreenResolution));
    isResolutionApplied = true;
}

void VideoSettingsManager::ResetScreenResolution() {
    Quality::SetSceneScale(1);
    isResolutionApplied = false;
}

}  // namespace game

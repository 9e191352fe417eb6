/*
 * Builds the rows of the video tab and moves values between its fields and a VideoSettings record.
 * Init makes the five quality fields from a template and has to run before anything that visits
 * the fields. EachField pairs the fields with members of the record, and opening, closing,
 * applying and resetting all go through it. Opening reads the stored record; applying hands a new
 * one to VideoSettingsManager, whose IsStored then decides whether the tab becomes clean.
 */
#include "options/video_settings_controller.h"

#include "core/texts/localized_texts.h"
#include "engine/assets/device_info.h"
#include "settings/video_settings_manager.h"

namespace game {

REGISTER_CLASS(VideoSettingsController);

void VideoSettingsController::Init() {
    // A second run would copy the template again and add another five rows.
    if (IsInitialized()) return;
    SettingsTabController::Init();
    _qualityLvlTemplate->Hide();
    using Texts = LocalizedTexts::VideoSettings;
    _shaderDetailField = CreateQualityRow(Texts::ShaderDetail());
    _textureDetailField = CreateQualityRow(Texts::TextureDetail());
    _modelDetailField = CreateQualityRow(Texts::ModelDetail());
    _effectDetailField = CreateQualityRow(Texts::EffectDetail());
    _screenResolutionField = CreateQualityRow(Texts::ScreenResolution());
    // Elsewhere the picture always has the pixels of the screen. What is stored stays in the hidden field.
    if (DeviceInfo::Current().platform != Platform::Android)
        _screenResolutionField->GetObject().Parent()->SetActive(false);

    _antiAliasingLevelField->Models = {AntiAliasingLevel::Disabled, AntiAliasingLevel::X2,
                                       AntiAliasingLevel::X4, AntiAliasingLevel::X8};
    _anisoLevelField->Models = {AnisoLevel::Disabled, AnisoLevel::X2, AnisoLevel::X4, AnisoLevel::X8,
                                AnisoLevel::X16};
    _targetFpsField->Models = {25, 30, 45, 60, 90, 120, 144, 165};
    // The quality rows were just added beside the template, so these three are moved to the end
    // one after another: anti-aliasing, anisotropy, then frame rate.
    _antiAliasingLevelField->GetObject().Parent()->SetAsLastSibling();
    _anisoLevelField->GetObject().Parent()->SetAsLastSibling();
    _targetFpsField->GetObject().Parent()->SetAsLastSibling();
}

Ref<QualityLvlField> VideoSettingsController::CreateQualityRow(const std::string& label) {
    const Ref<QualityLvlRow> row = CopyBeside(_qualityLvlTemplate);
    row->LabelText()->SetText(label);
    row->Field()->SetInterval(QualityLevel::VeryLow, QualityLevel::High);
    // The copy comes from a template that Init has hidden, so it is shown explicitly.
    row->Show();
    return row->Field();
}

// A template, because the fields and the members differ in type; visitors are generic lambdas. A
// new setting has to be added here to be shown, saved and reset.
template <class F>
void VideoSettingsController::EachField(F visit) const {
    visit(*_shaderDetailField, &VideoSettings::ShaderDetail);
    visit(*_modelDetailField, &VideoSettings::ModelDetail);
    visit(*_textureDetailField, &VideoSettings::TextureDetail);
    visit(*_effectDetailField, &VideoSettings::EffectDetail);
    visit(*_screenResolutionField, &VideoSettings::ScreenResolution);
    visit(*_antiAliasingLevelField, &VideoSettings::AntiAliasing);
    visit(*_anisoLevelField, &VideoSettings::AnisoLevelValue);
    visit(*_targetFpsField, &VideoSettings::TargetFps);
}

void VideoSettingsController::OnOpen() {
    SettingsTabController::OnOpen();
    const VideoSettings& stored = *VideoSettingsManager::Instance()->Settings();
    const auto standard = VideoSettingsManager::CreateDefaultSettings();
    // A stored value that its field refuses is replaced by the default of the same member, without
    // affecting the other fields.
    EachField([&](auto& field, auto member) { ShowStored(field, stored.*member, (*standard).*member); });
}

void VideoSettingsController::OnClose() {
    // ShowStored sets the value before it attaches its handler. Clearing the handlers here keeps
    // the next opening from marking the tab dirty while it fills the fields.
    EachField([](auto& field, auto) { field.ValueChangedHandler = nullptr; });
}

Routine VideoSettingsController::ApplyInternal() {
    // Starts from the defaults, so members that EachField doesn't cover are saved with their
    // default values. This is a plain function, not a coroutine: the fields are read at the call,
    // before the save runs.
    const auto record = VideoSettingsManager::CreateDefaultSettings();
    EachField([&](auto& field, auto member) { (*record).*member = field.GetValue(); });
    return VideoSettingsManager::Instance()->Save(record);
}

bool VideoSettingsController::IsStored() const {
    return VideoSettingsManager::Instance()->IsStored();
}

void VideoSettingsController::ResetDefaults() {
    const auto standard = VideoSettingsManager::CreateDefaultSettings();
    EachField([&](auto& field, auto member) { field.SetValue((*standard).*member); });
}

void VideoSettingsController::VisitFields(FieldVisitor& visit) {
    // The five quality fields aren't visited, since Init creates them.
    SettingsTabController::VisitFields(visit);
    visit(FIELD(_qualityLvlTemplate));
    visit(FIELD(_antiAliasingLevelField));
    visit(FIELD(_anisoLevelField));
    visit(FIELD(_targetFpsField));
}

}  // namespace game

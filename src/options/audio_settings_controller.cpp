#include "options/audio_settings_controller.h"

#include "settings/audio_volume_manager.h"

namespace game {

REGISTER_CLASS(AudioSettingsController);

template <class F>
void AudioSettingsController::EachField(F visit) const {
    visit(*_volumeField, &AudioSettings::MasterVolume);
    visit(*_menuMusicVolumeField, &AudioSettings::MenuMusicVolume);
    visit(*_gameMusicVolumeField, &AudioSettings::GameMusicVolume);
}

void AudioSettingsController::OnOpen() {
    SettingsTabController::OnOpen();
    const AudioSettings& stored = *AudioVolumeManager::Instance()->Settings();
    EachField([&](FloatSlider& field, auto member) {
        field.GetSlider()->SetRange(0, 1);
        ShowStored(field, stored.*member, 1);
    });
}

void AudioSettingsController::OnClose() {
    EachField([](FloatSlider& field, auto) { field.ValueChangedHandler = nullptr; });
}

Routine AudioSettingsController::ApplyInternal() {
    const std::shared_ptr<AudioSettings> record = AudioVolumeManager::Instance()->Settings();
    EachField([&](FloatSlider& field, auto member) { (*record).*member = field.GetValue(); });
    return AudioVolumeManager::Instance()->Save(record);
}

bool AudioSettingsController::IsStored() const {
    return AudioVolumeManager::Instance()->IsStored();
}

void AudioSettingsController::ResetDefaults() {
    const auto standard = AudioVolumeManager::CreateDefaultSettings();
    EachField([&](FloatSlider& field, auto member) {
        // With nothing to change the tab stays clean.
        if (field.GetValue() != (*standard).*member) field.SetValue((*standard).*member);
    });
}

void AudioSettingsController::VisitFields(FieldVisitor& visit) {
    SettingsTabController::VisitFields(visit);
    visit(FIELD(_volumeField));
    visit(FIELD(_menuMusicVolumeField));
    visit(FIELD(_gameMusicVolumeField));
}

}  // namespace game

#pragma once

#include "engine/base/event.h"
#include "settings/audio_settings.h"
#include "settings/record_manager.h"

namespace game {

// Keeps the audio settings and gives the sound its volumes.
class AudioVolumeManager : public RecordManager<AudioVolumeManager, AudioSettings> {
public:
    explicit AudioVolumeManager(std::shared_ptr<ISettingsStore> store);

    // Raised with the new record, which is heard already but not stored yet.
    Event<const std::shared_ptr<AudioSettings>&> SettingsChanged;

    // Makes the record itself the current one. Ends when it is stored.
    Routine Save(std::shared_ptr<AudioSettings> record);

private:
    void Apply() const;
};

}  // namespace game

#pragma once

#include "engine/objects/fields.h"

namespace game {

// Settings of the sound. Volumes are 0 to 1. The fields' names and order are those of the stored text.
struct AudioSettings {
    float MasterVolume = 1;
    float MenuMusicVolume = 1;
    float GameMusicVolume = 1;
    bool MusicOfPlantedBomb = true;
    bool IsVoiceChatEnabled = false;
    float VoiceVolume = 1;

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(MasterVolume));
        visit(FIELD(MenuMusicVolume));
        visit(FIELD(GameMusicVolume));
        visit(FIELD(MusicOfPlantedBomb));
        visit(FIELD(IsVoiceChatEnabled));
        visit(FIELD(VoiceVolume));
    }
};

}  // namespace game

#pragma once

#include <cmath>
#include <sstream>

#include "engine/sound/sound_engine.h"

namespace game {

// Hears what the current client plays, for tests. A sound reads as the end of its path, the parameters that
// aren't 0, and its place in whole metres: "TpsShot team_enemy=1 @3,1,-20".
class HeardSounds {
public:
    HeardSounds() { SoundEngine::Get().Started.Add(listener); }
    ~HeardSounds() { SoundEngine::Get().Started.Remove(listener); }
    HeardSounds(const HeardSounds&) = delete;

    // The sounds that have begun since the last time, as they are steered now, with a "; " after each.
    std::string Take() {
        std::ostringstream text;
        for (const auto& voice : std::exchange(heard, {})) text << Describe(*voice) << "; ";
        return text.str();
    }
    // The sounds that go on, whenever they have begun.
    std::string Playing() {
        std::ostringstream text;
        std::erase_if(kept, [](const auto& voice) { return !voice->IsPlaying(); });
        for (const auto& voice : kept) text << Describe(*voice) << "; ";
        return text.str();
    }

private:
    static std::string Describe(const SoundVoice& voice) {
        const SoundEventData& event = voice.Data();
        std::ostringstream text;
        text << event._path.substr(event._path.rfind('/') + 1);
        for (size_t i = 0; i < event._parameters.size(); ++i) {
            if (const float value = voice.Parameter(int(i)))
                text << ' ' << event._parameters[i]._name << '=' << value;
        }
        if (const SoundPlace* place = voice.Place()) {
            const Vector3 at = place->position;
            text << " @" << std::lround(at.x) << ',' << std::lround(at.y) << ',' << std::lround(at.z);
        }
        return text.str();
    }

    std::vector<std::shared_ptr<SoundVoice>> heard;
    std::vector<std::shared_ptr<SoundVoice>> kept;
    const Event<const std::shared_ptr<SoundVoice>&>::Listener listener =
        [this](const std::shared_ptr<SoundVoice>& voice) {
            heard.push_back(voice);
            kept.push_back(voice);
        };
};

}  // namespace game

#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/error.h"
#include "engine/sound/sound_event.h"
#include "engine/sound/sound_room.h"

namespace game {

class BankLoadException : public Exception {
public:
    explicit BankLoadException(std::string_view bank);
};

// The sound of the current client: its banks, volumes and ears. Main thread only.
class Sound {
public:
    // Lets the client be heard. Until then, and without a sound device, everything plays in silence.
    static void UseSpeakers();
    // Writes what speakers would give into a WAV file. Before the first sound, without speakers.
    static void Record(std::string file);
    // Silences the speakers while the player is elsewhere, with another program or a call.
    static void Pause(bool paused);

    // Banks are the files in assets/Sounds/Banks, by name. Loads are counted: what was loaded twice stays
    // after one unload. Its sounds are worked out in the background, or, while nobody could hear them, when
    // they are played. BankLoadException when there is no such bank.
    static void LoadBank(std::string_view name);
    // A name that is not loaded does nothing.
    static void UnloadBank(std::string_view name);
    static bool IsBankLoaded(std::string_view name);
    // Returns when the sounds of all loaded banks are there.
    static void WaitForBanks();
    // Hands the device the samples of loaded banks that are ready, for some milliseconds. False once it has
    // them all.
    static bool Upload();

    // 0 to 1, at once: "bus:/" for everything, "vca:/menu-music" for a group of events. It counts also for
    // banks that come later; 1 unless set.
    static float Volume(std::string_view path);
    static void SetVolume(std::string_view path, float volume);
    // The factor for samples that a volume stands for. Half a volume sounds half as loud.
    static float Gain(std::string_view path);

    static void SetEars(const SoundPlace& place);
    // Deafens the ears: what happens around them is hardly heard, and comes back within so many seconds.
    static void Deafen(float seconds);
    // Sound occlusion: how to find out whether something solid stands between a sound and the ears. Asked
    // when a sound with a place begins, and while a loop lasts: behind a wall it is softer and dull.
    static void SetWalls(std::function<bool(Vector3 sound, Vector3 ears)> isBehindWall);
    // Reverb: how to find out how far it is to something solid. What happens in the world echoes from there.
    static void SetRoom(SoundRoom::Feeler feel);
};

}  // namespace game

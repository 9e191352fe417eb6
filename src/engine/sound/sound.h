#pragma once

#include <string_view>

#include "engine/base/error.h"
#include "engine/sound/sound_event.h"

namespace game {

class BankLoadException : public Exception {
public:
    explicit BankLoadException(std::string_view bank);
};

// The sound of the current client: its banks, volumes and ears. Main thread only. Without a sound device everything
// works in silence.
class Sound {
public:
    // Banks are the files below assets/Sounds/Banks, by name without the ending. Loads are counted: what was loaded
    // twice stays after one unload. The samples may come later; BankLoadException when there is no such bank.
    static void LoadBank(std::string_view name);
    // A name that is not loaded does nothing.
    static void UnloadBank(std::string_view name);
    static bool IsBankLoaded(std::string_view name);
    // Returns when the samples of all banks are there.
    static void WaitForBanks();

    // 0 to 1, at once. Paths of buses and volume groups: "bus:/", "vca:/menu-music". One that no loaded bank knows is
    // kept until a bank brings it.
    static float Volume(std::string_view path);
    static void SetVolume(std::string_view path, float volume);

    static void SetEars(const SoundPlace& place);
};

}  // namespace game

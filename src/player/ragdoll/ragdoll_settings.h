#pragma once

namespace game {

// How long ragdolls lie about.
struct RagdollSettings {
    // Ragdolls go by themselves: after the delay, in seconds, or as soon as nobody looks. Otherwise each
    // stays until the same player dies again.
    bool AutoReturn = true;
    float ReturnDelay = 3;
    // Players whom the local one has killed also go as soon as nobody looks.
    bool ReturnLocalKillsWhenHidden = true;
};

}  // namespace game

#pragma once

namespace game {

// How long the dead lie about.
struct RagdollSettings {
    // They go by themselves: after the delay, in seconds, or as soon as nobody looks. Otherwise they stay
    // until the same player dies again.
    bool AutoReturn = true;
    float ReturnDelay = 3;
    // That nobody looks also counts for those whom the local player has killed.
    bool ReturnLocalKillsWhenHidden = true;
};

}  // namespace game

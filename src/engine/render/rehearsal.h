#pragma once

#include "engine/objects/routine.h"

namespace game {

// Warms up shaders and textures. What is drawn for the first time takes a moment: its pictures are read, and
// the device makes a program for it. This draws everything that is loaded once, where nobody sees it, so that
// the first shot and the first death come as quickly as the next ones. A little in each frame; nothing
// without a device.
struct Rehearsal {
    // A thread reads the light of the level that is loaded, which takes longest.
    static void ReadAhead();
    static Routine Run();
};

}  // namespace game

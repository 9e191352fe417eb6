#pragma once

namespace game {

// How the current client reads picture files.
struct PictureReader {
    // From now on each is a single pixel: nobody sees what this client draws.
    static void LeaveOutPictures();
};

}  // namespace game

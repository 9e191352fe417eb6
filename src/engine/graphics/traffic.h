#pragma once

#include <cstdint>

namespace game {

// A phone's GPU is tile-based: it draws in a small memory of its own. These are the bytes of whole pictures,
// colours and depth, that the last frame has fetched from the large one and written back there: what makes a
// phone hot and slow. Pictures that were drawn before count as fetched when they are drawn with; the shadow
// map doesn't.
struct Traffic {
    int64_t fetched = 0;
    int64_t written = 0;

    static Traffic LastFrame();
};

}  // namespace game

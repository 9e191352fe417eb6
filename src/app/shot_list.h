#pragma once

#include <string>
#include <vector>

namespace game {

// The screenshots of a run with counted frames, from the options --screenshot and --shots: the last frame,
// and any before it. Throws an ArgumentException for shots without a file.
class ShotList {
public:
    ShotList();

    // Whether there is a file for the last frame.
    bool HasLast() const { return !file.empty(); }
    // Whether this frame or one of the next few is written. Those need a picture: some effects build up over
    // several frames.
    bool IsNear(int frame) const;
    // Writes what is on the screen, if this frame is asked for.
    void Write(int frame) const;
    void WriteLast() const;

private:
    std::string file;
    std::vector<int> frames;
};

}  // namespace game

#pragma once

#include <string>
#include <vector>

namespace game {

// The finger of a player who isn't there: presses what is named, one after the other, as it comes into sight.
// A number waits for so many seconds, "Field=text" also writes there, "^escape" is a key, "~640/360" taps at
// a place in pixels, and "@menu" writes what is seen to menu.png and lists the buttons.
class PressList {
public:
    // Takes the list of the option --press.
    PressList();

    bool IsDone() const { return next == steps.size() && wait <= 0; }
    // Called once a frame.
    void Step(float seconds);

private:
    std::vector<std::string> steps;
    size_t next = 0;
    // Seconds until the next press: screens come in before they take a finger.
    float wait = 0;
};

}  // namespace game

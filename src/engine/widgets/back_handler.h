#pragma once

namespace game {

// A component that hears the device's back key, or Escape, when it is let go: the one whose graphic, or one
// below it, is the topmost of all. What lies below something that covers the whole screen doesn't hear it.
class BackHandler {
public:
    virtual ~BackHandler() = default;
    virtual void OnBack() = 0;
};

}  // namespace game

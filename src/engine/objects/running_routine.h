#pragma once

#include <memory>
#include <vector>

#include "engine/objects/component.h"
#include "engine/objects/routine.h"

namespace game {

// A started routine with the routines nested in it, innermost last.
class RunningRoutine : public std::enable_shared_from_this<RunningRoutine> {
public:
    RunningRoutine(Component& host, Routine routine);
    ~RunningRoutine();

    // Runs until it waits or ends. What escapes the outermost routine is logged.
    void Advance();
    void Stop();
    bool IsEnded() const { return ended; }
    // Whether a pass of this kind goes on with it: NextFrame covers the waits for seconds and conditions.
    bool IsDue(Wait::Kind pass);
    const Ref<Component>& Host() const { return host; }
    // The routine that the same component started before this one, of those that haven't ended.
    RunningRoutine* Before() const { return before; }

private:
    void Finish();

    Ref<Component> host;
    RunningRoutine* before;
    std::vector<Routine> stack;
    Wait wait;
    float dueTime = 0;
    // The frame in which it began to wait.
    int frame = 0;
    bool advancing = false;
    bool ended = false;
};

}  // namespace game

#pragma once

#include "core/log/tagged_logger.h"
#include "engine/base/task.h"
#include "engine/objects/component.h"

namespace game {

// What happens to a routine that is stepped by hand: what it yields is left out, so its inner routine never
// runs.
class CoroutintTest : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    Routine OuterRoutine();
    Routine InnerRoutine();

    Routine _routine;
};

// Makes the manager of video ads, and nothing else.
class VideoAdsTesting : public Component {
public:
    void OnCreate() override;
};

// The base of objects whose routines wait for tasks.
class TaskWaiter {
public:
    virtual ~TaskWaiter() = default;

protected:
    TaskWaiter() = default;

    // A routine that ends with the task, at once if that has ended. A failure is logged, a cancellation
    // isn't.
    static Routine WaitForTask(Task<> task);
};

}  // namespace game

#pragma once

#include "engine/base/task.h"
#include "ui/dialogs/dialog.h"

namespace game {

// Runs calls to the back end, or anything else that takes its time, behind a modal wait box. The box goes
// when the work has ended, whatever the end: with a result, a failure, a cancellation, or a failure of
// showing that failure.
//
//     const std::shared_ptr<OrvexPlayer> friend =
//         co_await BackendActionRunner::AsyncComplete(service->Find(id));
//     if (!friend) co_return;  // the player has been told
class BackendActionRunner {
public:
    // The returned task ends well in any case: a failure has been logged and told to the player, and the
    // result is then the type's empty value.
    static Task<> AsyncComplete(Task<> task);
    static Task<> AsyncComplete(Routine routine);
    template <class T>
    static Task<T> AsyncComplete(Task<T> task) {
        T result{};
        {
            const WaitBox box;
            try {
                if (!task) throw ArgumentNullException("task");
                result = co_await task;
            } catch (...) {
                TellFailure(std::current_exception());
            }
        }
        co_return result;
    }

    // Shows the wait box only; a failure is the caller's: the returned task ends as the given one does, after
    // the box has gone.
    template <class T>
    static Task<T> AsyncWithView(Task<T> task) {
        T result{};
        {
            const WaitBox box;
            if (!task) throw ArgumentNullException("task");
            result = co_await task;
        }
        co_return result;
    }
    // Shows a view of the caller's in place of the wait box while the task runs.
    static Task<> AsyncWithView(Ref<View> view, Task<> task);

    // Whether the request may have worked, since only the answer was lost: the next session shows what came
    // of it.
    static bool MayHaveWorked(const std::exception_ptr& failure);
    // What the player is told of a failure. The log says more.
    static std::string FailureText(const std::exception_ptr& failure);

    // Starts a routine for callers that can't wait for it.
    static void RunRoutine(Routine routine);
    static Routine NextFrame();

private:
    // Hides a view at the end of a scope, if it is still there.
    class ShownView {
    public:
        ShownView() = default;
        // What fails in here is hidden too.
        explicit ShownView(const Ref<View>& view);
        ~ShownView();
        ShownView(const ShownView&) = delete;
        ShownView& operator=(const ShownView&) = delete;

    private:
        Ref<View> view;
    };
    struct WaitBox : ShownView {
        WaitBox();
    };
    // Tells the player of a failure; the message is up before the wait box goes.
    static void TellFailure(const std::exception_ptr& failure);
};

}  // namespace game

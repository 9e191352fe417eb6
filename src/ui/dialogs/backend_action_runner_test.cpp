#include "ui/dialogs/backend_action_runner.h"

#include <gtest/gtest.h>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/rpc_error.h"
#include "core/texts/localized_texts.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

class BackendActionRunnerTest : public testing::Test {
protected:
    // The titles of all dialogs that are up, from below.
    static std::string Titles() {
        std::string titles;
        for (const Ref<Dialog>& dialog : Scenes::FindComponents<Dialog>()) titles += dialog->Title() + ";";
        return titles;
    }
    static void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) Loop::Step(0.016f);
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    std::string processing = LocalizedTexts::Dialogs::Processing() + ";";
    std::string failed = LocalizedTexts::Common::Error() + ";";
};

class SlowView : public View {
public:
    static Routine Work(int frames, bool fails) {
        for (int i = 0; i < frames; ++i) co_yield nullptr;
        if (fails) throw InvalidOperationException("bad routine");
    }
};

TEST_F(BackendActionRunnerTest, TheWaitBoxGoesWithEveryEnd) {
    enum End { Result, Failure, Cancelled };
    for (const End end : {Result, Failure, Cancelled}) {
        TaskSource<std::string> source;
        const Task<std::string> task = BackendActionRunner::AsyncComplete(source.GetTask());
        EXPECT_EQ(Titles(), processing);
        Step(3);
        EXPECT_EQ(Titles(), processing);
        if (end == Result) source.SetResult("done");
        if (end == Failure) source.SetFailure(InvalidOperationException("bad answer"));
        if (end == Cancelled) source.SetCanceled();
        Step(2);
        ASSERT_TRUE(task.IsCompleted());
        EXPECT_FALSE(task.IsFaulted());
        EXPECT_EQ(task.Result(), end == Result ? "done" : "");
        EXPECT_EQ(Titles(), end == Result ? "" : failed);
        for (const Ref<Dialog>& dialog : Scenes::FindComponents<Dialog>()) dialog->Hide();
        Step();
    }
    EXPECT_EQ(log.Count("error [BackendActionRunner]"), 2);
    EXPECT_EQ(log.Count("bad answer"), 1);
}

// Whoever is told to try again, after a purchase whose answer was lost, pays twice.
TEST_F(BackendActionRunnerTest, NobodyIsToldToTryAgainWhatMayHaveWorked) {
    const std::pair<std::exception_ptr, const char*> cases[] = {
        {std::make_exception_ptr(ConnectionFailedException()), "Dialogs/MayHaveWorked"},
        {std::make_exception_ptr(RequestTimeoutException("late")), "Dialogs/MayHaveWorked"},
        {std::make_exception_ptr(RecipeExecutionIntervalRpcException()), "Dialogs/NotAgainYet"},
        {std::make_exception_ptr(InternalRpcException()), "Dialogs/RequestFailed"},
    };
    for (const auto& [failure, text] : cases)
        EXPECT_EQ(BackendActionRunner::FailureText(failure), Term(text)()) << DescribeFailure(failure);
}

TEST_F(BackendActionRunnerTest, RoutinesAndFinishedTasks) {
    const Task<> good = BackendActionRunner::AsyncComplete(SlowView::Work(3, false));
    const Task<> bad = BackendActionRunner::AsyncComplete(SlowView::Work(6, true));
    EXPECT_EQ(Titles(), processing + processing);
    Step(5);
    EXPECT_TRUE(good.IsCompleted());
    EXPECT_EQ(Titles(), processing);
    Step(4);
    EXPECT_TRUE(bad.IsCompleted());
    EXPECT_FALSE(bad.IsFaulted());
    EXPECT_EQ(Titles(), failed);

    TaskSource<> ended;
    ended.SetResult();
    EXPECT_TRUE(BackendActionRunner::AsyncComplete(ended.GetTask()).IsCompleted());
    EXPECT_TRUE(BackendActionRunner::AsyncComplete(Task<>()).IsCompleted());
    Step();
    EXPECT_EQ(Titles(), failed + failed);
}

TEST_F(BackendActionRunnerTest, ASceneChangeTakesTheBoxAndNothingElse) {
    TaskSource<> source;
    const Task<> task = BackendActionRunner::AsyncComplete(source.GetTask());
    Scenes::SetReader([](const std::string&) { return true; });
    Scenes::Load("next");
    Step();
    EXPECT_EQ(Titles(), "");
    source.SetResult();
    Step();
    EXPECT_TRUE(task.IsCompleted());
    EXPECT_FALSE(task.IsFaulted());
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(BackendActionRunnerTest, WithAViewTheFailureIsTheCallers) {
    const Ref<View> view = Object::MakeWith<View>("view");
    view->Hide();
    TaskSource<> source;
    const Task<> task = BackendActionRunner::AsyncWithView(view, source.GetTask());
    EXPECT_TRUE(view->IsVisible());
    source.SetFailure(InvalidOperationException("mine"));
    Step();
    EXPECT_FALSE(view->IsVisible());
    EXPECT_THROW(task.Result(), InvalidOperationException);

    TaskSource<int> number;
    const Task<int> result = BackendActionRunner::AsyncWithView(number.GetTask());
    EXPECT_EQ(Titles(), processing);
    number.SetFailure(InvalidOperationException("mine"));
    Step(2);
    EXPECT_EQ(Titles(), "");
    EXPECT_THROW(result.Result(), InvalidOperationException);
    EXPECT_EQ(log.Count("error"), 0);
}

}  // namespace
}  // namespace game

#include "ui/dialogs/backend_action_runner.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/rpc_error.h"
#include "core/log/tagged_logger.h"
#include "core/routine_await_bridge.h"
#include "core/texts/localized_texts.h"
#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "ui/dialogs/dialogs.h"

namespace game {

namespace {

Ref<Dialog> MakeWaitBox() {
    const Ref<Dialog> box =
        Dialogs::Create(LocalizedTexts::Dialogs::Processing(), LocalizedTexts::Common::PleaseWait(), {});
    box->SetBackground(false);
    // Most answers are quicker than that.
    box->GetObject().FindInChildren<Animator>(true)->SetStateMachine(
        Assets::Load<StateMachine>("UI/Animations/Late"));
    return box;
}

Task<> Await(Routine routine) {
    co_await std::move(routine);
}

}  // namespace

BackendActionRunner::ShownView::ShownView(const Ref<View>& newView) : ShownView() {
    view = newView;
    view->Show();
}

BackendActionRunner::ShownView::~ShownView() {
    try {
        if (view) view->Hide();
    } catch (...) {
        LoggerOf<BackendActionRunner>().Error(std::current_exception());
    }
}

BackendActionRunner::WaitBox::WaitBox() : ShownView(MakeWaitBox()) {}

void BackendActionRunner::TellFailure(const std::exception_ptr& failure) {
    LoggerOf<BackendActionRunner>().Error(failure);
    Dialogs::Message(LocalizedTexts::Common::Error(), FailureText(failure), nullptr);
}

bool BackendActionRunner::MayHaveWorked(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const ConnectionFailedException&) {
        return true;
    } catch (const RequestTimeoutException&) {
        return true;
    } catch (...) {
        return false;
    }
}

std::string BackendActionRunner::FailureText(const std::exception_ptr& failure) {
    // Whoever pays should look before they pay again.
    static constexpr Term mayHaveWorked{"Dialogs/MayHaveWorked"}, notAgainYet{"Dialogs/NotAgainYet"},
        itemIsGone{"Dialogs/ItemIsGone"};
    if (MayHaveWorked(failure)) return mayHaveWorked();
    try {
        std::rethrow_exception(failure);
    } catch (const NotEnoughFundsRpcException&) {
        return LocalizedTexts::Inventory::PurchaseDialogNotEnoughFunds();
    } catch (const RecipeExecutionIntervalRpcException&) {
        return notAgainYet();
    } catch (const InventoryItemNotFoundRpcException&) {
        return itemIsGone();
    } catch (const NotEnoughItemsRpcException&) {
        return itemIsGone();
    } catch (const BlockedPlayerRpcException&) {
        return LocalizedTexts::Friends::BlockedException();
    } catch (...) {
        return LocalizedTexts::Dialogs::RequestFailed();
    }
}

Task<> BackendActionRunner::AsyncComplete(Task<> task) {
    const WaitBox box;
    try {
        if (!task) throw ArgumentNullException("task");
        co_await task;
    } catch (...) {
        TellFailure(std::current_exception());
    }
}

Task<> BackendActionRunner::AsyncComplete(Routine routine) {
    const WaitBox box;
    try {
        co_await std::move(routine);
    } catch (...) {
        TellFailure(std::current_exception());
    }
}

Task<> BackendActionRunner::AsyncWithView(Ref<View> view, Task<> task) {
    const ShownView shown(view);
    if (!task) throw ArgumentNullException("task");
    co_await task;
}

void BackendActionRunner::RunRoutine(Routine routine) {
    Await(std::move(routine));
}

Routine BackendActionRunner::NextFrame() {
    co_yield nullptr;
}

}  // namespace game

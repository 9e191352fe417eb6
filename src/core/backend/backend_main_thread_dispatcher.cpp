/*
 * Passes the back-end client's log lines to the game's log and brings its failures to the frame
 * loop through a queue. Other threads add to the queue at any time, and OnFrame takes out one
 * failure and throws it again. Pausing and resuming send the player's status, with failures logged
 * by a coroutine of its own.
 */
#include "core/backend/backend_main_thread_dispatcher.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/logger.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/pools/failure_queue.h"
#include "engine/base/log.h"

namespace game {

namespace {

constexpr const char* tag = "Orvex";
// So long the system may wait with putting the game to sleep, for the last call to get out.
constexpr int pauseMilliseconds = 300;

}  // namespace

class BackendMainThreadDispatcher::LogStream : public ILogStream {
public:
    void Debug(const std::string& message) override { Log::Info(tag, message); }
    void Error(const std::string& message) override { Log::Error(tag, message); }
    void Exception(const std::exception_ptr& exception) override { Failures.Add(exception); }

    FailureQueue Failures;
};

void BackendMainThreadDispatcher::OnCreate() {
    log = std::make_shared<LogStream>();
    Logger::SetStream(log);
    Logger::SetLogDebug(false);
    GetObject().SurviveSceneLoads();
}

void BackendMainThreadDispatcher::OnFrame() {
    // The throw ends this call, so further failures stay queued for the next frames.
    if (const std::exception_ptr exception = log->Failures.Take()) std::rethrow_exception(exception);
}

void BackendMainThreadDispatcher::OnPause(bool paused) {
    if (!OrvexPlayerApi::IsInitialized() || !OrvexPlayerApi::Instance().IsConnectedAndReady()) return;
    Log::Info(tag, paused ? "SetAwayStatus" : "SetOnlineStatus");
    const Ref<OrvexPlayerService> player = OrvexPlayerService::Instance();
    const Task<> call = paused ? player->SetAwayStatus() : player->SetOnlineStatus();
    // The returned task is dropped on purpose: LogFailure catches the call's standard exceptions
    // itself.
    LogFailure(call);
    // Only going away waits, as the game may be put to sleep right after; coming back, the loop
    // runs on.
    if (paused) call.WaitFor(pauseMilliseconds);
}

// Takes the task by value, so the coroutine still holds it after OnPause has returned.
Task<> BackendMainThreadDispatcher::LogFailure(Task<> call) {
    try {
        co_await call;
    } catch (const ConnectionFailedException& error) {
        // This handler has to stand before the general one. A lost connection is ordinary here and
        // counts as information, not as an error.
        Log::Info(tag, DescribeFailure(error));
    } catch (const std::exception& error) {
        Log::Error(tag, DescribeFailure(error));
    }
}

void BackendMainThreadDispatcher::OnRemoved() {
    // The API ends while the stream is still set, so what it logs on the way out still arrives.
    OrvexPlayerApi::Destroy();
    Logger::SetStream(nullptr);
}

}  // namespace game

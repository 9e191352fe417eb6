#include "core/log2.h"

#include <deque>
#include <mutex>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"

namespace game {

namespace {

// Stands beside the component, which only the main thread can make.
struct PendingExceptions {
    std::mutex mutex;
    std::deque<std::exception_ptr> failures;
};
constinit ClientLocal<PendingExceptions> pendingExceptions;

}  // namespace

void Log2::Exception(std::exception_ptr failure) {
    {
        std::lock_guard lock(pendingExceptions->mutex);
        pendingExceptions->failures.push_back(std::move(failure));
    }
    Client::Current().Queue().Post([] { Instance(); });
}

bool Log2::DebugEnabled() {
    return game::Log::IsEnabled();
}

void Log2::LogInfo(std::string_view tag, std::string_view message) {
    game::Log::Info(tag, message);
}
void Log2::LogWarning(std::string_view tag, std::string_view message) {
    game::Log::Warning(tag, message);
}
void Log2::LogError(std::string_view tag, std::string_view message) {
    game::Log::Error(tag, message);
}
void Log2::LogError(std::string_view tag, std::string_view message, const RefTarget& context) {
    game::Log::Error(tag, std::string(message) + " @ " + context.Describe());
}

void Log2::OnFrame() {
    std::exception_ptr oldest;
    {
        std::lock_guard lock(pendingExceptions->mutex);
        if (pendingExceptions->failures.empty()) return;
        oldest = std::move(pendingExceptions->failures.front());
        pendingExceptions->failures.pop_front();
    }
    game::Log::Error("", DescribeFailure(oldest));
}

}  // namespace game

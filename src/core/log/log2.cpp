#include "core/log/log2.h"

#include "core/pools/failure_queue.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"

namespace game {

// Stands beside the component, which only the main thread can make.
static constinit ClientLocal<FailureQueue> pendingExceptions;

void Log2::Exception(std::exception_ptr failure) {
    pendingExceptions->Add(std::move(failure));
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
    const std::exception_ptr oldest = pendingExceptions->Take();
    if (oldest) game::Log::Error("", DescribeFailure(oldest));
}

}  // namespace game

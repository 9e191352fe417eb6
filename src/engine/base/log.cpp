/*
 * Sends each line either to the current client's listener or to standard error. Write first
 * applies the process-wide level, then the client's own switch and listener, and only a line that
 * no listener took is measured against LOG_LEVEL and printed. The per-client state is a
 * ClientLocal, made when a client first logs. CapturedLog is built on this: it installs a listener
 * that stores formatted lines under a mutex of their own.
 */
#include "engine/base/log.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/mutex.h"

namespace game {

namespace {

// Indexed by LogLevel and searched to turn a name back into one, so the order must be that of the
// enumeration.
constexpr const char* levelNames[] = {"debug", "info", "warning", "error"};

struct ClientLog {
    Mutex mutex;
    std::shared_ptr<Log::Listener> listener GUARDED_BY(mutex);
    std::atomic<bool> enabled{true};
};

// Initialised at compile time, so that static constructors in other source files can log before
// main.
constinit ClientLocal<ClientLog> clientLog;
constinit std::atomic<LogLevel> lowestLevel{LogLevel::Info};

// What standard error shows; listeners get all lines. LOG_LEVEL=warning keeps the output of tests short.
LogLevel ShownLevel() {
    static const LogLevel level = [] {
        const char* const wanted = std::getenv("LOG_LEVEL");
        for (int i = 0; wanted && i < 4; ++i) {
            if (std::string_view(wanted) == levelNames[i]) return LogLevel(i);
        }
        // An unset or unknown name shows everything.
        return LogLevel::Debug;
    }();
    return level;
}

std::string Line(LogLevel level, std::string_view tag, std::string_view text) {
    std::string line = levelNames[int(level)];
    if (!tag.empty()) line.append(" [").append(tag).append("]");
    return line.append(" ").append(text).append("\n");
}

}  // namespace

void Log::Write(LogLevel level, std::string_view tag, std::string_view text) {
    if (level < lowestLevel.load(std::memory_order_relaxed)) return;
    if (Client::CurrentOrNull()) {
        std::shared_ptr<Listener> listener;
        {
            ClientLog& log = *clientLog;
            if (!log.enabled) return;
            const Lock lock(log.mutex);
            // Copied under the lock and called without it, so a listener may itself log or set
            // another listener; the copy keeps it alive until the call ends.
            listener = log.listener;
        }
        if (listener) return (*listener)(level, tag, text);
    }
    if (level < ShownLevel()) return;
    const std::string line = Line(level, tag, text);
    std::fwrite(line.data(), 1, line.size(), stderr);
}

void Log::Unhandled(std::string_view tag, const std::exception_ptr& failure) {
    Error(tag, "Unhandled " + DescribeFailure(failure));
}

void Log::SetLevel(LogLevel level) {
    lowestLevel = level;
}

void Log::SetEnabled(bool enabled) {
    if (Client::CurrentOrNull()) clientLog->enabled = enabled;
}

bool Log::IsEnabled() {
    // Without a client there is no switch, and lines go to standard error, so the answer is true.
    return !Client::CurrentOrNull() || clientLog->enabled;
}

void Log::SetListener(Listener listener) {
    // Needs a current client, unlike SetEnabled: Client::Current throws when there is none.
    ClientLog& log = *clientLog;
    const Lock lock(log.mutex);
    // An empty function is stored as null, which Write takes as no listener; a shared pointer to
    // an empty function would throw when called.
    log.listener = listener ? std::make_shared<Listener>(std::move(listener)) : nullptr;
}

struct CapturedLog::Lines {
    Mutex mutex;
    std::vector<std::string> all GUARDED_BY(mutex);
};

CapturedLog::CapturedLog() : lines(std::make_shared<Lines>()) {
    // Captures the shared lines and not this, since a Write on another thread may still hold the
    // listener after the CapturedLog is gone.
    Log::SetListener([lines = lines](LogLevel level, std::string_view tag, std::string_view text) {
        const Lock lock(lines->mutex);
        lines->all.push_back(Line(level, tag, text));
    });
}

CapturedLog::~CapturedLog() {
    // Leaves the client with no listener; one that was set before the capture doesn't come back.
    Log::SetListener(nullptr);
}

std::string CapturedLog::Text() const {
    const Lock lock(lines->mutex);
    std::string text;
    for (const std::string& line : lines->all) text += line;
    return text;
}

int CapturedLog::Count(std::string_view part) const {
    const Lock lock(lines->mutex);
    int count = 0;
    // Adds 0 or 1, so a line that contains the text twice still counts once.
    for (const std::string& line : lines->all) count += line.find(part) != std::string::npos;
    return count;
}

void CapturedLog::Clear() {
    const Lock lock(lines->mutex);
    lines->all.clear();
}

}  // namespace game

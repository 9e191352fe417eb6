#include "engine/base/log.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/error.h"

namespace game {

namespace {

constexpr const char* levelNames[] = {"debug", "info", "warning", "error"};

struct ClientLog {
    std::mutex mutex;
    std::shared_ptr<Log::Listener> listener;
    std::atomic<bool> enabled{true};
};

constinit ClientLocal<ClientLog> clientLog;
constinit std::atomic<LogLevel> lowestLevel{LogLevel::Info};

// What standard error shows; listeners get all lines. LOG_LEVEL=warning keeps the output of tests short.
LogLevel ShownLevel() {
    static const LogLevel level = [] {
        const char* const wanted = std::getenv("LOG_LEVEL");
        for (int i = 0; wanted && i < 4; ++i) {
            if (std::string_view(wanted) == levelNames[i]) return LogLevel(i);
        }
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
            std::lock_guard lock(log.mutex);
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
    return !Client::CurrentOrNull() || clientLog->enabled;
}

void Log::SetListener(Listener listener) {
    ClientLog& log = *clientLog;
    std::lock_guard lock(log.mutex);
    log.listener = listener ? std::make_shared<Listener>(std::move(listener)) : nullptr;
}

struct CapturedLog::Lines {
    std::mutex mutex;
    std::vector<std::string> all;
};

CapturedLog::CapturedLog() : lines(std::make_shared<Lines>()) {
    Log::SetListener([lines = lines](LogLevel level, std::string_view tag, std::string_view text) {
        std::lock_guard lock(lines->mutex);
        lines->all.push_back(Line(level, tag, text));
    });
}

CapturedLog::~CapturedLog() {
    Log::SetListener(nullptr);
}

std::string CapturedLog::Text() const {
    std::lock_guard lock(lines->mutex);
    std::string text;
    for (const std::string& line : lines->all) text += line;
    return text;
}

int CapturedLog::Count(std::string_view part) const {
    std::lock_guard lock(lines->mutex);
    int count = 0;
    for (const std::string& line : lines->all) count += line.find(part) != std::string::npos;
    return count;
}

void CapturedLog::Clear() {
    std::lock_guard lock(lines->mutex);
    lines->all.clear();
}

}  // namespace game

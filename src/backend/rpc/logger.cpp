#include "backend/rpc/logger.h"

#include <atomic>
#include <cstdio>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/mutex.h"

namespace game {

namespace {

struct Sink {
    std::atomic<bool> debug{false};
    Mutex mutex;
    std::shared_ptr<ILogStream> stream GUARDED_BY(mutex) = std::make_shared<ConsoleStream>();

    std::shared_ptr<ILogStream> Stream() {
        const Lock lock(mutex);
        return stream;
    }
};

constinit ClientLocal<Sink> sink;

void WriteLine(std::FILE* file, std::string line) {
    line += '\n';
    std::fwrite(line.data(), 1, line.size(), file);
}

}  // namespace

void ConsoleStream::Debug(const std::string& message) {
    WriteLine(stdout, message);
}
void ConsoleStream::Error(const std::string& message) {
    WriteLine(stderr, message);
}
void ConsoleStream::Exception(const std::exception_ptr& exception) {
    WriteLine(stderr, DescribeFailure(exception));
}

bool Logger::LogDebug() {
    return sink->debug.load(std::memory_order_relaxed);
}
void Logger::SetLogDebug(bool on) {
    sink->debug = on;
}

void Logger::Debug(const std::string& message) {
    if (LogDebug()) sink->Stream()->Debug(message);
}

void Logger::Error(const std::string& message) {
    sink->Stream()->Error(message);
}
void Logger::Exception(const std::exception_ptr& exception) {
    sink->Stream()->Exception(exception);
}

void Logger::SetStream(std::shared_ptr<ILogStream> stream) {
    if (!stream) stream = std::make_shared<ConsoleStream>();
    const Lock lock(sink->mutex);
    sink->stream = std::move(stream);
}

}  // namespace game

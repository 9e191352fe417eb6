#pragma once

#include <string>
#include <utility>
#include <vector>

#include "backend/rpc/logger.h"
#include "engine/base/error.h"
#include "engine/base/mutex.h"

namespace game {

// Keeps the errors that the back-end client logs, for tests:
//
//     const std::shared_ptr<LogLines> log = std::make_shared<LogLines>();
//     Logger::SetStream(log);
class LogLines : public ILogStream {
public:
    void Debug(const std::string&) override {}
    void Error(const std::string& message) override {
        const Lock lock(mutex);
        lines.push_back(message);
    }
    void Exception(const std::exception_ptr& exception) override { Error(DescribeFailure(exception)); }

    // The lines since the last time.
    std::vector<std::string> Take() {
        const Lock lock(mutex);
        return std::exchange(lines, {});
    }
    // The lines that Take would give, one below the other.
    std::string Text() {
        const Lock lock(mutex);
        std::string text;
        for (const std::string& line : lines) text += line + "\n";
        return text;
    }

private:
    Mutex mutex;
    std::vector<std::string> lines GUARDED_BY(mutex);
};

}  // namespace game

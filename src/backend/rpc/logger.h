#pragma once

#include <exception>
#include <memory>
#include <string>

namespace game {

// Where the log lines of the back-end client go. Called from any thread.
class ILogStream {
public:
    virtual ~ILogStream() = default;
    virtual void Debug(const std::string& message) = 0;
    virtual void Error(const std::string& message) = 0;
    virtual void Exception(const std::exception_ptr& exception) = 0;
};

// Debug lines on standard output, all else on standard error.
class ConsoleStream : public ILogStream {
public:
    void Debug(const std::string& message) override;
    void Error(const std::string& message) override;
    void Exception(const std::exception_ptr& exception) override;
};

// The log of the back-end client, one for each client. Tickets, tokens and passwords never go in here.
class Logger {
public:
    // Whether debug lines are written; off by default. Test it before building a costly one.
    static bool LogDebug();
    static void SetLogDebug(bool on);

    static void Debug(const std::string& message);
    static void Error(const std::string& message);
    static void Exception(const std::exception_ptr& exception);
    // The exception that is being handled.
    static void CurrentException() { Exception(std::current_exception()); }

    // A console stream at first. None gives the console back.
    static void SetStream(std::shared_ptr<ILogStream> stream);
};

}  // namespace game

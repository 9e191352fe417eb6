#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace game {

enum class LogLevel { Debug, Info, Warning, Error };

// The log: every line of the client goes here. Works from any thread, before main and without a client. Each
// client has its own listener, so that a test sees the lines of one client only.
class Log {
public:
    static void Write(LogLevel level, std::string_view tag, std::string_view text);
    static void Info(std::string_view tag, std::string_view text) { Write(LogLevel::Info, tag, text); }
    static void Warning(std::string_view tag, std::string_view text) { Write(LogLevel::Warning, tag, text); }
    static void Error(std::string_view tag, std::string_view text) { Write(LogLevel::Error, tag, text); }
    // A failure that nobody caught.
    static void Unhandled(std::string_view tag, const std::exception_ptr& failure);

    // Lines below this level are dropped; Info by default. One setting for the process.
    static void SetLevel(LogLevel level);

    // Switches the lines of the current client off and on again; on by default. Without a client nothing
    // happens.
    static void SetEnabled(bool enabled);
    static bool IsEnabled();

    // Takes the lines of the current client from now on, in place of standard error. None gives them back.
    using Listener = std::function<void(LogLevel level, std::string_view tag, std::string_view text)>;
    static void SetListener(Listener listener);
};

// Keeps the lines of the current client while it lives, for tests: `EXPECT_EQ(log.Count("...already"), 1)`.
class CapturedLog {
public:
    CapturedLog();
    ~CapturedLog();
    CapturedLog(const CapturedLog&) = delete;
    CapturedLog& operator=(const CapturedLog&) = delete;

    // All lines so far as "level [tag] text\n": "error [Dialogs] ...".
    std::string Text() const;
    // How many lines contain this text.
    int Count(std::string_view part) const;
    void Clear();

private:
    struct Lines;
    std::shared_ptr<Lines> lines;
};

}  // namespace game

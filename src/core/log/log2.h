#pragma once

#include <exception>
#include <string_view>

#include "core/singleton.h"

namespace game {

// Log lines with a tag chosen at each call, and a way for failures of any thread into the log of the main
// thread. The component lives on an object that outlasts all scenes.
class Log2 : public LazySingleton<Log2> {
public:
    static void Log(std::string_view tag, std::string_view message) { Instance()->LogInfo(tag, message); }
    static void Warning(std::string_view tag, std::string_view message) {
        Instance()->LogWarning(tag, message);
    }
    static void Error(std::string_view tag, std::string_view message) { Instance()->LogError(tag, message); }
    // From any thread. The main thread writes the failures in order, one in each frame.
    static void Exception(std::exception_ptr failure);

    // All three tell whether the client's log is switched on; while it is off, nothing is written.
    static bool DebugEnabled();
    static bool LogEnabled() { return DebugEnabled(); }
    static bool IsDebugEnabled() { return DebugEnabled(); }

    void LogInfo(std::string_view tag, std::string_view message);
    void LogWarning(std::string_view tag, std::string_view message);
    void LogError(std::string_view tag, std::string_view message);
    void LogError(std::string_view tag, std::string_view message, const RefTarget& context);

    void OnCreate() override { GetObject().SurviveSceneLoads(); }
    void OnFrame() override;
};

}  // namespace game

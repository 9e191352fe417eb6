#pragma once

#include <exception>
#include <string>
#include <string_view>

#include "engine/base/type_name.h"
#include "engine/text/format_text.h"

namespace game {

class RefTarget;

// Writes log lines that are tagged with the name of a class. LoggerOf<Dialogs>() is that of the class
// Dialogs:
//
//     LoggerOf<Dialogs>().Warning("{0} dialogs are open", count);
//
// Texts that take work to build are built behind IsInfoEnabled or IsDebugEnabled.
class TaggedLogger {
public:
    template <class T>
    static TaggedLogger Create() {
        return TaggedLogger(ShortTypeName<T>());
    }
    static TaggedLogger Create(std::string tag) { return TaggedLogger(std::move(tag)); }

    static constexpr bool IsInfoEnabled() { return true; }
    static constexpr bool IsDebugEnabled() { return false; }

    void Info(std::string_view message) const;
    void Debug(std::string_view message) const {}
    // Writes the message as it is, braces included.
    void Warning(std::string_view message) const;
    // Writes the format with the arguments in the places {0}, {1} ...; FormatException when they don't fit.
    template <class... Args>
        requires(sizeof...(Args) > 0)
    void Warning(std::string_view format, const Args&... arguments) const {
        Warning(FormatText(format, arguments...));
    }
    void Error(std::string_view message) const;
    // Also names the object, component or asset that it is about.
    void Error(std::string_view message, const RefTarget& context) const;
    void Error(const std::exception& failure) const;
    void Error(const std::exception_ptr& failure) const;

private:
    // Switches the client's log on.
    explicit TaggedLogger(std::string tag);

    std::string tag;
};

// The one logger of a class, made when it first has something to tell.
template <class T>
const TaggedLogger& LoggerOf() {
    static const TaggedLogger logger = TaggedLogger::Create<T>();
    return logger;
}

}  // namespace game

#pragma once

#include <string>

#include "engine/text/format_text.h"

namespace game {

// What a developer wants to watch while the game runs; ValueDebuggerView shows it.
struct DebugValues {
    // Replaces the key's last value.
    static void Set(const std::string& key, const TextArgument& value);
    // "[key]=value;" for each key, one to a line.
    static std::string ToText();
};

}  // namespace game

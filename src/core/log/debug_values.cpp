#include "core/log/debug_values.h"

#include <algorithm>
#include <vector>

#include "engine/base/client.h"

namespace game {

static constinit ClientLocal<std::vector<std::pair<std::string, std::string>>> values;

void DebugValues::Set(const std::string& key, const TextArgument& value) {
    const auto found =
        std::find_if(values->begin(), values->end(), [&](const auto& entry) { return entry.first == key; });
    if (found == values->end()) {
        values->emplace_back(key, value.Write(""));
    } else {
        found->second = value.Write("");
    }
}

std::string DebugValues::ToText() {
    std::string text;
    for (const auto& [key, value] : *values) text += "[" + key + "]=" + value + ";\n";
    return text;
}

}  // namespace game

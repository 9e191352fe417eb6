#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

// The parts between the separators, empty ones included: "1,,2" has three, an empty text has one.
std::vector<std::string> SplitText(std::string_view text, char separator);

// The text without the white space around it.
std::string_view TrimText(std::string_view text);

}  // namespace game

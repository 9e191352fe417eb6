#pragma once

#include <string>
#include <string_view>

namespace game {

// Upper and lower case of all letters of all alphabets, as the current culture does it: a Turkish i has its
// dot as a capital, too.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

// Upper and lower case for texts that serve as keys: the same everywhere.
std::string ToLowerInvariant(std::string_view text);
std::string ToUpperInvariant(std::string_view text);

}  // namespace game

#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace game {

// The bytes that a text in standard Base64 stands for, padding included. None for any other text.
std::optional<std::vector<uint8_t>> DecodeBase64(std::string_view text);

}  // namespace game

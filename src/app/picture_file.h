#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

// An encoded picture, for everybody to read. Throws an Exception where it can't be written.
void WritePicture(const std::string& file, const std::vector<uint8_t>& bytes);

}  // namespace game

#pragma once

#include <string>

namespace game {

// A new random identifier in the form of a UUID, such as "3f2b8c1e-....": 128 random bits as 36 characters,
// lower-case hexadecimal, 8-4-4-4-12. From any thread.
std::string MakeIdentifier();

}  // namespace game

#pragma once

#include <string>

namespace game {

// 128 random bits as 36 characters, such as "3f2b8c1e-....": lower-case hexadecimal, 8-4-4-4-12. From any
// thread.
std::string MakeIdentifier();

}  // namespace game

#pragma once

#include <cstdint>
#include <string>

namespace game {

// Compiles a shader program from the sources of its two stages. NotSupportedException with the device's
// report when it doesn't understand them.
uint32_t MakeProgram(const std::string& vertexSource, const std::string& fragmentSource);

}  // namespace game

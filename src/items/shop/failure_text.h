#pragma once

#include <exception>
#include <string>

namespace game {

// What the player is told when the back end was asked for something and it didn't work. The log says why.
std::string FailureText(const std::exception_ptr& failure);

}  // namespace game

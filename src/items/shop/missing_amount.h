#pragma once

#include <string_view>

#include "engine/widgets/text.h"

namespace game {

// The line that tells how much of a currency is missing for what the player wanted; hidden for 0 and below.
// The sign stands before the number, in its colour.
void ShowMissingAmount(Text& line, std::string_view sign, const Colour& colour, float amount);

}  // namespace game

#pragma once

#include <cstdint>

#include "engine/base/task.h"

namespace game {

// Asks the back end for the trade of an item and shows it. Tells the player when the market is closed, or
// when it doesn't work.
Task<> OpenTrade(int32_t itemDefinitionId);

}  // namespace game

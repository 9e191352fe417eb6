#pragma once

#include <cstdint>

namespace game {

// The currencies' numbers at the back end.
enum class CurrencyType : int32_t { None = 0, Coins = 101, Gold = 102 };

}  // namespace game

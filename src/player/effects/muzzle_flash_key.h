#pragma once

#include <string>

#include "engine/text/format_text.h"
#include "weapons/muzzle_flash_type.h"

namespace game {

// A kind of muzzle flash: its type, and whether it is seen through the shooter's eyes.
struct MuzzleFlashKey {
    MuzzleFlashType Type{};
    bool IsFps = false;

    bool operator==(const MuzzleFlashKey&) const = default;
    int GetHashCode() const { return int(uint32_t(Type) * 397u ^ uint32_t(IsFps)); }
    std::string ToString() const { return FormatText("{0}: {1}, {2}: {3}", "Type", Type, "IsFps", IsFps); }
};

}  // namespace game

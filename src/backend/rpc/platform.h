#pragma once

#include "backend/rpc/enum_mapper.h"

namespace game {

// The kind of device, as the back end is told.
enum class Platform { Unknown = 0, Android = 1, Ios = 2 };

template <>
inline constexpr auto EnumNames<Platform> = std::to_array<EnumName<Platform>>({
    {Platform::Unknown, "Unknown"},
    {Platform::Android, "Android"},
    {Platform::Ios, "Ios"},
});

}  // namespace game

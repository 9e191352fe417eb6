#pragma once

#include "engine/text/enum_names.h"

namespace game {

// The kind of device, as the back end is told.
enum class Platform { Unknown = 0, Android = 1, Ios = 2 };
ENUM_NAMES(Platform, {"Unknown", Platform::Unknown}, {"Android", Platform::Android}, {"Ios", Platform::Ios});

}  // namespace game

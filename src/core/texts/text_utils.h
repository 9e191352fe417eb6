#pragma once

#include <string>

namespace game {

struct TextUtils {
    // "02:05" for 125 seconds. Hours are dropped: 3725 seconds give the same.
    static std::string FormatMinutesSeconds(double seconds);
    // A number with at least two digits.
    static std::string PadTwoDigits(int n);
};

}  // namespace game

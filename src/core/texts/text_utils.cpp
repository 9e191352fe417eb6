#include "core/texts/text_utils.h"

#include <cmath>

#include "engine/maths/maths.h"

namespace game {

std::string TextUtils::FormatMinutesSeconds(double seconds) {
    // The time of a match comes from another client, which can say anything.
    if (!(std::abs(seconds) < 1e9)) seconds = 0;
    // 59.9996 seconds are a minute.
    const int64_t whole = int64_t(RoundAwayFromZero(seconds * 1000)) / 1000;
    return PadTwoDigits(int(whole / 60 % 60)) + ":" + PadTwoDigits(int(whole % 60));
}

std::string TextUtils::PadTwoDigits(int n) {
    return (n < 10 ? "0" : "") + std::to_string(n);
}

}  // namespace game

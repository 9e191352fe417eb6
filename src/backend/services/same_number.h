#pragma once

#include <string>

#include "engine/base/error.h"

namespace game {

// Converts between enumerations that use the same numbers, under other names maybe.
// ArgumentOutOfRangeException with the parameter's name for what lies outside.
template <class To, class From>
To SameNumber(From value, int first, int last, const char* parameter) {
    if (int(value) < first || int(value) > last) {
        throw ArgumentOutOfRangeException(parameter, std::to_string(int(value)));
    }
    return To(int(value));
}

}  // namespace game

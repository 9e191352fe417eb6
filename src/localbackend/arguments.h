#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>

#include "engine/text/number_text.h"
#include "localbackend/limits.h"

namespace game {

// The ids of players, requests and the like are numbers here, and their digits on the wire. 0 is nobody's: it
// stands for every text that isn't a number.
inline int64_t ParseId(std::string_view text) {
    return ParseLong(text).value_or(0);
}

// A page that a client asks for, counted from 0. Clients that want everything ask for a page of the largest
// size, and get so much that it can still be sent.
struct Paging {
    Paging(int32_t page, int32_t size)
        : limit(std::clamp<int64_t>(size, 0, maxRows)),
          offset(int64_t(std::max(page, 0)) * std::max(size, 0)) {}
    int64_t limit;
    int64_t offset;
};

}  // namespace game

#pragma once

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <string_view>

#include "localbackend/limits.h"

namespace game {

// The ids of players, requests and the like are numbers here, and their digits on the wire. 0 is nobody's: it
// stands for every text that isn't a number.
inline int64_t ParseId(std::string_view text) {
    int64_t id = 0;
    const std::from_chars_result result = std::from_chars(text.data(), text.data() + text.size(), id);
    return result.ec == std::errc() && result.ptr == text.data() + text.size() ? id : 0;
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

#include "backend/rpc/frame_reader.h"

#include <cstdint>
#include <cstring>

#include "engine/base/error.h"

namespace game {

namespace {
constexpr size_t smallest = 64 * 1024;
}

void AddFrame(std::string_view body, std::string& stream) {
    const auto size = uint32_t(body.size());
    const char header[] = {char(size >> 24), char(size >> 16), char(size >> 8), char(size)};
    stream.append(header, sizeof(header)).append(body);
}

FrameReader::Space FrameReader::FreeSpace() {
    if (begin > 0) {
        std::memmove(buffer.data(), buffer.data() + begin, end - begin);
        end -= begin;
        begin = 0;
    }
    // A large frame's memory is given back after it.
    if (buffer.size() > 4 * smallest && end < smallest) {
        buffer.resize(smallest);
        buffer.shrink_to_fit();
    }
    if (end == buffer.size()) buffer.resize(end < smallest ? smallest : 2 * end);
    return {buffer.data() + end, buffer.size() - end};
}

std::optional<std::string_view> FrameReader::Next() {
    if (end - begin < 4) return std::nullopt;
    uint32_t length = 0;
    for (size_t i = 0; i < 4; ++i) length = length << 8 | uint8_t(buffer[begin + i]);
    if (int32_t(length) < 0) throw FormatException("A frame has a negative length");
    if (end - begin - 4 < length) return std::nullopt;
    const std::string_view body(buffer.data() + begin + 4, length);
    begin += 4 + length;
    return body;
}

}  // namespace game

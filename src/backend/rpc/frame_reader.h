#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Both directions of a connection are streams of frames: a length of 4 bytes, big-endian and signed, then as many
// bytes of body.

// Adds a frame with this body to a stream.
void AddFrame(std::string_view body, std::string& stream);

// Cuts a stream into frames. Its memory follows the bytes received, never a length that the other side merely
// claims.
class FrameReader {
public:
    struct Space {
        char* data;
        size_t size;
    };
    // Where the next bytes go; never empty.
    Space FreeSpace();
    // Tells that so many bytes were written into the free space.
    void Add(size_t size) { end += size; }
    // The body of the next frame that is complete, valid until FreeSpace. FormatException for a negative
    // length.
    std::optional<std::string_view> Next();
    // How much has come of what Next hasn't given yet.
    size_t Waiting() const { return end - begin; }

private:
    std::vector<char> buffer;
    size_t begin = 0;
    size_t end = 0;
};

}  // namespace game

#include "core/records/record_stream.h"

#include <bit>

#include "engine/base/error.h"

namespace game {

// The ranges of packed numbers: one byte up to 240, then a lead byte and one, two, three or four more.
static constexpr uint32_t oneByte = 240;
static constexpr uint32_t twoBytes = 2287;
static constexpr uint32_t threeBytes = 67823;
static constexpr uint32_t fourBytes = 0xFFFFFF;

uint8_t RecordStream::Next() {
    if (position >= source.size()) throw ArgumentOutOfRangeException("position", std::to_string(position));
    return source[position++];
}

void RecordStream::Packed(int32_t& value) {
    if (reading) {
        const uint32_t lead = Next();
        uint32_t bits = lead;
        if (lead > 249) {
            bits = 0;
            const int count = lead == 250 ? 3 : 4;
            for (int i = 0; i < count; ++i) bits |= uint32_t(Next()) << (8 * i);
        } else if (lead == 249) {
            bits = Next();
            bits = twoBytes + 1 + (bits << 8) + Next();
        } else if (lead > oneByte) {
            bits = oneByte + ((lead - oneByte - 1) << 8) + Next();
        }
        value = int32_t(bits);
        return;
    }
    const uint32_t bits = uint32_t(value);
    const auto put = [this](auto... bytes) { (written.push_back(uint8_t(bytes)), ...); };
    if (bits <= oneByte) {
        put(bits);
    } else if (bits <= twoBytes) {
        put(oneByte + 1 + ((bits - oneByte) >> 8), bits - oneByte);
    } else if (bits <= threeBytes) {
        put(249, (bits - twoBytes - 1) >> 8, bits - twoBytes - 1);
    } else if (bits <= fourBytes) {
        put(250, bits, bits >> 8, bits >> 16);
    } else {
        put(251, bits, bits >> 8, bits >> 16, bits >> 24);
    }
}

void RecordStream::Packed(std::vector<int32_t>& values) {
    values.resize(Count(values.size()));
    for (int32_t& value : values) Packed(value);
}

void RecordStream::Field(bool& value) {
    uint8_t byte = value;
    Field(byte);
    if (reading) value = byte == 1;
}

void RecordStream::Field(float& value) {
    uint32_t bits = std::bit_cast<uint32_t>(value);
    Field(bits);
    if (reading) value = std::bit_cast<float>(bits);
}

void RecordStream::Field(std::string& value) {
    constexpr size_t longest = 32767;
    if (!reading && value.size() > longest) {
        throw ArgumentOutOfRangeException("Serialize(string) too long", std::to_string(value.size()));
    }
    value.resize(Count(value.size()));
    for (char& c : value) As<uint8_t>(c);
}

size_t RecordStream::Count(size_t count) {
    uint16_t wire = uint16_t(count);
    if (wire != count) throw ArgumentOutOfRangeException("count", std::to_string(count));
    Field(wire);
    // An element has at least one byte.
    if (reading && wire > source.size() - position)
        throw ArgumentOutOfRangeException("count", std::to_string(wire));
    return wire;
}

std::vector<uint8_t> RecordStream::PaddedBytes() const {
    size_t size = 64;
    while (size <= written.size()) size = (size * 3 + 1) / 2;
    std::vector<uint8_t> padded = written;
    padded.resize(size);
    return padded;
}

}  // namespace game

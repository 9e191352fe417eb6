#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "room/room_value.h"

namespace game {

// The most entries that a table may have, whose keys are compared with each other, and the most values of a list.
constexpr uint32_t maxRoomEntries = 100, maxRoomValues = 500;
// The most values of a message, those in others included: as many as a whole room can have. Each takes far more memory and
// time than its one byte on the way.
constexpr int maxMessageValues = 30'000;

// Serialisation: appends values to a byte array, little-endian, with small whole numbers in few bytes.
class RoomWriter {
public:
    explicit RoomWriter(std::vector<uint8_t>& out) : out(out) {}

    void Byte(uint8_t value) { out.push_back(value); }
    void Bool(bool value) { Byte(value); }
    void Short(uint16_t value);
    void Fixed(uint32_t value);
    void Fixed(uint64_t value);
    // A variable-length number, seven bits to a byte.
    void Number(uint32_t value);
    // A variable-length number, with small negative numbers as short as small positive ones.
    void Int(int32_t value);
    void Float(float value);
    void Double(double value);
    void Vector(Vector3 value);
    void Rotation(const Quaternion& value);
    void Text(std::string_view value);
    void Texts(const std::vector<std::string>& values);
    void Bytes(std::span<const uint8_t> value);
    // Bytes without their length before them.
    void Raw(std::span<const uint8_t> value);

    // A value with its type before it.
    void Value(const RoomValue& value);
    void Table(const RoomTable& value);
    void Entry(const RoomEntry& value);
    // Any number of values, up to the end of the message.
    void Values(const RoomList& values);
    void BytesValue(std::span<const uint8_t> value);

private:
    std::vector<uint8_t>& out;
};

// Reads what may come from anybody. After the first wrong or missing byte all reads give zero or nothing and
// Ok is false; nothing is ever read beyond the end, and memory is taken only for bytes that are there.
// Numbers are finite, texts are valid UTF-8.
class RoomReader {
public:
    explicit RoomReader(std::span<const uint8_t> bytes) : at(bytes.data()), end(at + bytes.size()) {}

    bool Ok() const { return ok; }
    bool AtEnd() const { return at == end; }
    // Whether everything was read and nothing was wrong.
    bool Done() const { return ok && at == end; }
    size_t Left() const { return size_t(end - at); }
    bool Fail() {
        ok = false;
        at = end;
        return false;
    }

    uint8_t Byte();
    bool Bool();
    uint16_t Short();
    uint32_t Fixed();
    uint64_t Fixed64();
    uint32_t Number();
    int32_t Int();
    float Float();
    double Double();
    Vector3 Vector();
    Quaternion Rotation();
    // Text, Bytes and Rest point into the message.
    std::string_view Text(size_t maxLength = 65535);
    std::span<const uint8_t> Bytes();
    std::span<const uint8_t> Rest();
    std::vector<std::string> Texts(size_t maxCount, size_t maxLength);

    RoomValue Value();
    RoomTable Table();
    // The table of a player: less deep than others, since the master puts it into a table of the room's when
    // a match ends.
    RoomTable PlayerTable();
    RoomList Values();
    // The bytes of a byte array value, without copying them.
    std::span<const uint8_t> BytesValue();
    // Tests that all that is left is well-formed values, at most this many.
    bool AreValues(int maxCount);

private:
    std::span<const uint8_t> Take(size_t count);
    // The number of things that follow: no more than that, and each takes at least this many bytes.
    uint32_t Count(size_t most, size_t leastBytes);
    RoomValue Value(int depth);
    RoomTable Table(int depth);
    RoomKey Key();

    const uint8_t* at;
    const uint8_t* end;
    int valuesLeft = maxMessageValues;
    bool ok = true;
};

}  // namespace game

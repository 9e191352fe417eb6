#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/maths/vector.h"

namespace game {

// Serialisation: the bytes of a message between the players of a room, written field by field or read back.
// Little-endian, without gaps or marks: every client must agree on each byte.
//
// A record lists its fields once, in the order in which they travel, for both directions:
//
//     void SurfaceHitMessage::Serialize(RecordStream& stream) { stream(point, normal, surfaceType); }
//
// By itself a field travels as wide as it is: a bool and a byte as 1 byte, an enumeration as its underlying
// type, a float by its bits, a text behind its uint16 length, a list behind its uint16 count, a record as its
// own fields. Where the wire differs from the field: Packed and As.
//
// Reading past the end throws ArgumentOutOfRangeException; nothing behind the bytes is ever touched. What is
// read comes from other players: floats may be anything, enumerations and indices may be out of range.
class RecordStream {
public:
    // Makes a stream for writing.
    RecordStream() = default;
    // Makes a stream for reading; the bytes must outlive it.
    explicit RecordStream(std::span<const uint8_t> source) : source(source), reading(true) {}

    bool IsReading() const { return reading; }

    template <class... Fields>
    void operator()(Fields&... fields) {
        (Field(fields), ...);
    }

    // A variable-length number: 1 to 5 bytes, the fewer the smaller; a negative number takes 5.
    void Packed(int32_t& value);
    void Packed(std::vector<int32_t>& values);

    // A number or enumeration that travels as another type: stream.As<int32_t>(weaponId).
    template <class Wire, class T>
    void As(T& value) {
        Wire wire = Wire(value);
        Field(wire);
        if (reading) value = T(wire);
    }

    // What has been written.
    const std::vector<uint8_t>& Bytes() const { return written; }
    // The bytes with the zeros that some messages carry behind them: 64, 96, 144, 216 ... bytes in all,
    // always some spare.
    std::vector<uint8_t> PaddedBytes() const;

private:
    void Field(bool& value);
    void Field(uint8_t& value) { Number(value); }
    void Field(int8_t& value) { Number(value); }
    void Field(uint16_t& value) { Number(value); }
    void Field(int16_t& value) { Number(value); }
    void Field(uint32_t& value) { Number(value); }
    void Field(int32_t& value) { Number(value); }
    void Field(float& value);
    void Field(Vector2& value) { (*this)(value.x, value.y); }
    void Field(Vector3& value) { (*this)(value.x, value.y, value.z); }
    void Field(std::string& value);
    template <class T>
    void Field(std::vector<T>& values) {
        values.resize(Count(values.size()));
        for (T& value : values) Field(value);
    }
    template <class T>
        requires std::is_enum_v<T>
    void Field(T& value) {
        As<std::underlying_type_t<T>>(value);
    }
    template <class T>
        requires requires(T& record, RecordStream& stream) { record.Serialize(stream); }
    void Field(T& record) {
        record.Serialize(*this);
    }

    template <class T>
    void Number(T& value) {
        std::make_unsigned_t<T> bits = std::make_unsigned_t<T>(value);
        if (reading) {
            bits = 0;
            for (size_t i = 0; i < sizeof(T); ++i)
                bits |= std::make_unsigned_t<T>(std::make_unsigned_t<T>(Next()) << (8 * i));
            value = T(bits);
        } else {
            for (size_t i = 0; i < sizeof(T); ++i) written.push_back(uint8_t(bits >> (8 * i)));
        }
    }
    // The number of elements of a list. One that the rest of the message can't hold is refused before any
    // memory is taken.
    size_t Count(size_t count);
    uint8_t Next();

    std::vector<uint8_t> written;
    std::span<const uint8_t> source;
    size_t position = 0;
    bool reading = false;
};

// The bytes of any record. Writing leaves it as it is.
template <class T>
std::vector<uint8_t> WriteRecord(const T& record) {
    RecordStream stream;
    stream(const_cast<T&>(record));
    return stream.Bytes();
}

// Reads a new record; bytes behind it are ignored.
template <class T>
T ReadRecord(std::span<const uint8_t> bytes) {
    T record;
    RecordStream stream(bytes);
    stream(record);
    return record;
}

}  // namespace game

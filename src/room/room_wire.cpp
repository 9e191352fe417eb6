#include "room/room_wire.h"

#include <bit>
#include <cmath>

#include "engine/text/utf.h"

namespace game {

namespace {

// What stands before a value.
enum class Type : uint8_t {
    None,
    False,
    True,
    Byte,
    Int,
    Float,
    Double,
    Text,
    Bytes,
    Ints,
    Table,
    List,
    Vector,
    Rotation,
    Player
};

// Tables in lists in tables: no more than this.
constexpr int maxDepth = 8;

bool IsUtf8(std::string_view text) {
    for (size_t at = 0; at < text.size();) {
        const size_t start = at;
        if (uint8_t(text[at]) < 0x80) {
            ++at;
        } else if (NextCharacter(text, at) == 0xFFFD && at - start == 1) {
            // That character itself takes three bytes.
            return false;
        }
    }
    return true;
}

}  // namespace

// --- writing ---

void RoomWriter::Short(uint16_t value) {
    Byte(uint8_t(value));
    Byte(uint8_t(value >> 8));
}

void RoomWriter::Fixed(uint32_t value) {
    for (int i = 0; i < 4; ++i) Byte(uint8_t(value >> 8 * i));
}

void RoomWriter::Fixed(uint64_t value) {
    Fixed(uint32_t(value));
    Fixed(uint32_t(value >> 32));
}

void RoomWriter::Number(uint32_t value) {
    for (; value >= 0x80; value >>= 7) Byte(uint8_t(value) | 0x80);
    Byte(uint8_t(value));
}

void RoomWriter::Int(int32_t value) {
    Number(uint32_t(value) << 1 ^ uint32_t(value >> 31));
}
void RoomWriter::Float(float value) {
    Fixed(std::bit_cast<uint32_t>(value));
}
void RoomWriter::Double(double value) {
    Fixed(std::bit_cast<uint64_t>(value));
}

void RoomWriter::Vector(Vector3 value) {
    Float(value.x);
    Float(value.y);
    Float(value.z);
}

void RoomWriter::Rotation(const Quaternion& value) {
    Vector({value.x, value.y, value.z});
    Float(value.w);
}

void RoomWriter::Raw(std::span<const uint8_t> value) {
    out.insert(out.end(), value.begin(), value.end());
}

void RoomWriter::Bytes(std::span<const uint8_t> value) {
    Number(uint32_t(value.size()));
    Raw(value);
}

void RoomWriter::Text(std::string_view value) {
    Bytes({reinterpret_cast<const uint8_t*>(value.data()), value.size()});
}

void RoomWriter::Texts(const std::vector<std::string>& values) {
    Number(uint32_t(values.size()));
    for (const std::string& value : values) Text(value);
}

void RoomWriter::BytesValue(std::span<const uint8_t> value) {
    Byte(uint8_t(Type::Bytes));
    Bytes(value);
}

void RoomWriter::Value(const RoomValue& any) {
    const auto type = [this](Type type) { Byte(uint8_t(type)); };
    std::visit(
        [&](const auto& value) {
            using T = std::remove_cvref_t<decltype(value)>;
            if constexpr (std::is_same_v<T, std::monostate>) type(Type::None);
            if constexpr (std::is_same_v<T, bool>) type(value ? Type::True : Type::False);
            if constexpr (std::is_same_v<T, uint8_t>) type(Type::Byte), Byte(value);
            if constexpr (std::is_same_v<T, int32_t>) type(Type::Int), Int(value);
            if constexpr (std::is_same_v<T, float>) type(Type::Float), Float(value);
            if constexpr (std::is_same_v<T, double>) type(Type::Double), Double(value);
            if constexpr (std::is_same_v<T, std::string>) type(Type::Text), Text(value);
            if constexpr (std::is_same_v<T, RoomBytes>) BytesValue(value);
            if constexpr (std::is_same_v<T, Vector3>) type(Type::Vector), Vector(value);
            if constexpr (std::is_same_v<T, Quaternion>) type(Type::Rotation), Rotation(value);
            if constexpr (std::is_same_v<T, RoomPlayerNumber>) type(Type::Player), Int(value.value);
            if constexpr (std::is_same_v<T, RoomTable>) type(Type::Table), Table(value);
            if constexpr (std::is_same_v<T, RoomInts>) {
                type(Type::Ints);
                Number(uint32_t(value.size()));
                for (int32_t number : value) Int(number);
            }
            if constexpr (std::is_same_v<T, RoomList>) {
                type(Type::List);
                Number(uint32_t(value.size()));
                Values(value);
            }
        },
        any.value);
}

void RoomWriter::Table(const RoomTable& table) {
    Number(uint32_t(table.Size()));
    for (const RoomEntry& entry : table) Entry(entry);
}

void RoomWriter::Entry(const RoomEntry& entry) {
    Byte(uint8_t(entry.key.GetKind()));
    switch (entry.key.GetKind()) {
        case RoomKey::Kind::Text:
            Text(entry.key.Text());
            break;
        case RoomKey::Kind::Int:
            Int(entry.key.Number());
            break;
        case RoomKey::Kind::Byte:
            Byte(uint8_t(entry.key.Number()));
            break;
    }
    Value(entry.value);
}

void RoomWriter::Values(const RoomList& values) {
    for (const RoomValue& value : values) Value(value);
}

// --- reading ---

std::span<const uint8_t> RoomReader::Take(size_t count) {
    if (Left() < count) Fail();
    if (!ok) return {};
    at += count;
    return {at - count, count};
}

uint8_t RoomReader::Byte() {
    const auto bytes = Take(1);
    return ok ? bytes[0] : 0;
}

bool RoomReader::Bool() {
    const uint8_t value = Byte();
    if (value > 1) Fail();
    return value == 1;
}

uint16_t RoomReader::Short() {
    const auto bytes = Take(2);
    return ok ? uint16_t(bytes[0] | bytes[1] << 8) : 0;
}

uint32_t RoomReader::Fixed() {
    const auto bytes = Take(4);
    uint32_t value = 0;
    for (size_t i = 0; i < bytes.size(); ++i) value |= uint32_t(bytes[i]) << 8 * i;
    return value;
}

uint64_t RoomReader::Fixed64() {
    const uint64_t low = Fixed();
    return low | uint64_t(Fixed()) << 32;
}

uint32_t RoomReader::Number() {
    uint64_t value = 0;
    for (int shift = 0; shift < 35; shift += 7) {
        const uint8_t byte = Byte();
        value |= uint64_t(byte & 0x7F) << shift;
        if (byte & 0x80) continue;
        if (value > UINT32_MAX) break;
        return uint32_t(value);
    }
    Fail();
    return 0;
}

int32_t RoomReader::Int() {
    const uint32_t value = Number();
    return int32_t(value >> 1 ^ -(value & 1));
}

float RoomReader::Float() {
    const float value = std::bit_cast<float>(Fixed());
    if (std::isfinite(value)) return value;
    Fail();
    return 0;
}

double RoomReader::Double() {
    const double value = std::bit_cast<double>(Fixed64());
    if (std::isfinite(value)) return value;
    Fail();
    return 0;
}

Vector3 RoomReader::Vector() {
    const float x = Float(), y = Float(), z = Float();
    return {x, y, z};
}

Quaternion RoomReader::Rotation() {
    const Vector3 axis = Vector();
    return {axis.x, axis.y, axis.z, Float()};
}

std::span<const uint8_t> RoomReader::Bytes() {
    return Take(Number());
}
std::span<const uint8_t> RoomReader::Rest() {
    return Take(Left());
}

std::string_view RoomReader::Text(size_t maxLength) {
    const auto bytes = Bytes();
    const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    if (text.size() > maxLength || !IsUtf8(text)) Fail();
    return ok ? text : std::string_view();
}

uint32_t RoomReader::Count(size_t most, size_t leastBytes) {
    const uint32_t count = Number();
    if (count > most || count > Left() / leastBytes) Fail();
    return ok ? count : 0;
}

std::vector<std::string> RoomReader::Texts(size_t maxCount, size_t maxLength) {
    const uint32_t count = Count(maxCount, 1);
    std::vector<std::string> texts;
    for (uint32_t i = 0; ok && i < count; ++i) texts.emplace_back(Text(maxLength));
    return texts;
}

RoomKey RoomReader::Key() {
    switch (RoomKey::Kind(Byte())) {
        case RoomKey::Kind::Text:
            return Text();
        case RoomKey::Kind::Int:
            return Int();
        case RoomKey::Kind::Byte:
            return Byte();
    }
    Fail();
    return 0;
}

RoomTable RoomReader::Table() {
    return Table(0);
}

RoomTable RoomReader::PlayerTable() {
    return Table(2);
}

RoomTable RoomReader::Table(int depth) {
    const uint32_t count = Count(maxRoomEntries, 3);
    RoomTable table;
    for (uint32_t i = 0; ok && i < count; ++i) {
        RoomKey key = Key();
        table.Set(std::move(key), Value(depth + 1));
    }
    return table;
}

RoomValue RoomReader::Value() {
    return Value(0);
}

RoomValue RoomReader::Value(int depth) {
    if (depth > maxDepth || --valuesLeft < 0) Fail();
    switch (Type(Byte())) {
        case Type::None:
            return nullptr;
        case Type::False:
            return false;
        case Type::True:
            return true;
        case Type::Byte:
            return Byte();
        case Type::Int:
            return Int();
        case Type::Float:
            return Float();
        case Type::Double:
            return Double();
        case Type::Text:
            return Text();
        case Type::Vector:
            return Vector();
        case Type::Rotation:
            return Rotation();
        case Type::Player:
            return RoomPlayerNumber{Int()};
        case Type::Table:
            return Table(depth);
        case Type::Bytes: {
            const auto bytes = Bytes();
            return RoomBytes(bytes.begin(), bytes.end());
        }
        case Type::Ints: {
            RoomInts numbers(Count(Left(), 1));
            for (int32_t& number : numbers) number = Int();
            return numbers;
        }
        case Type::List: {
            const uint32_t count = Count(maxRoomValues, 1);
            RoomList values;
            values.reserve(count);
            for (uint32_t i = 0; ok && i < count; ++i) values.push_back(Value(depth + 1));
            return values;
        }
    }
    Fail();
    return nullptr;
}

RoomList RoomReader::Values() {
    RoomList values;
    while (ok && !AtEnd()) values.push_back(Value(0));
    return values;
}

std::span<const uint8_t> RoomReader::BytesValue() {
    if (Type(Byte()) != Type::Bytes) Fail();
    return Bytes();
}

bool RoomReader::AreValues(int maxCount) {
    for (int i = 0; ok && !AtEnd(); ++i) {
        if (i == maxCount) return Fail();
        Value();
    }
    return ok;
}

}  // namespace game

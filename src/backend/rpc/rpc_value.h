#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "backend/rpc/rpc_client.h"
#include "backend/schema/message_codec.h"
#include "engine/base/error.h"

namespace game {

template <class T, class... Types>
concept OneOf = (std::same_as<T, Types> || ...);

template <class T>
concept RpcPrimitive = OneOf<T, int32_t, int64_t, float, double, bool, uint8_t, std::string>;

std::string EncodeRpcEnum(int32_t value);
int32_t DecodeRpcEnum(std::string_view bytes);
// NullReferenceException when it is null.
const BinaryValue& NotNull(const BinaryValue& value);

// Serialisation of RPC values: how a value travels as an argument, a result or an event parameter. Both sides
// of the connection use it; the declared type decides the form:
//   a message or an enumeration of the back end's schema;
//   int32_t, int64_t, float, double, bool, uint8_t, std::string;
//   std::vector of one of these (bytes are a std::vector<uint8_t>);
//   std::optional of any of them all, for a value that may be null.
// Without std::optional null can't be sent, and is an error when it arrives; only a text reads it as empty.
// Decode throws FormatException for bytes of another type.
template <class T>
struct RpcValue {
    static std::string EncodeOne(const T& value) {
        if constexpr (std::is_enum_v<T>) {
            return EncodeRpcEnum(int32_t(value));
        } else {
            return schema::Encode(value);
        }
    }
    static T DecodeOne(const std::string& bytes) {
        if constexpr (std::is_enum_v<T>) {
            return T(DecodeRpcEnum(bytes));
        } else {
            return schema::Decode<T>(bytes);
        }
    }

    static BinaryValue Encode(const T& value) { return {.one = EncodeOne(value)}; }
    static T Decode(const BinaryValue& value) { return DecodeOne(NotNull(value).one); }
};

template <class T>
struct RpcValue<std::vector<T>> {
    static BinaryValue Encode(const std::vector<T>& values) {
        BinaryValue encoded;
        encoded.array.reserve(values.size());
        for (const T& value : values) encoded.array.push_back(RpcValue<T>::EncodeOne(value));
        return encoded;
    }
    static std::vector<T> Decode(const BinaryValue& value) {
        std::vector<T> values;
        values.reserve(NotNull(value).array.size());
        for (const std::string& bytes : value.array) values.push_back(RpcValue<T>::DecodeOne(bytes));
        return values;
    }
};

template <RpcPrimitive T>
struct RpcValue<T> {
    static BinaryValue Encode(const T& value);
    static T Decode(const BinaryValue& value);
};

// All elements travel together.
template <RpcPrimitive T>
struct RpcValue<std::vector<T>> {
    static BinaryValue Encode(const std::vector<T>& values);
    static std::vector<T> Decode(const BinaryValue& value);
};

template <class T>
struct RpcValue<std::optional<T>> {
    static BinaryValue Encode(const std::optional<T>& value) {
        return value ? RpcValue<T>::Encode(*value) : BinaryValue::Null();
    }
    static std::optional<T> Decode(const BinaryValue& value) {
        if (value.isNull) return std::nullopt;
        return RpcValue<T>::Decode(value);
    }
};

template <class... T>
std::vector<BinaryValue> EncodeRpcValues(const T&... values) {
    std::vector<BinaryValue> encoded;
    encoded.reserve(sizeof...(T));
    (encoded.push_back(RpcValue<T>::Encode(values)), ...);
    return encoded;
}

}  // namespace game

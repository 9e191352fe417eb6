/*
 * Wraps bare numbers, texts, bytes and vectors of them in protobuf messages and unwraps them
 * again. Wrapper picks the message for a type at compile time; Encode fills it and puts its bytes
 * into BinaryValue::one, and Decode goes the same way back once NotNull has refused null.
 * Enumerations share one message and pass through it as an int32_t. No state is kept between
 * calls.
 */
#include "backend/rpc/rpc_value.h"

#include "backend/schema/rpc_message.pb.h"

namespace game {
namespace {

// The message in which each type travels. Declarations only.
struct Wrappers {
    static schema::rpc::Integer Of(const int32_t&);
    static schema::rpc::IntegerArray Of(const std::vector<int32_t>&);
    static schema::rpc::Long Of(const int64_t&);
    static schema::rpc::LongArray Of(const std::vector<int64_t>&);
    static schema::rpc::Float Of(const float&);
    static schema::rpc::FloatArray Of(const std::vector<float>&);
    static schema::rpc::Double Of(const double&);
    static schema::rpc::DoubleArray Of(const std::vector<double>&);
    static schema::rpc::Boolean Of(const bool&);
    static schema::rpc::BooleanArray Of(const std::vector<bool>&);
    static schema::rpc::String Of(const std::string&);
    static schema::rpc::StringArray Of(const std::vector<std::string>&);
    static schema::rpc::Byte Of(const uint8_t&);
    static schema::rpc::ByteArray Of(const std::vector<uint8_t>&);
};

// Overload resolution inside decltype picks the message, so no Of is ever called or needs a body:
// int64_t gives schema::rpc::Long. A new primitive needs two overloads there, for itself and for
// its vector.
template <class T>
using Wrapper = decltype(Wrappers::Of(std::declval<const T&>()));

}  // namespace

std::string EncodeRpcEnum(int32_t value) {
    schema::rpc::Enum wrapper;
    wrapper.set_value(value);
    return schema::Encode(wrapper);
}

int32_t DecodeRpcEnum(std::string_view bytes) {
    return schema::Decode<schema::rpc::Enum>(bytes).value();
}

// Returns its argument, so the reference lasts no longer than the caller's value.
const BinaryValue& NotNull(const BinaryValue& value) {
    if (value.isNull) throw NullReferenceException("A value of the back end is null");
    return value;
}

template <RpcPrimitive T>
BinaryValue RpcValue<T>::Encode(const T& value) {
    Wrapper<T> wrapper;
    if constexpr (std::same_as<T, uint8_t>) {
        // A byte of 0 still makes content of length 1, which Decode can tell from an empty one.
        wrapper.set_value(&value, 1);
    } else {
        wrapper.set_value(value);
    }
    return {.one = schema::Encode(wrapper)};
}

template <RpcPrimitive T>
T RpcValue<T>::Decode(const BinaryValue& value) {
    if constexpr (std::same_as<T, std::string>) {
        // Has to come before NotNull, which throws for null.
        if (value.isNull) return "";
    }
    const auto wrapper = schema::Decode<Wrapper<T>>(NotNull(value).one);
    if constexpr (std::same_as<T, uint8_t>) {
        if (wrapper.value().empty()) throw FormatException("A byte of the back end is empty");
        // Where char is signed the byte 200 is held as -56; the cast makes it 200 again.
        return uint8_t(wrapper.value()[0]);
    } else {
        return wrapper.value();
    }
}

template <RpcPrimitive T>
BinaryValue RpcValue<std::vector<T>>::Encode(const std::vector<T>& values) {
    Wrapper<std::vector<T>> wrapper;
    if constexpr (std::same_as<T, uint8_t>) {
        wrapper.set_value(values.data(), values.size());
    } else {
        for (const T& value : values) wrapper.add_value(value);
    }
    // All elements are in the one message and array stays empty, unlike with a vector of schema
    // messages.
    return {.one = schema::Encode(wrapper)};
}

template <RpcPrimitive T>
std::vector<T> RpcValue<std::vector<T>>::Decode(const BinaryValue& value) {
    const auto wrapper = schema::Decode<Wrapper<std::vector<T>>>(NotNull(value).one);
    // For bytes value() is a string, otherwise a repeated field; the iterators serve both, and no
    // elements give an empty vector.
    return std::vector<T>(wrapper.value().begin(), wrapper.value().end());
}

// The members are defined in this .cpp, so other files can link only to the types listed here.
// Another primitive needs a line for itself and one for its vector.
template struct RpcValue<int32_t>;
template struct RpcValue<int64_t>;
template struct RpcValue<float>;
template struct RpcValue<double>;
template struct RpcValue<bool>;
template struct RpcValue<uint8_t>;
template struct RpcValue<std::string>;
template struct RpcValue<std::vector<int32_t>>;
template struct RpcValue<std::vector<int64_t>>;
template struct RpcValue<std::vector<float>>;
template struct RpcValue<std::vector<double>>;
template struct RpcValue<std::vector<bool>>;
template struct RpcValue<std::vector<uint8_t>>;
template struct RpcValue<std::vector<std::string>>;

}  // namespace game

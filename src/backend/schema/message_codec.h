#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace google::protobuf {
class Message;
}

// The messages of the back end, one namespace for each file: schema::player::Player. Their generated headers
// stay below src/backend and src/localbackend.
//
// A map travels as a list of entries with a key and a value, and is declared so: it keeps its order. When a
// key comes twice, the later entry counts.
namespace game::schema {

// The bytes of a message. Fields at their default are left out, floats of -0 as well. A text with bytes that
// aren't UTF-8 travels with a "?" for each of them: the receiver would refuse the whole message.
std::string Encode(const google::protobuf::Message& message);

// Replaces the message by the one that the bytes hold; FormatException when they hold none. Fields that the
// message doesn't declare are dropped. Texts that aren't UTF-8 are mended in the same way: one bad name among
// the friends doesn't take the whole list away.
void Decode(std::string_view bytes, google::protobuf::Message& message);

template <class M>
M Decode(std::string_view bytes) {
    M message;
    Decode(bytes, message);
    return message;
}

// The content of a field that holds a text, bytes or a message, without decoding the rest. None when it isn't
// there.
std::optional<std::string_view> FindField(std::string_view message, int number);

}  // namespace game::schema

#pragma once

#include "backend/rpc/rpc_client.h"
#include "backend/schema/rpc_message.pb.h"

namespace game {

// Converts between a BinaryValue and the message in which it travels, for both sides of the connection.
inline void ToMessage(BinaryValue value, schema::rpc::BinaryValue& message) {
    message.set_isnull(value.isNull);
    for (std::string& element : value.array) message.add_array(std::move(element));
    message.set_one(std::move(value.one));
}

// Takes the bytes out of the message.
inline BinaryValue FromMessage(schema::rpc::BinaryValue& message) {
    BinaryValue value{.isNull = message.isnull(), .array = {}, .one = std::move(*message.mutable_one())};
    for (std::string& element : *message.mutable_array()) value.array.push_back(std::move(element));
    return value;
}

}  // namespace game

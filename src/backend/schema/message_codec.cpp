#include "backend/schema/message_codec.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/message.h>
#include <google/protobuf/wire_format_lite.h>

#include <cmath>
#include <memory>

#include "engine/base/error.h"

namespace game::schema {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;
using google::protobuf::internal::WireFormatLite;

bool IsNegativeZero(double value) { return value == 0 && std::signbit(value); }

// Whether a field of the message, or of one inside it, is -0. With `clear` these become 0, which doesn't travel.
bool HoldsNegativeZero(const Message& message, Message* clear) {
    const Descriptor* type = message.GetDescriptor();
    const Reflection* fields = message.GetReflection();
    bool found = false;
    for (int i = 0; i < type->field_count(); ++i) {
        const FieldDescriptor* field = type->field(i);
        switch (field->cpp_type()) {
            case FieldDescriptor::CPPTYPE_FLOAT:
            case FieldDescriptor::CPPTYPE_DOUBLE: {
                if (field->is_repeated()) break;
                const bool isFloat = field->cpp_type() == FieldDescriptor::CPPTYPE_FLOAT;
                if (!IsNegativeZero(isFloat ? fields->GetFloat(message, field) : fields->GetDouble(message, field))) break;
                found = true;
                if (clear) fields->ClearField(clear, field);
                break;
            }
            case FieldDescriptor::CPPTYPE_MESSAGE:
                if (field->is_repeated()) {
                    for (int k = 0; k < fields->FieldSize(message, field); ++k) {
                        found |= HoldsNegativeZero(fields->GetRepeatedMessage(message, field, k),
                                                   clear ? fields->MutableRepeatedMessage(clear, field, k) : nullptr);
                    }
                } else if (fields->HasField(message, field)) {
                    found |= HoldsNegativeZero(fields->GetMessage(message, field),
                                               clear ? fields->MutableMessage(clear, field) : nullptr);
                }
                break;
            default: break;
        }
    }
    return found;
}

// Makes every text in the encoded message valid, without changing a length. Stops at the first malformed field.
void RepairTexts(char* bytes, int size, const Descriptor* type) {
    google::protobuf::io::CodedInputStream input(reinterpret_cast<const uint8_t*>(bytes), size);
    while (const uint32_t tag = input.ReadTag()) {
        if (WireFormatLite::GetTagWireType(tag) != WireFormatLite::WIRETYPE_LENGTH_DELIMITED) {
            if (!WireFormatLite::SkipField(&input, tag)) return;
            continue;
        }
        int length = 0;
        if (!input.ReadVarintSizeAsInt(&length) || !input.Skip(length)) return;
        char* content = bytes + input.CurrentPosition() - length;
        const FieldDescriptor* field = type->FindFieldByNumber(WireFormatLite::GetTagFieldNumber(tag));
        if (!field) continue;
        if (field->type() == FieldDescriptor::TYPE_MESSAGE) {
            RepairTexts(content, length, field->message_type());
        } else if (field->type() == FieldDescriptor::TYPE_STRING &&
                   !google::protobuf::internal::IsStructurallyValidUTF8(content, length)) {
            std::string valid(length, '\0');
            google::protobuf::internal::UTF8CoerceToStructurallyValid({content, size_t(length)}, valid.data(), '?');
            valid.copy(content, length);
        }
    }
}

}  // namespace

std::string Encode(const Message& message) {
    std::string bytes;
    if (HoldsNegativeZero(message, nullptr)) {
        std::unique_ptr<Message> plain(message.New());
        plain->CopyFrom(message);
        HoldsNegativeZero(message, plain.get());
        bytes = plain->SerializeAsString();
    } else {
        bytes = message.SerializeAsString();
    }
    RepairTexts(bytes.data(), int(bytes.size()), message.GetDescriptor());
    return bytes;
}

void Decode(std::string_view bytes, Message& message) {
    if (!message.ParseFromArray(bytes.data(), int(bytes.size()))) {
        std::string repaired(bytes);
        RepairTexts(repaired.data(), int(repaired.size()), message.GetDescriptor());
        if (!message.ParseFromString(repaired)) throw FormatException("Malformed " + message.GetDescriptor()->name());
    }
    message.DiscardUnknownFields();
}

std::optional<std::string_view> FindField(std::string_view message, int number) {
    google::protobuf::io::CodedInputStream input(reinterpret_cast<const uint8_t*>(message.data()), int(message.size()));
    const uint32_t wanted = WireFormatLite::MakeTag(number, WireFormatLite::WIRETYPE_LENGTH_DELIMITED);
    while (const uint32_t tag = input.ReadTag()) {
        int length = 0;
        if (tag != wanted) {
            if (!WireFormatLite::SkipField(&input, tag)) break;
        } else if (input.ReadVarintSizeAsInt(&length) && input.Skip(length)) {
            return message.substr(input.CurrentPosition() - length, length);
        } else {
            break;
        }
    }
    return std::nullopt;
}

}  // namespace game::schema

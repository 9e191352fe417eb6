/*
 * Writes and reads protobuf messages so that invalid UTF-8 in a text doesn't make them unreadable.
 * Encode serialises first and then lets Mend correct the bytes in place; Decode calls Mend only
 * when plain parsing has failed, and afterwards strips the fields that the schema doesn't know.
 * FindField gets one field out of encoded bytes without parsing the message. Protobuf's log
 * handler is replaced when the program starts, which silences its log for the whole process.
 */
#include "backend/schema/message_codec.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/message.h>
#include <google/protobuf/stubs/logging.h>
#include <google/protobuf/unknown_field_set.h>
#include <google/protobuf/wire_format_lite.h>

#include <memory>

#include "engine/base/error.h"

namespace game::schema {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;
using google::protobuf::internal::WireFormatLite;

// The library writes a line of its own for each bad text, also for those that are mended here.
[[maybe_unused]] const auto libraryLog = google::protobuf::SetLogHandler(nullptr);

// Makes the number that ends there 0 when it is -0, and gives whether it was.
bool ClearNegativeZero(char* end, size_t size) {
    // A little-endian -0 has only the sign bit set, in its last byte. A double compares all 8
    // bytes and a float the last 4, 00 00 00 80; clearing that last byte leaves a plain 0.
    constexpr std::string_view negativeZero("\0\0\0\0\0\0\0\x80", 8);
    if (std::string_view(end - size, size) != negativeZero.substr(8 - size)) return false;
    end[-1] = 0;
    return true;
}

// Makes every text in the encoded message valid and every -0 a 0, without changing a length. Stops at the
// first malformed field. Gives whether there was a -0.
bool Mend(char* bytes, int size, const Descriptor* type) {
    // The stream reads straight from bytes. Changing them meanwhile works because only content it
    // has already passed is written to.
    google::protobuf::io::CodedInputStream input(reinterpret_cast<const uint8_t*>(bytes), size);
    bool hadNegativeZero = false;
    while (const uint32_t tag = input.ReadTag()) {
        const WireFormatLite::WireType form = WireFormatLite::GetTagWireType(tag);
        if (form != WireFormatLite::WIRETYPE_LENGTH_DELIMITED) {
            if (!WireFormatLite::SkipField(&input, tag)) break;
            // No message has whole numbers in these two forms.
            char* const end = bytes + input.CurrentPosition();
            if (form == WireFormatLite::WIRETYPE_FIXED32) hadNegativeZero |= ClearNegativeZero(end, 4);
            if (form == WireFormatLite::WIRETYPE_FIXED64) hadNegativeZero |= ClearNegativeZero(end, 8);
            continue;
        }
        int length = 0;
        // Skip fails when the length runs past the end, so the content below lies wholly inside
        // the buffer.
        if (!input.ReadVarintSizeAsInt(&length) || !input.Skip(length)) break;
        char* content = bytes + input.CurrentPosition() - length;
        const FieldDescriptor* field = type->FindFieldByNumber(WireFormatLite::GetTagFieldNumber(tag));
        // Without a descriptor nobody can tell a text from bytes or a message, so unknown fields
        // stay as they are.
        if (!field) continue;
        if (field->type() == FieldDescriptor::TYPE_MESSAGE) {
            // |= evaluates its right side even when the flag is already set, so later messages are
            // mended too. A malformed field inside ends only the inner walk; this one goes on
            // behind it.
            hadNegativeZero |= Mend(content, length, field->message_type());
        } else if (field->type() == FieldDescriptor::TYPE_STRING &&
                   !google::protobuf::internal::IsStructurallyValidUTF8(content, length)) {
            // Each bad byte becomes one '?', so the three bytes 61 FF 62 turn into "a?b" and the
            // length written before the text stays true.
            std::string valid(length, '\0');
            google::protobuf::internal::UTF8CoerceToStructurallyValid({content, size_t(length)}, valid.data(),
                                                                      '?');
            valid.copy(content, length);
        }
    }
    return hadNegativeZero;
}

// As message.DiscardUnknownFields() does, which takes twice as long as all else in decoding.
void DropUnknownFields(Message& message) {
    const Reflection* fields = message.GetReflection();
    // Looks first, because asking for the mutable set can create one in a message that has none.
    if (!fields->GetUnknownFields(message).empty()) fields->MutableUnknownFields(&message)->Clear();
    const Descriptor* type = message.GetDescriptor();
    for (int i = 0; i < type->field_count(); ++i) {
        const FieldDescriptor* field = type->field(i);
        if (field->type() != FieldDescriptor::TYPE_MESSAGE) continue;
        if (field->is_repeated()) {
            for (Message& element : *fields->MutableRepeatedPtrField<Message>(&message, field))
                DropUnknownFields(element);
        } else if (fields->HasField(message, field)) {
            DropUnknownFields(*fields->MutableMessage(&message, field));
        }
    }
}

}  // namespace

std::string Encode(const Message& message) {
    // Mend needs the encoded form: it works on bytes and leaves the caller's message untouched.
    std::string bytes = message.SerializeAsString();
    if (Mend(bytes.data(), int(bytes.size()), message.GetDescriptor())) {
        // Written anew, the zeros are left out.
        const std::unique_ptr<Message> plain(message.New());
        // Cutting a zero out of the bytes would falsify the lengths of the messages around it,
        // hence the detour through a new message. Field 1 as a float of -0 is 0D 00 00 00 80;
        // mended it ends in 00, and without tracked presence the second writing omits all five
        // bytes.
        plain->ParseFromString(bytes);
        bytes = plain->SerializeAsString();
    }
    return bytes;
}

void Decode(std::string_view bytes, Message& message) {
    if (!message.ParseFromArray(bytes.data(), int(bytes.size()))) {
        // The view is read-only, so the repair needs a copy; only input that failed pays for it.
        // Damage other than bad text survives Mend and makes the second parse fail as well.
        std::string repaired(bytes);
        Mend(repaired.data(), int(repaired.size()), message.GetDescriptor());
        if (!message.ParseFromString(repaired))
            throw FormatException("Malformed " + message.GetDescriptor()->name());
    }
    // Last, so that it covers both ways of parsing.
    DropUnknownFields(message);
}

// Gives the first match at the top level as a view into message, which must outlive it. An empty
// field gives an empty view; nullopt means that it is absent or that malformed bytes came first.
std::optional<std::string_view> FindField(std::string_view message, int number) {
    google::protobuf::io::CodedInputStream input(reinterpret_cast<const uint8_t*>(message.data()),
                                                 int(message.size()));
    // The tag holds number and form, 3 << 3 | 2 = 26 for field 3, so the same number in another
    // form is skipped.
    const uint32_t wanted = WireFormatLite::MakeTag(number, WireFormatLite::WIRETYPE_LENGTH_DELIMITED);
    while (const uint32_t tag = input.ReadTag()) {
        int length = 0;
        if (tag != wanted) {
            if (!WireFormatLite::SkipField(&input, tag)) break;
        } else if (input.ReadVarintSizeAsInt(&length) && input.Skip(length)) {
            // The position is now behind the content. For 1A 02 68 69 it is 4 and the length 2, so
            // the view starts at 2 and reads "hi".
            return message.substr(input.CurrentPosition() - length, length);
        } else {
            break;
        }
    }
    return std::nullopt;
}

}  // namespace game::schema

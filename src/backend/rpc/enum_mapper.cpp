#include "backend/rpc/enum_mapper.h"

#include <google/protobuf/descriptor.h>

#include <cctype>

#include "engine/base/error.h"

namespace game {

namespace {

// The name of a member in the client: NONE_TYPE is NoneType, IOS is Ios, StateOnline stays as it is.
std::string MixedCase(const std::string& schemaName) {
    std::string name;
    char previous = '_';
    for (const char letter : schemaName) {
        if (letter != '_') {
            name += previous == '_'          ? char(std::toupper(letter))
                    : std::isupper(previous) ? char(std::tolower(letter))
                                             : letter;
        }
        previous = letter;
    }
    return name;
}

}  // namespace

EnumTable::EnumTable(const google::protobuf::EnumDescriptor* proto, std::span<const EnumName> original)
    : protoName(proto->name()) {
    for (int i = 0; i < proto->value_count(); ++i) {
        const std::string name = MixedCase(proto->value(i)->name());
        for (const EnumName& member : original) {
            if (member.name == name) pairs.emplace_back(proto->value(i)->number(), int(member.value));
        }
    }
    if (int(pairs.size()) != proto->value_count() || pairs.size() != original.size()) {
        throw InvalidOperationException("The members of " + protoName +
                                        " and those of the client's enumeration differ");
    }
}

int EnumTable::ToOriginal(int proto) const {
    for (const auto& [from, to] : pairs) {
        if (from == proto) return to;
    }
    throw KeyNotFoundException(protoName + " has no member " + std::to_string(proto));
}

int EnumTable::ToProto(int original) const {
    for (const auto& [to, from] : pairs) {
        if (from == original) return to;
    }
    throw KeyNotFoundException("The client's " + protoName + " has no member " + std::to_string(original));
}

}  // namespace game

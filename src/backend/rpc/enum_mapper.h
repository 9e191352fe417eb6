#pragma once

#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/text/enum_names.h"

namespace google::protobuf {
class EnumDescriptor;
template <typename E>
const EnumDescriptor* GetEnumDescriptor();
}  // namespace google::protobuf

namespace game {

// Pairs of numbers with the same name in both enumerations.
class EnumTable {
public:
    // A name of the back end is compared in mixed case: NONE_TYPE is NoneType. InvalidOperationException when
    // a name of one enumeration is missing in the other.
    EnumTable(const google::protobuf::EnumDescriptor* proto, std::span<const EnumName> original);
    // KeyNotFoundException for a number without a name.
    int ToOriginal(int proto) const;
    int ToProto(int original) const;

private:
    std::string protoName;
    std::vector<std::pair<int, int>> pairs;
};

// Converts between an enumeration of the back end (TP) and the client's own (TO), by name and never by
// number. TO has its names from ENUM_NAMES.
template <class TP, NamedEnum TO>
class EnumMapper {
public:
    static TO ToOriginal(TP proto) { return TO(Table().ToOriginal(int(proto))); }
    static TP ToProto(TO original) { return TP(Table().ToProto(int(original))); }

    static std::vector<TO> ToOriginal(const std::vector<TP>& protos) {
        std::vector<TO> originals;
        for (TP proto : protos) originals.push_back(ToOriginal(proto));
        return originals;
    }
    static std::vector<TP> ToProto(const std::vector<TO>& originals) {
        std::vector<TP> protos;
        for (TO original : originals) protos.push_back(ToProto(original));
        return protos;
    }

private:
    static const EnumTable& Table() {
        static const EnumTable table(google::protobuf::GetEnumDescriptor<TP>(), EnumNamesOf(TO()));
        return table;
    }
};

}  // namespace game

#pragma once

#include <array>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace google::protobuf {
class EnumDescriptor;
template <typename E>
const EnumDescriptor* GetEnumDescriptor();
}  // namespace google::protobuf

namespace game {

template <class E>
struct EnumName {
    E value;
    const char* name;
};

// The member names of a client enumeration, next to its declaration:
//
//     enum class Platform { Unknown, Android, Ios };
//     template <>
//     inline constexpr auto EnumNames<Platform> = std::to_array<EnumName<Platform>>(
//         {{Platform::Unknown, "Unknown"}, {Platform::Android, "Android"}, {Platform::Ios, "Ios"}});
template <class E>
inline constexpr int EnumNames = 0;

// Pairs of numbers with the same name in both enumerations.
class EnumTable {
public:
    // InvalidOperationException when a name of one is missing in the other. A name of the back end is compared in
    // mixed case: NONE_TYPE is NoneType.
    EnumTable(const google::protobuf::EnumDescriptor* proto, const std::vector<std::pair<int, std::string>>& original);
    // KeyNotFoundException for a number without a name.
    int ToOriginal(int proto) const;
    int ToProto(int original) const;

private:
    std::string protoName;
    std::vector<std::pair<int, int>> pairs;
};

// Converts between an enumeration of the back end (TP) and the client's own (TO), by name and never by number.
template <class TP, class TO>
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
        static const EnumTable table = [] {
            std::vector<std::pair<int, std::string>> names;
            for (const EnumName<TO>& member : EnumNames<TO>) names.emplace_back(int(member.value), member.name);
            return EnumTable(google::protobuf::GetEnumDescriptor<TP>(), names);
        }();
        return table;
    }
};

}  // namespace game

#include "engine/objects/class_info.h"

#include <unordered_map>

namespace game {

// Names with the class they stand for, none for a short name that several classes share. Filled before main.
static std::unordered_map<std::string_view, const ClassInfo*>& Names() {
    static std::unordered_map<std::string_view, const ClassInfo*> names;
    return names;
}

const ClassInfo* ClassInfo::Find(std::string_view name) {
    const auto found = Names().find(name);
    return found == Names().end() ? nullptr : found->second;
}

bool ClassInfo::Register(const ClassInfo& info) {
    Names()[info.fullName] = &info;
    if (info.shortName != info.fullName) {
        const auto [entry, isNew] = Names().emplace(info.shortName, &info);
        // A class outside all namespaces keeps its name.
        const bool isOwned = !isNew && entry->second && entry->second->fullName == info.shortName;
        if (!isNew && !isOwned && entry->second != &info) entry->second = nullptr;
    }
    return true;
}

}  // namespace game

/*
 * Turns the name that the compiler keeps for a type into the dotted one the game uses: demangled,
 * without the root namespace, with dots for double colons, and for the short name cut to its last
 * part.
 */
#include "engine/base/type_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <string_view>

namespace game {

static std::string Demangle(const std::type_info& type) {
    int status = 0;
    char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    // A name that can't be demangled stays as it is.
    std::string name = status == 0 && text ? text : type.name();
    std::free(text);
    return name;
}

std::string FullTypeName(const std::type_info& type) {
    std::string name = Demangle(type);
    // Template arguments keep their own names without the root namespace as well.
    constexpr std::string_view root = "game::";
    for (size_t at; (at = name.find(root)) != std::string::npos;) name.erase(at, root.size());
    for (size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
    return name;
}

std::string ShortTypeName(const std::type_info& type) {
    std::string name = FullTypeName(type);
    const size_t arguments = name.find('<');
    // Searches back from the first template argument, so dots within the arguments don't count:
    // UI.List<UI.Item> becomes List<UI.Item>.
    const size_t dot = name.rfind('.', arguments);
    return dot == std::string::npos ? name : name.substr(dot + 1);
}

}  // namespace game

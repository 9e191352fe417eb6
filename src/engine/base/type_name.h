#pragma once

#include <string>
#include <typeinfo>

namespace game {

// Names of classes are data: they name hosts, log tags, network templates and resource paths.
// "game::UI::Controller" has the short name "Controller" and the full name "UI.Controller".
std::string ShortTypeName(const std::type_info& type);
std::string FullTypeName(const std::type_info& type);

template <class T>
const std::string& ShortTypeName() {
    static const std::string name = ShortTypeName(typeid(T));
    return name;
}

template <class T>
const std::string& FullTypeName() {
    static const std::string name = FullTypeName(typeid(T));
    return name;
}

}  // namespace game

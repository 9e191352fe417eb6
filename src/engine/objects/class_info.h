#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/base/ref.h"
#include "engine/base/type_name.h"

namespace game {

class Component;

// Reflection: what is known of a class at run time. Components and assets that files or code make by name are
// registered once, in their .cpp: REGISTER_CLASS(Dialog);
struct ClassInfo {
    // The per-frame hooks that a component's class has; the loop calls no others.
    enum Hooks : uint8_t { Frame = 1, LateFrame = 2, PhysicsStep = 4, Moved = 8 };

    const std::type_info* type;
    std::string shortName;
    std::string fullName;
    Ref<RefTarget> (*make)();
    uint8_t hooks = 0;
    // Whether the class is a component; if not, it is an asset.
    bool isComponent = false;

    template <class T>
    static const ClassInfo& Of() {
        static const ClassInfo info{&typeid(T), ShortTypeName<T>(), FullTypeName<T>(),
                                    &Make<T>,   HooksOf<T>(),       std::is_base_of_v<Component, T>};
        return info;
    }

    // A class by its full or short name; none when it is unknown, or short and shared by several classes.
    static const ClassInfo* Find(std::string_view name);
    static bool Register(const ClassInfo& info);

private:
    template <class T>
    static Ref<RefTarget> Make() {
        return MakeRef<T>();
    }
    // A hook that nobody overrides is still the component's own.
    template <class T>
    static constexpr uint8_t HooksOf() {
        uint8_t hooks = 0;
        if constexpr (std::is_base_of_v<Component, T>) {
            using Own = void (Component::*)();
            if (!std::is_same_v<decltype(&T::OnFrame), Own>) hooks |= Frame;
            if (!std::is_same_v<decltype(&T::OnLateFrame), Own>) hooks |= LateFrame;
            if (!std::is_same_v<decltype(&T::OnPhysicsStep), Own>) hooks |= PhysicsStep;
            if (!std::is_same_v<decltype(&T::OnMoved), Own>) hooks |= Moved;
        }
        return hooks;
    }
};

#define REGISTER_CLASS(Class)                              \
    [[maybe_unused]] static const bool Class##Registered = \
        ::game::ClassInfo::Register(::game::ClassInfo::Of<Class>())

}  // namespace game

#pragma once

#include <cstring>
#include <functional>
#include <initializer_list>
#include <optional>
#include <string_view>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/base/error.h"
#include "room/room_callbacks.h"

namespace game {

class RoomCalls;

// A component that takes named calls.
class RoomCallTarget {
public:
    virtual ~RoomCallTarget() = default;
    // The operations that calls may name.
    virtual const RoomCalls& Calls() const = 0;
};

// Turns an argument of a call into what the operation takes. Types must be equal; enumerations are bytes.
template <class T>
struct RoomArgument {
    static decltype(auto) From(const RoomValue& value) { return value.As<T>(); }
};
template <>
struct RoomArgument<RoomPlayer> {
    // Nobody when it is none, or when they have left.
    static RoomPlayer From(const RoomValue& value);
};
template <class T>
struct RoomArgument<std::optional<T>> {
    static std::optional<T> From(const RoomValue& value) {
        return value.IsNone() ? std::nullopt : std::optional<T>(value.As<T>());
    }
};

// The named calls of a class, listed once:
//
//     const RoomCalls& ChatManager::Calls() const {
//         static const RoomCalls calls{{"SendToAllViaServer", &ChatManager::SendToAllViaServer},
//                                      {"SendToTeamViaServer", &ChatManager::SendToTeamViaServer}};
//         return calls;
//     }
//     void ChatManager::SendToAllViaServer(const std::string& text, const RoomMessageInfo& info);
//
// The message information is optional and comes last.
class RoomCalls {
public:
    using Invoke =
        std::function<void(RoomCallTarget& target, const RoomList& arguments, const RoomMessageInfo& info)>;

    // Which operation it is.
    struct Id {
        template <class T, class... Args>
        explicit Id(void (T::*operation)(Args...)) {
            static_assert(sizeof(operation) <= sizeof(bits));
            std::memcpy(bits, &operation, sizeof(operation));
        }
        bool operator==(const Id&) const = default;
        uintptr_t bits[2] = {};
    };

    struct Entry {
        std::string_view name;
        Invoke invoke;

        template <class T, class... Args>
        Entry(std::string_view name, void (T::*operation)(Args...))
            : name(name), invoke(Bind(operation)), id(operation) {}
        Id id;
    };

    RoomCalls(std::initializer_list<Entry> entries) : entries(entries) {}
    // Null when there is none of that name.
    const Invoke* Find(std::string_view name) const {
        for (const Entry& entry : entries) {
            if (entry.name == name) return &entry.invoke;
        }
        return nullptr;
    }

    // KeyNotFoundException for one that isn't listed.
    template <class T, class... Args>
    std::string_view NameOf(void (T::*operation)(Args...)) const {
        for (const Entry& entry : entries) {
            if (entry.id == Id(operation)) return entry.name;
        }
        throw KeyNotFoundException("The operation takes no calls");
    }

    // The arguments as the operation takes them.
    template <class T, class... Params, class... Args>
    static RoomList Arguments(void (T::*)(Params...), const Args&... arguments) {
        static_assert(sizeof...(Args) == (0 + ... + size_t(!IsInfo<Params>)), "another number of arguments");
        return Convert<Params...>(std::index_sequence_for<Args...>(), arguments...);
    }

private:
    template <class... Params, size_t... I, class... Args>
    static RoomList Convert(std::index_sequence<I...>, const Args&... arguments) {
        using Taken = std::tuple<std::remove_cvref_t<Params>...>;
        return {RoomValue(std::tuple_element_t<I, Taken>{arguments})...};
    }
    template <class T, class... Args>
    static Invoke Bind(void (T::*operation)(Args...)) {
        return [operation](RoomCallTarget& target, const RoomList& arguments, const RoomMessageInfo& info) {
            constexpr size_t count = (0 + ... + size_t(!IsInfo<Args>));
            if (arguments.size() != count)
                throw ArgumentException("The call has another number of arguments");
            Call(dynamic_cast<T&>(target), operation, arguments, info, std::index_sequence_for<Args...>());
        };
    }
    template <class T, class... Args, size_t... I>
    static void Call(T& target, void (T::*operation)(Args...), const RoomList& arguments,
                     const RoomMessageInfo& info, std::index_sequence<I...>) {
        (target.*operation)(Argument<Args, I>(arguments, info)...);
    }
    template <class Arg, size_t I>
    static decltype(auto) Argument(const RoomList& arguments, const RoomMessageInfo& info) {
        if constexpr (IsInfo<Arg>) {
            return (info);
        } else {
            return RoomArgument<std::remove_cvref_t<Arg>>::From(arguments[I]);
        }
    }
    template <class Arg>
    static constexpr bool IsInfo = std::is_same_v<std::remove_cvref_t<Arg>, RoomMessageInfo>;

    std::vector<Entry> entries;
};

}  // namespace game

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

// A component that takes remote procedure calls (RPCs) by name.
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

// Who may send a call. All clients judge alike, also those that hear of it later: by who its sender was when
// the hub passed it on, whether or not they have left or lost the role since.
enum class RoomSender : uint8_t {
    Anybody,        // who speaks for themselves only, or whom the operation judges by what it knows
    Owner,          // of the object that is called
    OwnerOfFirst,   // of the object whose id is the first argument
    OwnerOfSecond,  // of the object whose id is the second argument
    Master,
};

// The remote procedure calls (RPCs) of a class and who may send them, listed once:
//
//     const RoomCalls& FlagManager::Calls() const {
//         static const RoomCalls calls{
//             {"InitSpawnViaServer", &FlagManager::InitSpawnViaServer, RoomSender::Master, RoomCalls::Buffered},
//             {"CaptureTheFlagViaServer", &FlagManager::CaptureTheFlagViaServer, RoomSender::OwnerOfFirst,
//              RoomCalls::Buffered},
//         };
//         return calls;
//     }
//     void FlagManager::CaptureTheFlagViaServer(int32_t playerId, Team team, const RoomMessageInfo& info);
//
// The message information is optional and comes last. PhotonBehavior sends them.
class RoomCalls {
public:
    using Invoke =
        std::function<void(RoomCallTarget& target, const RoomList& arguments, const RoomMessageInfo& info)>;

    // An operation of any class, to be compared with others.
    class Operation {
    public:
        template <class T, class... Args>
        explicit Operation(void (T::*operation)(Args...)) {
            static_assert(sizeof(operation) <= sizeof(bits));
            std::memcpy(bits, &operation, sizeof(operation));
        }
        bool operator==(const Operation&) const = default;

    private:
        uintptr_t bits[2] = {};
    };

    // For an entry: those who join later hear of the call as well. One that was sent without that is refused, or
    // they would know another match.
    static constexpr bool Buffered = true;

    struct Entry {
        template <class T, class... Args>
        Entry(std::string_view name, void (T::*operation)(Args...), RoomSender sender,
              bool isBuffered = false)
            : name(name),
              operation(operation),
              sender(sender),
              isBuffered(isBuffered),
              invoke(Bind(operation)) {}
        bool MaySend(const RoomList& arguments, const RoomMessageInfo& info) const;

        std::string_view name;
        Operation operation;
        RoomSender sender;
        bool isBuffered;
        Invoke invoke;
    };

    RoomCalls(std::initializer_list<Entry> entries) : entries(entries) {}
    const std::vector<Entry>& Entries() const { return entries; }
    // Null when there is none of that name.
    const Entry* Find(std::string_view name) const;
    // KeyNotFoundException for one that isn't listed.
    const Entry& Get(const Operation& operation) const;

    // What a call of the operation carries. A wrong number or type of arguments doesn't compile.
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

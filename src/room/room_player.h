#pragma once

#include <memory>
#include <string>

#include "room/room_value.h"

namespace game {

// A player of a room, or nobody. Copies stand for the same player; players are equal when their numbers are.
// What it tells stays readable after the player has left.
//
//     if (RoomPlayer killer = room->FindPlayer(number)) names += killer.Nickname();
class RoomPlayer {
public:
    RoomPlayer() = default;
    RoomPlayer(std::nullptr_t) {}
    // Made from a number and a stored table, as end-of-match results keep them: the byte keys 253 and 255
    // hold the user id and the nickname.
    static RoomPlayer Detached(int number, const RoomTable& stored, bool isLocal);

    explicit operator bool() const { return state != nullptr; }

    // The player's number: above 0 in a room; 0 for the local player outside of one.
    int Number() const { return Get().number; }
    const std::string& Nickname() const { return Get().nickname; }
    // Empty in rooms that don't publish it.
    const std::string& UserId() const { return Get().userId; }
    bool IsLocal() const { return Get().isLocal; }
    // Whether the player has lost the connection and may come back, or has left.
    bool IsInactive() const { return Get().isInactive; }

    const RoomTable& Properties() const { return Get().properties; }
    // The properties and, under the byte key 255, the nickname.
    RoomTable AllProperties() const;
    // Changes properties in one update: the local copy changes and the callback is raised before it returns,
    // then everybody else hears of it. Outside a room only the local copy changes. A value of none removes
    // its key.
    void SetProperties(const RoomTable& changes) const;
    // The local copy, for values that never leave this client. Raises nothing.
    RoomTable& LocalProperties() const { return Get().properties; }

    // The player as an argument of a call or an event.
    operator RoomValue() const { return RoomPlayerNumber{state ? state->number : 0}; }

    bool operator==(const RoomPlayer& other) const {
        return state && other.state ? state->number == other.state->number : state == other.state;
    }
    bool operator<(const RoomPlayer& other) const { return Order() < other.Order(); }

private:
    friend class RoomClient;
    friend struct std::hash<RoomPlayer>;

    struct State {
        int number = 0;
        std::string nickname;
        std::string userId;
        bool isLocal = false;
        bool isInactive = false;
        RoomTable properties;
    };
    explicit RoomPlayer(std::shared_ptr<State> state) : state(std::move(state)) {}
    // Throws NullReferenceException for nobody.
    State& Get() const;
    int Order() const { return state ? state->number : -1; }

    std::shared_ptr<State> state;
};

}  // namespace game

template <>
struct std::hash<game::RoomPlayer> {
    size_t operator()(const game::RoomPlayer& player) const { return size_t(player.Order()); }
};

#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "room/room_link.h"
#include "room/room_wire.h"

namespace game {

// The network protocol between clients and hubs.
//
// A reliable packet is a row of messages, each with its length before it and its kind as first byte. An
// unreliable packet is either a look at the clock or a row of states.
constexpr uint8_t roomProtocolVersion = 6;

// "Entry" is: the player's properties with the nickname under 255, and the key that an earlier entry was
// given (or 0).
enum class ToHub : uint8_t {
    Login,                // version byte, application id, game version, user id
    JoinLobby,            //
    CreateRoom,           // name, join-if-it-exists flag, options, lobby, expected users, entry
    JoinRoom,             // name, expected users, entry
    JoinRandomRoom,       // properties, maximum players, matching mode, lobby, filter, expected users, entry
    RejoinRoom,           // name, key
    LeaveRoom,            // whether to stay as an inactive player
    SetRoomProperties,    // write number, changes
    SetPlayerProperties,  // write number, player, changes
    SetVisible,           // flag
    ClearExpectedUsers,   //
    SetMaster,            // player
    SetGroups,            // groups to leave, groups to join
    Instantiate,          // object: view id, template, position, rotation, data values
    Destroy,              // view id
    Call,                 // view id, buffered flag, name, argument values
    RaiseEvent,           // code, content value
    Count
};

enum class ToClient : uint8_t {
    Welcome,           // time, users outside rooms, users in rooms
    Refused,           // cause
    LobbyJoined,       //
    RequestFailed,     // the request (ToHub), code, text
    Joined,            // created flag, own number, key, room, count of stored messages, which follow
    Left,              //
    PlayerEntered,     // player
    PlayerLeft,        // number
    PlayerActivity,    // number, active flag
    MasterSwitched,    // number, last view id of a room object
    RoomProperties,    // changes
    PlayerProperties,  // player, changes
    WriteDone,         // the number of the property write that was put in order here
    Visible,           // flag
    ExpectedUsers,     // user ids
    Instantiated,      // time, sender, object
    Destroyed,         // view id
    Called,            // time, sender, their team, game state, buffered flag, view id, name, argument values
    EventRaised,       // sender (0 is the hub), code, content value
    CalledByMaster,    // as Called: its sender was the master
    Count
};

enum class UnreliablePacket : uint8_t {
    Clock,   // up: client time. down: the same, hub time, users outside rooms, users in rooms
    States,  // up: view id, group, count of the sender's states, values. down: view id, low half of the hub's
             // time, values
};

// Bytes of the largest message a hub takes, the properties of all players at the end of a match, which is just what a
// client may send at once (RoomHubOptions); and of the largest a client takes, a room with all its players.
constexpr size_t maxMessageUp = 380 * 1024;
constexpr size_t maxMessageDown = 4 * 1024 * 1024;
// Bytes of the largest message of a kind. Only a room's properties are long: all else would hold up what other players say,
// and has some hundred bytes in any match, or with a player's properties 20 KB.
constexpr size_t MaxLength(ToHub kind) {
    return kind == ToHub::CreateRoom || kind == ToHub::SetRoomProperties ? maxMessageUp : 32 * 1024;
}
// States share a packet up to this size, which travels in one piece nearly everywhere.
constexpr size_t fullPacket = 1300;
// Milliseconds that the hub has a state wait for others to the same player. Each packet costs it, and their
// device, far more than the bytes in it.
constexpr uint32_t stateWait = 20;

// Ids of networked objects: owner * 1000 + n; those of the room itself are below 1000.
constexpr int viewIdsPerPlayer = 1000;

// The room's own ids are used in a circle, so that what is still on its way to an old object never meets a
// new one.
constexpr int NextRoomId(int id) {
    return id % (viewIdsPerPlayer - 1) + 1;
}
// Whether an id comes within the half circle after the last one.
constexpr bool IsLaterRoomId(int id, int last) {
    constexpr int all = viewIdsPerPlayer - 1;
    const int steps = ((id - last) % all + all) % all;
    return steps > 0 && steps < all / 2;
}

// The hub notes with each call what these properties of its sender and of the room were then: bytes, or 0.
constexpr const char* teamKey = "team";
constexpr const char* gameStateKey = "C2";

// Keys of a player's whole table that are not custom properties.
constexpr uint8_t userIdKey = 253;
constexpr uint8_t nicknameKey = 255;
// What clients show of a nickname.
constexpr int maxNickname = 32;

// A message being written: `RoomMessage message(ToHub::Destroy); message.Int(id);`
class RoomMessage : public RoomWriter {
public:
    template <class Kind>
    explicit RoomMessage(Kind kind) : RoomWriter(bytes) {
        bytes.reserve(64);
        Byte(uint8_t(kind));
    }
    RoomMessage(const RoomMessage&) = delete;
    operator std::span<const uint8_t>() const { return bytes; }
    std::vector<uint8_t>& Content() { return bytes; }

private:
    std::vector<uint8_t> bytes;
};

// Collects what goes out on a link.
class RoomOutbox {
public:
    void Add(RoomLink& link, std::span<const uint8_t> message);
    // Where to write a state that will take about this many bytes.
    RoomWriter AddState(RoomLink& link, size_t size);
    // Sends messages first, then states, so that an object is there before its state.
    void Flush(RoomLink& link);
    // Sends all of it once there are messages, or states that have waited long enough.
    void FlushDue(RoomLink& link, uint32_t now);

private:
    void SendMessages(RoomLink& link);
    void SendStates(RoomLink& link);

    std::vector<uint8_t> messages;
    std::vector<uint8_t> states;
    // Since when the first state waits.
    std::optional<uint32_t> statesSince;
};

// The next message of a reliable packet; empty at the end, and when what is left makes no sense.
std::span<const uint8_t> NextMessage(std::span<const uint8_t>& packet, size_t maxLength);

}  // namespace game

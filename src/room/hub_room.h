#pragma once

#include <bitset>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "room/room_options.h"
#include "room/room_protocol.h"

namespace game {

class HubRoom;
struct HubPlayer;

// A connected client, as the hub sees it.
struct HubUser {
    // The user's number, for the log.
    int number = 0;
    std::unique_ptr<RoomLink> link;
    std::string address;
    RoomOutbox outbox;
    // Application and version: clients of different ones never meet. Empty before the login.
    std::string game;
    std::string userId;
    HubRoom* room = nullptr;
    HubPlayer* player = nullptr;
    // Rate limiting: the bytes that it may still ask of the hub and of others now. Refilled as time goes by.
    int64_t allowance = 0;
    // The last packet, and the messages in it that the hub hasn't heard yet.
    std::vector<uint8_t> packet;
    std::span<const uint8_t> unheard;
    // Milliseconds of the processor's time that their messages in a room have taken beyond their share.
    double overtime = 0;
    std::optional<uint32_t> since;
    // The last search that found no room for them, and when: they make one now.
    std::string vainSearch;
    uint32_t vainSearchTime = 0;
    // Their own search, while it waits for the room that another user makes; since when, and the number of that one.
    std::vector<uint8_t> waitingSearch;
    uint32_t waitingSince = 0;
    int waitsFor = 0;
    int badMessages = 0;
    bool dropped = false;

    void Send(std::span<const uint8_t> message) {
        if (!dropped) outbox.Add(*link, message);
    }
    // Takes bytes from the allowance. A user who asks too much is dropped.
    void Spend(size_t bytes) {
        allowance -= int64_t(bytes);
        if (allowance < 0) dropped = true;
    }
    // Answers what a user shouldn't have asked. Long answers to short questions would fill the hub's memory,
    // so they count as if the user had sent them.
    void Answer(std::span<const uint8_t> message) {
        Spend(message.size());
        Send(message);
    }
};

struct HubPlayer {
    int32_t number = 0;
    // Known to this player only; proves who comes back.
    uint64_t key = 0;
    std::string userId;
    // The nickname is in it.
    RoomTable properties;
    // The player's connection; null while they are inactive.
    HubUser* user = nullptr;
    uint32_t inactiveSince = 0;
    // While they are inactive: what their next connection may ask at once.
    int64_t allowance = 0;
    // The bytes that the room keeps of what they said, for those who join later.
    size_t storedBytes = 0;
    std::bitset<256> groups;
};

// A room at the hub. Whatever its players do is put in one order here, the order in which it arrives, and
// goes out to everybody in that order.
class HubRoom {
public:
    // Adds what it takes in memory to that of all rooms, in bytes, for as long as it exists.
    HubRoom(std::string game, std::string name, RoomLobby lobby, RoomOptions options, size_t& memoryOfAll);
    // Whoever is still there loses the connection.
    ~HubRoom();
    HubRoom(const HubRoom&) = delete;

    const std::string& Game() const { return game; }
    const std::string& Name() const { return name; }
    const RoomLobby& Lobby() const { return lobby; }
    const RoomOptions& Options() const { return options; }
    const std::vector<std::string>& ExpectedUsers() const { return expectedUsers; }
    // The players in the order of their numbers.
    const std::vector<std::unique_ptr<HubPlayer>>& Players() const { return players; }
    // A property that lobby filters see; null when there is none.
    const RoomValue* FindListed(std::string_view key) const;
    // Whether somebody is there who could play.
    bool IsAlive() const { return master != 0; }
    // The memory that it takes, by the number of those who are there.
    size_t MemoryByPlayer() const;

    // Whether there is a place for this user and for those they expect; if not, why.
    bool HasPlace(const HubUser& user, const std::vector<std::string>& expected, RoomCode& refusal) const;
    void Enter(HubUser& user, RoomTable properties, const std::vector<std::string>& expected, bool created);
    HubPlayer* FindPlayer(int32_t number);
    HubPlayer* FindByKey(uint64_t key);
    // A player comes back as the same one, whether or not the loss of their connection was noticed.
    void Return(HubUser& user, HubPlayer& player);
    // The connection is gone: the place is kept for the player's time to live, if there is one.
    void Deactivate(HubPlayer& player, uint32_t now);
    void Remove(HubPlayer& player);

    // False when the message makes no sense.
    bool Handle(HubPlayer& sender, ToHub kind, RoomReader& message, uint32_t now);
    // Passes a state on to the group's members. Not for anybody but the object's owner to call.
    void RelayState(HubPlayer& sender, int32_t view, uint8_t group, uint32_t count,
                    std::span<const uint8_t> values, uint32_t now);
    void RaiseEvent(int32_t sender, uint8_t code, const RoomValue& content, const HubPlayer* except);

    // Lets inactive players go, and allows those who may still come back so many bytes more. False when the room
    // has had its time.
    bool Step(uint32_t now, int64_t refill);

private:
    struct Stored {
        int32_t view;
        int32_t sender;
        std::vector<uint8_t> message;
    };

    void CountMemory(size_t added, size_t removed);
    void Broadcast(std::span<const uint8_t> message, const HubPlayer* except = nullptr);
    // Tells what is true after somebody asked for a change: to everybody, or only to them when it isn't
    // theirs to make. They have changed their copy already.
    void Tell(HubPlayer& sender, bool isAllowed, std::span<const uint8_t> truth);
    void SendRoom(HubPlayer& player, bool created);
    void WritePlayer(RoomWriter& message, const HubPlayer& player) const;
    void SetMaster(int32_t number);
    // The oldest active player but this one.
    int32_t NextMaster(const HubPlayer& leaving) const;
    bool MayControl(const HubPlayer& player, int32_t view) const;
    bool SetProperties(HubPlayer& sender, HubPlayer* target, bool allowed, uint32_t write,
                       const RoomTable& changes);
    bool Instantiate(HubPlayer& sender, RoomReader& message, uint32_t now);
    bool Call(HubPlayer& sender, RoomReader& message, uint32_t now);
    void DestroyObject(int32_t view);
    // Whether they have few enough objects of their own: each costs the others' devices much.
    bool MayMakeMore(const HubPlayer& player) const;
    void Store(int32_t view, HubPlayer& sender, std::vector<uint8_t> message);

    std::string game;
    std::string name;
    RoomLobby lobby;
    RoomOptions options;
    // What the whole room takes in memory, in bytes.
    size_t memory = 0;
    size_t& memoryOfAll;
    std::vector<std::string> expectedUsers;
    std::vector<std::unique_ptr<HubPlayer>> players;
    int32_t lastNumber = 0;
    // How many have entered lately, by their address: one of each is forgotten in a second.
    std::map<std::string, int> recentEntries;
    uint32_t lastForgotten = 0;
    int32_t master = 0;
    struct LiveObject {
        // Who sent its newest state, and how many that player had sent by then.
        int32_t speaker = 0;
        uint32_t lastState = 0;
        // When it came, as others are told.
        uint32_t time = 0;
    };
    // The objects that exist, by view id.
    std::map<int32_t, LiveObject> objects;
    int32_t lastRoomObject = 0;
    // Instantiations and buffered calls, for those who join later.
    std::vector<Stored> stored;
    // Since when the room is empty.
    std::optional<uint32_t> emptySince;
};

}  // namespace game

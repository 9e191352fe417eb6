#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "room/room_player.h"

namespace game {

// The room that the client is in, as the client knows it. Who keeps it longer can read it on; writes then
// stay local.
class Room {
public:
    const std::string& Name() const { return name; }
    // 0 is no limit.
    int MaxPlayers() const { return maxPlayers; }

    // The players in the order in which they came, the local one and inactive ones included.
    const std::vector<RoomPlayer>& Players() const { return players; }
    int PlayerCount() const { return int(players.size()); }
    RoomPlayer FindPlayer(int number) const;
    RoomPlayer FindPlayer(std::string_view userId) const;
    RoomPlayer LocalPlayer() const { return localPlayer; }
    // The active player that follows the local one, the first after the last; nobody when there is no other.
    RoomPlayer NextPlayer() const;

    // The player who speaks for the room. It is told by a callback when that changes.
    RoomPlayer Master() const { return FindPlayer(master); }
    // Hands the role over. Only the master can.
    void SetMaster(const RoomPlayer& player) const;

    const RoomTable& Properties() const { return properties; }
    // Changes properties as RoomPlayer does. Only the master's changes last: others get the true values back.
    void SetProperties(const RoomTable& changes);
    // Whether the value of a key is the one that everybody has by now, and not a change that is still on its
    // way.
    bool IsSettled(const RoomKey& key) const;
    // The local copy of the properties, for values that never leave this client. Raises nothing.
    RoomTable& LocalProperties() { return properties; }

    // Whether random joins find it.
    bool IsVisible() const { return isVisible; }
    void SetVisible(bool value);

    // User ids for whom places are kept, whether or not they have come.
    const std::vector<std::string>& ExpectedUsers() const { return expectedUsers; }
    // Gives up the places that are kept. Only the master can.
    void ClearExpectedUsers();

private:
    friend class RoomClient;

    std::string name;
    int maxPlayers = 0;
    bool isVisible = true;
    bool keepsInactivePlayers = false;
    std::vector<std::string> expectedUsers;
    std::vector<RoomPlayer> players;
    RoomPlayer localPlayer;
    int master = 0;
    RoomTable properties;
};

}  // namespace game

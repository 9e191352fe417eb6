#include "bots/room_wishes.h"

#include <algorithm>

#include "bots/bot_player.h"
#include "core/world/team.h"
#include "matchdata/game_state_id.h"
#include "net/game_search.h"
#include "net/room_property_keys.h"
#include "room/hub_room.h"
#include "room/room_hub.h"

namespace game {

namespace {

// Whoever is in a room can write anything there.
template <class T>
T Read(const RoomTable& table, std::string_view key, T fallback) {
    const RoomValue* value = table.Find(key);
    return value && value->Is<T>() ? value->As<T>() : fallback;
}

// One that isn't over: after it everybody goes on to the next one, each at their own time.
bool IsPublicMatch(const HubRoom& room) {
    const RoomTable& properties = room.Options().properties;
    // Searches make no other names.
    const bool hasName = std::ranges::all_of(room.Name(), [](char letter) { return uint8_t(letter) > ' '; });
    const uint8_t state = Read(properties, RoomPropertyKeys::GameState, uint8_t(GameStateId::None));
    return hasName && state < GameStateId::Winners && properties.Has(RoomPropertyKeys::GameMode) &&
           room.Options().maxPlayers > 0 &&
           Read(properties, RoomPropertyKeys::GameType, int32_t(-1)) == int32_t(GameType::Public);
}

// Those who are there, and those whose place is kept.
int CountPeople(const HubRoom& room) {
    int count = 0;
    for (const auto& player : room.Players()) count += !BotPlayer::IsBotId(player->userId);
    for (const std::string& id : room.ExpectedUsers())
        count += !BotPlayer::IsBotId(id) && std::ranges::none_of(room.Players(), [&](const auto& player) {
            return player->userId == id;
        });
    return count;
}

// Somebody has chosen a team.
bool IsOpen(const HubRoom& room) {
    return std::ranges::any_of(room.Players(), [](const auto& player) {
        return player->user && !BotPlayer::IsBotId(player->userId) &&
               Read(player->properties, "team", uint8_t(Team::None)) != uint8_t(Team::None);
    });
}

}  // namespace

std::vector<RoomWish> GetRoomWishes(const RoomHub& hub, int limit) {
    std::vector<RoomWish> wishes;
    int rooms = 0, left = limit;
    for (const HubRoom* room : hub.Rooms()) {
        if (!IsPublicMatch(*room)) continue;
        const int people = CountPeople(*room);
        RoomWish& wish = wishes.emplace_back(room->Name());
        if (people == 0) continue;
        wish.most = std::max(room->Options().maxPlayers - 1 - people, 0);
        // Both teams have as many.
        if (wish.most > 0 && (people + wish.most) % 2 != 0) --wish.most;
        rooms += wish.most > 0;
        wish.isOpen = IsOpen(*room);
    }
    for (RoomWish& wish : wishes) {
        if (wish.most == 0) continue;
        wish.most = std::min(wish.most, (left + rooms - 1) / rooms);
        left -= wish.most;
        --rooms;
    }
    return wishes;
}

int CountPeople(const RoomHub& hub) {
    int count = 0;
    for (const HubRoom* room : hub.Rooms())
        count += int(std::ranges::count_if(room->Players(), [](const auto& player) {
            return player->user && !BotPlayer::IsBotId(player->userId);
        }));
    return count;
}

}  // namespace game

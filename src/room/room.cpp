#include "room/room.h"

#include <algorithm>

#include "room/room_client.h"
#include "room/room_protocol.h"

namespace game {

RoomPlayer Room::FindPlayer(int number) const {
    const auto found = std::find_if(players.begin(), players.end(),
                                    [&](const RoomPlayer& p) { return p.Number() == number; });
    return found != players.end() ? *found : RoomPlayer();
}

RoomPlayer Room::FindPlayer(std::string_view userId) const {
    const auto found = std::find_if(players.begin(), players.end(),
                                    [&](const RoomPlayer& p) { return p.UserId() == userId; });
    return found != players.end() && !userId.empty() ? *found : RoomPlayer();
}

RoomPlayer Room::NextPlayer() const {
    const auto local = std::find(players.begin(), players.end(), localPlayer);
    const size_t start = size_t(local - players.begin());
    for (size_t i = 1; i < players.size(); ++i) {
        const RoomPlayer& next = players[(start + i) % players.size()];
        if (!next.IsInactive()) return next;
    }
    return nullptr;
}

void Room::SetMaster(const RoomPlayer& player) const {
    if (!player) return;
    RoomMessage message(ToHub::SetMaster);
    message.Int(player.Number());
    RoomClient::Current().QueueFrom(*this, message);
}

void Room::SetProperties(const RoomTable& changes) {
    RoomClient::Current().SetProperties(*this, changes);
}

bool Room::IsSettled(const RoomKey& key) const {
    return RoomClient::Current().IsSettled(*this, key);
}

void Room::SetVisible(bool value) {
    isVisible = value;
    RoomMessage message(ToHub::SetVisible);
    message.Bool(value);
    RoomClient::Current().QueueFrom(*this, message);
}

void Room::ClearExpectedUsers() {
    expectedUsers.clear();
    RoomClient::Current().QueueFrom(*this, RoomMessage(ToHub::ClearExpectedUsers));
}

}  // namespace game

#include "room/room_player.h"

#include "engine/base/error.h"
#include "engine/text/utf.h"
#include "room/room_client.h"
#include "room/room_protocol.h"

namespace game {

RoomPlayer RoomPlayer::Detached(int number, const RoomTable& stored, bool isLocal) {
    auto state = std::make_shared<State>();
    state->number = number;
    state->nickname = CutLine(stored.Get(nicknameKey, std::string()), maxNickname);
    state->userId = stored.Get(userIdKey, std::string());
    state->isLocal = isLocal;
    state->properties = stored;
    state->properties.Remove(nicknameKey);
    state->properties.Remove(userIdKey);
    return RoomPlayer(std::move(state));
}

RoomPlayer::State& RoomPlayer::Get() const {
    if (!state) [[unlikely]]
        throw NullReferenceException("There is no such room player");
    return *state;
}

RoomTable RoomPlayer::AllProperties() const {
    RoomTable all = Properties();
    all.Set(nicknameKey, Nickname());
    return all;
}

void RoomPlayer::SetProperties(const RoomTable& changes) const {
    RoomClient::Current().SetProperties(*this, changes);
}

}  // namespace game

#pragma once

#include <string>

#include "engine/base/task.h"
#include "engine/text/enum_names.h"
#include "room/room_player.h"

namespace game {

// The kinds of actions on other players. Their numbers are stored in the templates of menus.
enum class PlayerActionType : int32_t { Mute = 0, Unmute = 1, AddFriend = 2, SendMessage = 3 };
ENUM_NAMES(PlayerActionType, {"Mute", PlayerActionType::Mute}, {"Unmute", PlayerActionType::Unmute},
           {"AddFriend", PlayerActionType::AddFriend}, {"SendMessage", PlayerActionType::SendMessage});

// Something that the player can do about another one in the match. A player's user id there is their id at
// the back end.
class IPlayerAction {
public:
    virtual ~IPlayerAction() = default;
    virtual PlayerActionType Id() const = 0;
    // The caption in the present language.
    virtual std::string LocalizedText() const = 0;
    // Carries the action out. Ends when it is done, whatever became of it: the player is told.
    virtual Task<> Execute(RoomPlayer player) const = 0;
    // Whether the action is offered for that player now.
    virtual bool IsSupported(const RoomPlayer& player) const = 0;
};

}  // namespace game

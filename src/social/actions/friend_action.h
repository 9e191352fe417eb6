#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "core/texts/localized_texts.h"
#include "engine/base/task.h"
#include "engine/text/enum_names.h"

namespace game {

class OrvexFriend;

enum class FriendActionId : int32_t {
    AddFriend = 0,
    RemoveFriend = 1,
    RevokeFriend = 2,
    IgnoreFriend = 3,
    BlockFriend = 4,
    UnblockFriend = 5,
    InviteFriendToLobby = 6,
    JoinGameOrLobby = 7,
    KickLobbyMember = 8,
    RevokeLobbyInvite = 9,
    SendMessage = 10,
    DeleteMessages = 11,
    InviteAsSpectatorToLobby = 12,
    RevokeSpectatorInvite = 13,
    KickSpectator = 14,
};
ENUM_NAMES(FriendActionId, {"AddFriend", FriendActionId::AddFriend},
           {"RemoveFriend", FriendActionId::RemoveFriend}, {"RevokeFriend", FriendActionId::RevokeFriend},
           {"IgnoreFriend", FriendActionId::IgnoreFriend}, {"BlockFriend", FriendActionId::BlockFriend},
           {"UnblockFriend", FriendActionId::UnblockFriend},
           {"InviteFriendToLobby", FriendActionId::InviteFriendToLobby},
           {"JoinGameOrLobby", FriendActionId::JoinGameOrLobby},
           {"KickLobbyMember", FriendActionId::KickLobbyMember},
           {"RevokeLobbyInvite", FriendActionId::RevokeLobbyInvite},
           {"SendMessage", FriendActionId::SendMessage}, {"DeleteMessages", FriendActionId::DeleteMessages},
           {"InviteAsSpectatorToLobby", FriendActionId::InviteAsSpectatorToLobby},
           {"RevokeSpectatorInvite", FriendActionId::RevokeSpectatorInvite},
           {"KickSpectator", FriendActionId::KickSpectator});

// What can be done with another player. There is one object for each id, in FriendActions.
struct FriendAction {
    FriendActionId Id;
    // The caption in the language of the moment.
    std::function<std::string()> LocalizedText;
    // Whether the action is offered for them at this moment. Changes nothing.
    bool (*IsSupported)(const OrvexFriend& player);
    // Carries the action out. Most tell the player themselves what has failed, and end well then.
    Task<> (*Execute)(std::shared_ptr<OrvexFriend> player);
};

// A screen that shows players, and what they are to the signed-in one.
class FriendActionListener {
public:
    virtual ~FriendActionListener() = default;
    // Called when an action is over; the player has their new relationship.
    virtual void OnFriendActionExecuted(FriendActionId id, const std::shared_ptr<OrvexFriend>& player) = 0;
};

}  // namespace game

#pragma once

#include "backend/rpc/remote_event.h"
#include "backend/schema/common_message.pb.h"
#include "backend/schema/friends_message.pb.h"
#include "backend/schema/matchmaking_message.pb.h"

namespace game {

// Events of the lobby that the signed-in player is in, and of invitations.
class MatchmakingRemoteEventListener : public RemoteEventListener {
public:
    MatchmakingRemoteEventListener() : RemoteEventListener("MatchmakingRemoteEventListener") {}

    RemoteEvent<void(schema::common::Dictionary data)> OnLobbyDataChanged{this, "onLobbyDataChanged"};
    RemoteEvent<void(schema::friends::PlayerFriend newPlayer)> OnNewPlayerJoinedLobby{
        this, "onNewPlayerJoinedLobby"};
    RemoteEvent<void(bool joinable)> OnLobbyJoinableChanged{this, "onLobbyJoinableChanged"};
    RemoteEvent<void(schema::friends::PlayerFriend newSpectator)> OnNewSpectatorJoinedLobby{
        this, "onNewSpectatorJoinedLobby"};
    RemoteEvent<void(std::optional<schema::common::PhotonGame> photonGame)> OnLobbyPhotonGameChanged{
        this, "onLobbyPhotonGameChanged"};
    RemoteEvent<void(std::string playerId, std::string message)> OnLobbyChatMessage{this,
                                                                                    "onLobbyChatMessage"};
    RemoteEvent<void(std::string playerId, schema::matchmaking::LobbyPlayerType playerType)>
        OnLobbyPlayerTypeChanged{this, "onLobbyPlayerTypeChanged"};
    RemoteEvent<void(std::string inviteSenderId, schema::friends::PlayerFriend newPlayer)>
        OnNewPlayerInvitedToLobby{this, "onNewPlayerInvitedToLobby"};
    RemoteEvent<void(schema::friends::PlayerFriend inviteSender, std::string lobbyId)>
        OnReceivedSpectatorInviteToLobby{this, "onReceivedSpectatorInviteToLobby"};
    RemoteEvent<void(uint8_t maxSpectators)> OnLobbyMaxSpectatorsChanged{this, "onLobbyMaxSpectatorsChanged"};
    RemoteEvent<void(schema::matchmaking::LobbyType lobbyType)> OnLobbyTypeChanged{this,
                                                                                   "onLobbyTypeChanged"};
    RemoteEvent<void(std::string name)> OnLobbyNameChanged{this, "onLobbyNameChanged"};
    RemoteEvent<void(std::string lobbyOwnerId)> OnLobbyOwnerChanged{this, "onLobbyOwnerChanged"};
    RemoteEvent<void(std::string kickInitiatorId, std::string kickedPlayerId)> OnPlayerKickedFromLobby{
        this, "onPlayerKickedFromLobby"};
    RemoteEvent<void(std::string inviteSenderId, schema::friends::PlayerFriend newSpectator)>
        OnNewSpectatorInvitedToLobby{this, "onNewSpectatorInvitedToLobby"};
    RemoteEvent<void(uint8_t maxMembers)> OnLobbyMaxMembersChanged{this, "onLobbyMaxMembersChanged"};
    RemoteEvent<void(schema::friends::PlayerFriend inviteSender, std::string lobbyId)>
        OnReceivedInviteToLobby{this, "onReceivedInviteToLobby"};
    RemoteEvent<void(std::string leftPlayerId)> OnPlayerLeftLobby{this, "onPlayerLeftLobby"};
    RemoteEvent<void(std::optional<schema::common::GameServer> gameServer)> OnLobbyGameServerChanged{
        this, "onLobbyGameServerChanged"};
    RemoteEvent<void(std::string inviteSenderId, std::string invitedPlayerId)> OnRevokeInviteToLobby{
        this, "onRevokeInviteToLobby"};
    RemoteEvent<void(std::string inviteSenderId, std::string invitedPlayerId)> OnRefuseInviteToLobby{
        this, "onRefuseInviteToLobby"};
};

}  // namespace game

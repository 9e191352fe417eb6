#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/common_message.pb.h"
#include "backend/schema/matchmaking_message.pb.h"
#include "backend/schema/player_message.pb.h"

namespace game {

// Party lobbies and game servers. Methods without a lobby's id act on the one that the signed-in player is
// in.
class MatchmakingRemoteService : public RpcService {
public:
    explicit MatchmakingRemoteService(RpcClient* client) : RpcService("MatchmakingRemoteService", client) {}

    RpcMethod<schema::matchmaking::Lobby(std::string lobbyId,
                                         schema::matchmaking::LobbyPlayerType playerType)>
        JoinLobbyAs{this, "joinLobbyAs"};
    RpcMethod<void(std::string invitedPlayerId, schema::matchmaking::LobbyPlayerType playerType)>
        InvitePlayerToLobbyAs{this, "invitePlayerToLobbyAs"};
    RpcMethod<void(std::string playerId)> SetLobbyOwner{this, "setLobbyOwner"};
    RpcMethod<void(schema::matchmaking::LobbyPlayerType playerType)> ChangeLobbyPlayerType{
        this, "changeLobbyPlayerType"};
    RpcMethod<std::vector<schema::player::Player>(std::string lobbyId)> GetLobbyMembers{this,
                                                                                        "getLobbyMembers"};
    RpcMethod<schema::matchmaking::Lobby(std::string name, schema::matchmaking::LobbyType lobbyType,
                                         int32_t maxMembers)>
        CreateLobby{this, "createLobby"};
    RpcMethod<void(schema::common::Dictionary data)> SetLobbyData{this, "setLobbyData"};
    RpcMethod<schema::matchmaking::GameServerDetails(std::string gameServerId)> GetGameServerDetails{
        this, "getGameServerDetails"};
    RpcMethod<void(schema::matchmaking::LobbyType lobbyType)> SetLobbyType{this, "setLobbyType"};
    RpcMethod<std::vector<schema::matchmaking::Lobby>(schema::matchmaking::LobbyDistanceFilter distanceFilter,
                                                      std::vector<schema::common::Filter> filters)>
        RequestLobbyList{this, "requestLobbyList"};
    RpcMethod<std::vector<schema::player::Player>(std::string gameServerId)> GetGameServerPlayers{
        this, "getGameServerPlayers"};
    RpcMethod<void(std::string gameServerId)> SetLobbyGameServer{this, "setLobbyGameServer"};
    RpcMethod<void(std::string name)> SetLobbyName{this, "setLobbyName"};
    // A limit may be left out.
    RpcMethod<std::vector<schema::common::GameServer>(std::string map, std::optional<uint8_t> freePlayerSlots,
                                                      std::optional<uint8_t> maxPlayers, bool withPassword)>
        RequestInternetServerList{this, "requestInternetServerList"};
    RpcMethod<schema::player::Player(std::string lobbyId)> GetLobbyOwner{this, "getLobbyOwner"};
    RpcMethod<void()> LeaveLobby{this, "leaveLobby"};
    RpcMethod<void(bool joinable)> SetLobbyJoinable{this, "setLobbyJoinable"};
    RpcMethod<void(std::string playerId, schema::matchmaking::LobbyPlayerType playerType)>
        ChangeLobbyOtherPlayerType{this, "changeLobbyOtherPlayerType"};
    RpcMethod<void(std::string message)> SendLobbyChatMsg{this, "sendLobbyChatMsg"};
    RpcMethod<void(std::string kickedPlayerId)> KickPlayerFromLobby{this, "kickPlayerFromLobby"};
    RpcMethod<void(std::string lobbyId)> RefuseInvitationToLobby{this, "refuseInvitationToLobby"};
    RpcMethod<void(int32_t maxMembers)> SetLobbyMaxMembers{this, "setLobbyMaxMembers"};
    RpcMethod<schema::matchmaking::Lobby(std::string name, schema::matchmaking::LobbyType lobbyType,
                                         int32_t maxMembers, int32_t maxSpectators)>
        CreateLobbyWithSpectators{this, "createLobbyWithSpectators"};
    RpcMethod<std::vector<schema::matchmaking::LobbyInvite>()> GetInvitesToLobby{this, "getInvitesToLobby"};
    RpcMethod<void(std::optional<schema::common::PhotonGame> photonGame)> SetLobbyPhotonGame{
        this, "setLobbyPhotonGame"};
    RpcMethod<schema::matchmaking::GameServerDetails(std::string lobbyId)> GetLobbyGameServer{
        this, "getLobbyGameServer"};
    RpcMethod<void(std::string revokedPlayerId)> RevokePlayerInvitationToLobby{
        this, "revokePlayerInvitationToLobby"};
    RpcMethod<void(std::vector<std::string> keys)> DeleteLobbyData{this, "deleteLobbyData"};
    RpcMethod<schema::matchmaking::Lobby(std::string lobbyId)> GetLobby{this, "getLobby"};
    RpcMethod<schema::matchmaking::Lobby(std::string lobbyId)> JoinLobby{this, "joinLobby"};
    RpcMethod<schema::common::PhotonGame(std::string lobbyId)> GetLobbyPhotonGame{this, "getLobbyPhotonGame"};
    RpcMethod<void(std::string invitedPlayerId)> InvitePlayerToLobby{this, "invitePlayerToLobby"};
    RpcMethod<void(int32_t maxSpectators)> SetLobbyMaxSpectators{this, "setLobbyMaxSpectators"};
};

}  // namespace game

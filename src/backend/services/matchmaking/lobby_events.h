#pragma once

#include "backend/services/matchmaking/orvex_lobby.h"

namespace game {

// What the events of OrvexMatchmakingService tell.

struct NewPlayerJoinedEventArgs {
    std::shared_ptr<OrvexFriend> JoinedPlayer;
};
struct NewSpectatorJoinedEventArgs {
    std::shared_ptr<OrvexFriend> JoinedPlayer;
};
struct LobbyPlayerTypeChangedEventArgs {
    std::string PlayerId;
    LobbyPlayerType PlayerType;
};
// Invitation events are equal when the same player is invited.
struct NewPlayerInvitedEventArgs {
    std::shared_ptr<OrvexFriend> InviteSender;
    std::shared_ptr<OrvexFriend> InvitedPlayer;
    bool operator==(const NewPlayerInvitedEventArgs& other) const {
        return *InvitedPlayer == *other.InvitedPlayer;
    }
};
struct NewSpectatorInvitedEventArgs {
    std::shared_ptr<OrvexFriend> InviteSender;
    std::shared_ptr<OrvexFriend> InvitedPlayer;
    bool operator==(const NewSpectatorInvitedEventArgs& other) const {
        return *InvitedPlayer == *other.InvitedPlayer;
    }
};
struct PlayerLeftEventArgs {
    std::shared_ptr<OrvexFriend> LeftPlayer;
};
struct PlayerKickedEventArgs {
    // None when they aren't in the lobby.
    std::shared_ptr<OrvexFriend> KickInitiator;
    std::shared_ptr<OrvexFriend> KickedPlayer;
};
struct PlayerRefusedEventArgs {
    // None when they have left. RefusedPlayer is none when the lobby knew of no invite.
    std::shared_ptr<OrvexFriend> InviteSenderPlayer;
    std::shared_ptr<OrvexFriend> RefusedPlayer;
};
struct PlayerRevokedEventArgs {
    // None when they have left. RevokedPlayer is none when the lobby knew of no invite.
    std::shared_ptr<OrvexFriend> InviteSender;
    std::shared_ptr<OrvexFriend> RevokedPlayer;
};
struct LobbyJoinedEventArgs {
    std::shared_ptr<OrvexLobby> LobbyJoined;
};
struct LobbyLeftEventArgs {
    // None when there was none.
    std::shared_ptr<OrvexLobby> LobbyLeft;
};
struct ReceivedInviteEventArgs {
    std::shared_ptr<const OrvexLobbyInvite> LobbyInvite;
};
struct LobbyNameChangedEventArgs {
    std::string Name;
};
struct LobbyJoinableChangedEventArgs {
    bool Joinable;
};
struct LobbyTypeChangedEventArgs {
    OrvexLobbyType LobbyType;
};
struct LobbyOwnerChangedEventArgs {
    std::shared_ptr<OrvexFriend> Owner;
};
struct LobbyMaxMembersChangedEventArgs {
    int32_t MaxMembers;
};
struct LobbyMaxSpectatorsChangedEventArgs {
    int32_t MaxSpectators;
};
struct LobbyDataChangedEventArgs {
    // The changes only; an empty value has taken its key away.
    std::map<std::string, std::string> LobbyData;
};
struct LobbyGameServerChangedEventArgs {
    // None when it was taken away.
    std::shared_ptr<const OrvexGameServer> GameServer;
};
struct LobbyPhotonGameChangedEventArgs {
    // None when it was taken away.
    std::shared_ptr<const OrvexPhotonGame> PhotonGame;
};
struct LobbyChatMessageEventArgs {
    OrvexLobbyMessage LobbyMessage;
};

}  // namespace game

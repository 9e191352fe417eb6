#pragma once

#include <any>
#include <cstdint>
#include <vector>

#include "engine/base/ref.h"
#include "engine/text/enum_names.h"
#include "room/room_options.h"
#include "room/room_player.h"

namespace game {

class RoomView;

// Where a call, a state or an instantiation comes from.
struct RoomMessageInfo {
    // Nobody when they have left.
    RoomPlayer sender;
    // The hub's clock when the message passed it, in milliseconds.
    uint32_t timestamp = 0;
    Ref<RoomView> view;
    // The sender's number, also when they have left.
    int senderNumber = 0;
    // Whether the sender was the master when the hub passed the message on.
    bool isFromMaster = false;
    // Whether the message was sent before this client came, or came back, into the room.
    bool isReplay = false;
    // For a call, the sender's team and the state of the match, as they were when the hub passed it on. 0 for
    // none.
    uint8_t senderTeam = 0;
    uint8_t gameState = 0;

    // The timestamp in seconds, as RoomClient::Time gives them.
    double Time() const { return timestamp / 1000.0; }
};

// The callbacks of the room service, with the types of their arguments.
enum class RoomCallback : uint8_t {
    ConnectedToService = 0,  // not yet usable
    LeftRoom = 1,
    MasterSwitched = 2,    // RoomPlayer
    CreateRoomFailed = 3,  // int16_t code, std::string text
    JoinRoomFailed = 4,    // int16_t code, std::string text
    CreatedRoom = 5,
    JoinedLobby = 6,
    LeftLobby = 7,
    Disconnected = 8,
    ConnectionFailed = 9,  // DisconnectCause
    FailedToConnect = 10,  // DisconnectCause
    RoomListUpdated = 11,
    JoinedRoom = 12,
    PlayerEntered = 13,     // RoomPlayer
    PlayerLeft = 14,        // RoomPlayer
    RandomJoinFailed = 15,  // int16_t code, std::string text
    ConnectedToMaster = 16,
    StreamSerialised = 17,    // never raised: see RoomStreamer
    ObjectInstantiated = 18,  // RoomMessageInfo; goes to the components of that object only
    UserLimitReached = 19,
    RoomPropertiesChanged = 20,    // RoomTable of changes
    PlayerPropertiesChanged = 21,  // RoomPlayer, RoomTable of changes
    FriendListUpdated = 22,
    AuthenticationFailed = 23,
    AuthenticationAnswered = 24,
    WebCallAnswered = 25,
    OwnershipRequested = 26,
    LobbyStatisticsUpdated = 27,
    PlayerActivityChanged = 28,  // RoomPlayer
    OwnershipTransferred = 29,
};
#define NAMED(name) {#name, RoomCallback::name}
ENUM_NAMES(RoomCallback, NAMED(ConnectedToService), NAMED(LeftRoom), NAMED(MasterSwitched),
           NAMED(CreateRoomFailed), NAMED(JoinRoomFailed), NAMED(CreatedRoom), NAMED(JoinedLobby),
           NAMED(LeftLobby), NAMED(Disconnected), NAMED(ConnectionFailed), NAMED(FailedToConnect),
           NAMED(RoomListUpdated), NAMED(JoinedRoom), NAMED(PlayerEntered), NAMED(PlayerLeft),
           NAMED(RandomJoinFailed), NAMED(ConnectedToMaster), NAMED(StreamSerialised),
           NAMED(ObjectInstantiated), NAMED(UserLimitReached), NAMED(RoomPropertiesChanged),
           NAMED(PlayerPropertiesChanged), NAMED(FriendListUpdated), NAMED(AuthenticationFailed),
           NAMED(AuthenticationAnswered), NAMED(WebCallAnswered), NAMED(OwnershipRequested),
           NAMED(LobbyStatisticsUpdated), NAMED(PlayerActivityChanged), NAMED(OwnershipTransferred));
#undef NAMED

using RoomArguments = std::vector<std::any>;

// Hears the callbacks of the room service, each by an operation of its own.
class RoomListener {
public:
    virtual ~RoomListener() = default;

    virtual void OnConnectedToService() {}
    virtual void OnLeftRoom() {}
    virtual void OnMasterSwitched(const RoomPlayer& master) {}
    virtual void OnCreateRoomFailed(int16_t code, const std::string& text) {}
    virtual void OnJoinRoomFailed(int16_t code, const std::string& text) {}
    virtual void OnCreatedRoom() {}
    virtual void OnJoinedLobby() {}
    virtual void OnLeftLobby() {}
    virtual void OnFailedToConnect(DisconnectCause cause) {}
    virtual void OnConnectionFailed(DisconnectCause cause) {}
    virtual void OnDisconnected() {}
    // The component's own object came into the room; its view has its id, owner and data.
    virtual void OnObjectInstantiated(const RoomMessageInfo& info) {}
    virtual void OnRoomListUpdated() {}
    virtual void OnJoinedRoom() {}
    virtual void OnPlayerEntered(const RoomPlayer& player) {}
    virtual void OnPlayerLeft(const RoomPlayer& player) {}
    virtual void OnRandomJoinFailed(int16_t code, const std::string& text) {}
    virtual void OnConnectedToMaster() {}
    virtual void OnUserLimitReached() {}
    virtual void OnRoomPropertiesChanged(const RoomTable& changes) {}
    virtual void OnPlayerPropertiesChanged(const RoomPlayer& player, const RoomTable& changes) {}
    virtual void OnFriendListUpdated() {}
    virtual void OnAuthenticationFailed(const std::string& text) {}
    virtual void OnAuthenticationAnswered(const RoomTable& answer) {}
    virtual void OnWebCallAnswered(const std::any& response) {}
    virtual void OnOwnershipRequested(const RoomArguments& arguments) {}
    virtual void OnLobbyStatisticsUpdated() {}
    virtual void OnPlayerActivityChanged(const RoomPlayer& player) {}
    virtual void OnOwnershipTransferred(const RoomArguments& arguments) {}
};

}  // namespace game

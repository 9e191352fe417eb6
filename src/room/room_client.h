#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "engine/text/enum_names.h"
#include "room/room.h"
#include "room/room_callbacks.h"
#include "room/room_options.h"
#include "room/server_clock.h"

namespace game {

class LocalNetwork;
class RoomObjects;
class RoomReader;
class RoomWriter;
enum class ToClient : uint8_t;

enum class RoomPeerState : uint8_t { Disconnected, Connecting, Connected, Disconnecting, Initialising };
ENUM_NAMES(RoomPeerState, {"Disconnected", RoomPeerState::Disconnected},
           {"Connecting", RoomPeerState::Connecting}, {"Connected", RoomPeerState::Connected},
           {"Disconnecting", RoomPeerState::Disconnecting}, {"Initialising", RoomPeerState::Initialising});

enum class RoomServer : uint8_t { Name, Master, Game };
ENUM_NAMES(RoomServer, {"Name", RoomServer::Name}, {"Master", RoomServer::Master},
           {"Game", RoomServer::Game});

// An event of a code of the game's own.
struct RoomEvent {
    uint8_t code;
    const RoomValue& content;
    // Nobody when the hub itself speaks, or when the player has left.
    RoomPlayer sender;
    bool isFromHub;
};

// The client's end of the room service; each client of a process has its own. Main thread only.
//
// A request answers at once whether it was sent. How it ends is told later by a callback, always: also when
// the connection dies on the way. Nothing here waits.
class RoomClient {
public:
    static constexpr int defaultPort = 5055;

    static RoomClient& Current();

    RoomClient();
    ~RoomClient();
    RoomClient(const RoomClient&) = delete;

    // --- driving it ---

    // Has the frame loop of this client call Receive and Send.
    void RunInLoop();
    // Delivers what has arrived: callbacks, calls and states, one after the other.
    void Receive();
    // Writes the states that are due and sends what is queued, each at its rate.
    void Send();
    // Sends what is queued at once.
    void SendNow();
    // What is queued in this frame goes out at its end, whatever the rate.
    void Hurry() { isUrgent = true; }

    // Whether messages are delivered. While they aren't, messages and callbacks wait in their order, from the
    // very next one on; states that arrive are lost. Sending, the connection itself and the callbacks of own
    // property changes go on.
    bool IsQueueRunning() const { return isQueueRunning; }
    void SetQueueRunning(bool value) { isQueueRunning = value; }

    // How often per second packets, and states, are sent; 15 at first.
    void SetSendRate(int value) { sendRate = value; }
    void SetSerialisationRate(int value) { serialisationRate = value; }
    // Milliseconds without a sign of the server after which the connection counts as lost; 15000 at first.
    void SetDisconnectTimeout(int value) { disconnectTimeout = uint32_t(value); }

    // Addresses that begin with "local:" lead to hubs of this network; the client is known there by the given
    // name. All others are hosts that are reached over UDP.
    void SetLocalNetwork(LocalNetwork* network, std::string name);

    // --- requests: false when refused ---

    // Connects to a server. Refused unless disconnected. Ends with ConnectedToMaster or FailedToConnect.
    // Turns the message queue on.
    bool Connect(const std::string& address, int port, const std::string& applicationId,
                 const std::string& version);
    // Connects to the address of SetSettings.
    bool ConnectUsingSettings(const std::string& version);
    void SetSettings(std::string address, int port, std::string applicationId);
    // Ends the connection. Never refused. Ends with Disconnected. Others see the player as inactive for their
    // time to live.
    void Disconnect();

    // Requests for a room need a connection that is in no room and has no other such request under way. They
    // end with JoinedRoom, with the refusal of their kind, or with ConnectionFailed.
    bool CreateRoom(const std::string& name, const RoomOptions& options, const RoomLobby& lobby = {},
                    const std::vector<std::string>& expectedUsers = {});
    bool JoinOrCreateRoom(const std::string& name, const RoomOptions& options, const RoomLobby& lobby = {});
    bool JoinRandomRoom(const RandomRoomRequest& request);
    bool JoinRoom(const std::string& name, const std::vector<std::string>& expectedUsers = {});

    // Leaves the room. Refused without a connection. Ends with ConnectedToMaster, after LeftRoom, or with
    // ConnectionFailed.
    bool LeaveRoom(bool becomeInactive);
    // Comes back into the last room as the same player. Refused unless disconnected and there is such a room.
    // Ends with JoinedRoom, JoinRoomFailed, FailedToConnect or ConnectionFailed. Turns the message queue on.
    bool ReconnectAndRejoin();
    // Enters the default lobby. Ends with JoinedLobby.
    bool JoinDefaultLobby();

    // --- state ---

    RoomPeerState PeerState() const { return peerState; }
    RoomServer Server() const;
    // The server's address; a placeholder text without a connection. Server and ServerAddress still tell of
    // the lost connection while its callbacks are raised.
    std::string ServerAddress() const;

    bool IsInRoom() const { return room != nullptr && !isLeaving && !isRoomLost; }
    // The room that the client is in; null outside of one.
    std::shared_ptr<Room> CurrentRoom() const { return IsInRoom() ? room : nullptr; }
    bool IsMaster() const;
    // The players of the room; empty outside of one.
    std::vector<RoomPlayer> Players() const;
    // The local player is always there; the number is 0 outside of a room.
    RoomPlayer LocalPlayer() const { return localPlayer; }
    void SetNickname(const std::string& value);
    // The id that names this client to the service from the next connection on.
    const std::string& UserId() const { return userId; }
    void SetUserId(std::string value) { userId = std::move(value); }

    int PlayersOnMaster() const { return playersOnMaster; }
    int PlayersInRooms() const { return playersInRooms; }
    // Milliseconds.
    int RoundTripTime() const { return int(clock.RoundTrip()); }
    // The hub's clock, which is the same on all clients: milliseconds, and the same in seconds.
    uint32_t Timestamp() const { return clock.Time(Now()); }
    double Time() const { return Timestamp() / 1000.0; }
    // Measures the hub's clock anew. Without a connection it does nothing.
    void FetchServerTime();

    // --- in a room ---

    RoomObjects& Objects() { return *objects; }
    // Leaves and joins groups in one request.
    void ChangeGroups(const std::vector<uint8_t>& leave, const std::vector<uint8_t>& join);
    // Sends an event to all others in the room.
    void RaiseEvent(uint8_t code, const RoomValue& content);

    // --- what it tells ---

    // Every callback but ObjectInstantiated. What a listener throws is logged.
    Event<RoomCallback, const RoomArguments&> Callbacks;
    Event<const RoomEvent&> EventRaised;
    // Raises a callback for changes of local copies that others shall hear of as if they had come from the
    // room.
    void RaiseCallback(RoomCallback callback, const RoomArguments& arguments = {});

private:
    friend class Room;
    friend class RoomObjects;
    friend class RoomPlayer;
    friend class RoomView;
    struct Connection;

    enum class Request : uint8_t { None, Connect, Rejoin, Create, JoinRandom, Join };
    struct ServerPlace {
        std::string address;
        int port = 0;
        std::string applicationId;
        std::string version;
    };
    // What it takes to come back.
    struct LastRoom {
        ServerPlace place;
        std::string name;
        uint64_t key = 0;
    };
    // A changed key that the hub hasn't put in order yet. Target 0 is the room.
    struct PendingWrite {
        uint32_t number;
        int target;
        RoomKey key;
    };

    uint32_t Now() const;
    void Open(const ServerPlace& place, Request why);
    void Close(DisconnectCause cause);
    void LoseRoom();
    bool IsReady() const;
    // Queues a message; false, with a line in the log, when it is too long.
    bool Queue(std::span<const uint8_t> message);
    // Queues a message of a room, if that is still the current one.
    void QueueFrom(const Room& sender, std::span<const uint8_t> message);
    bool SendCreate(const std::string& name, bool joinIfExists, const RoomOptions& options,
                    const RoomLobby& lobby, const std::vector<std::string>& expectedUsers);
    bool SendRequest(Request kind, std::span<const uint8_t> message);
    void WriteEntry(RoomWriter& message, std::string_view roomName) const;
    void Login();
    void AskClock();

    void ReceivePackets();
    void Deliver(std::span<const uint8_t> message, int sender);
    void OnUnreliable(RoomReader packet);
    // Handlers of messages are false when the message makes no sense.
    bool Handle(RoomReader& message);
    bool OnWelcome(RoomReader& message);
    bool OnRequestFailed(RoomReader& message);
    bool OnJoined(RoomReader& message);
    bool OnLeft();
    bool OnRoomMessage(ToClient kind, RoomReader& message);
    static RoomPlayer ReadPlayer(RoomReader& message);
    // Merges changes of a player's whole table, in which the nickname has a key of its own.
    static void MergeWhole(const RoomPlayer& player, RoomTable changes);

    void SetProperties(const RoomPlayer& player, const RoomTable& changes);
    void SetProperties(Room& changed, const RoomTable& changes);
    void SendProperties(int target, const RoomTable& changes);
    bool IsSettled(const Room& asked, const RoomKey& key) const;
    // The changes without keys that own later writes will replace.
    RoomTable WithoutPending(int target, RoomTable changes) const;

    LocalNetwork* localNetwork = nullptr;
    std::string localName;
    bool isLocal = false;
    bool runsInLoop = false;

    std::unique_ptr<Connection> connection;
    // The lost connection while its last callbacks are raised.
    std::unique_ptr<Connection> closing;
    RoomPeerState peerState = RoomPeerState::Disconnected;
    Request request = Request::None;
    bool isQueueRunning = true;
    bool wantsDisconnect = false;
    bool isLeaving = false;
    // The connection is gone; its callbacks still wait for the queue.
    bool isRoomLost = false;

    int sendRate = 15;
    int serialisationRate = 15;
    bool isUrgent = false;
    uint32_t disconnectTimeout = 15000;
    ServerPlace settings{"127.0.0.1", defaultPort, {}, {}};

    ServerClock clock;
    int playersOnMaster = 0;
    int playersInRooms = 0;

    std::string userId;
    RoomPlayer localPlayer;
    std::shared_ptr<Room> room;
    LastRoom lastRoom;
    // The players of the room that was lost, as other code has kept them.
    std::vector<RoomPlayer> lastPlayers;
    // The local player's own changes that may not have arrived there. They are sent again after a rejoin.
    RoomTable lostWrites;
    std::vector<PendingWrite> pendingWrites;
    uint32_t lastWrite = 0;
    std::unique_ptr<RoomObjects> objects;
};

}  // namespace game

#include "room/room_client.h"

#include <algorithm>
#include <chrono>
#include <deque>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/text/utf.h"
#include "room/local_network.h"
#include "room/property_types.h"
#include "room/room_objects.h"
#include "room/room_protocol.h"
#include "room/udp_link.h"

namespace game {

namespace {

constinit ClientLocal<RoomClient> current;

constexpr const char* tag = "RoomClient";
constexpr std::string_view localPrefix = "local:";
// Milliseconds that a server may take to answer at all.
constexpr uint32_t connectTimeout = 5000;
// Times per second that the hub is asked for its clock.
constexpr int clockRate = 1;
// Messages of one player that are delivered in one frame. The next one waits for the next frame, with all
// that follows, so that the order stays. Nobody has so much to say, unless they were away for long or mean
// harm.
constexpr int mostInFrame = 50;

// Tells when it is time again, a number of times per second.
class Ticker {
public:
    void Start(uint32_t now) {
        start = now;
        done = 0;
    }
    bool IsDue(uint32_t now, int rate) {
        const uint64_t tick = uint64_t(now - start) * uint64_t(rate) / 1000;
        const bool isDue = tick != done;
        done = tick;
        return isDue;
    }

private:
    uint32_t start = 0;
    uint64_t done = 0;
};

uint32_t SteadyMilliseconds() {
    const auto now = std::chrono::steady_clock::now().time_since_epoch();
    return uint32_t(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

// What one listener throws costs the others nothing.
template <class... Args, class... Given>
void Tell(const Event<Args...>& event, const Given&... given) {
    for (const auto& listener : event.Listeners()) {
        try {
            listener(given...);
        } catch (...) {
            Log::Unhandled(tag, std::current_exception());
        }
    }
}

// The number of the player who is behind a message, -1 for the master. 0 when it is the hub, or costs little.
int SenderOf(std::span<const uint8_t> message) {
    RoomReader reader(message);
    switch (ToClient(reader.Byte())) {
        case ToClient::Instantiated:
        case ToClient::Called:
        case ToClient::CalledByMaster:
            reader.Fixed();
            return reader.Int();
        case ToClient::EventRaised:
        case ToClient::PlayerProperties:
            return reader.Int();
        case ToClient::RoomProperties:
            return -1;
        default:
            return 0;
    }
}

void WriteLobby(RoomWriter& message, const RoomLobby& lobby) {
    message.Text(lobby.name);
    message.Bool(lobby.kind == RoomLobby::Kind::Sql);
}

}  // namespace

struct RoomClient::Connection {
    std::unique_ptr<RoomLink> link;
    ServerPlace place;
    RoomServer server = RoomServer::Master;
    // Messages that wait for the queue to run.
    std::deque<std::vector<uint8_t>> waiting;
    std::vector<uint8_t> packet;
    RoomOutbox outbox;
    Ticker sendTicker;
    Ticker serialisationTicker;
    Ticker clockTicker;
    uint32_t loginTime = 0;
    bool isWelcome = false;
    // Why the hub sends the client away.
    DisconnectCause refusal = DisconnectCause::None;
    // Who sent the messages that were delivered in this frame.
    std::vector<int> delivered;
};

RoomClient& RoomClient::Current() {
    return *current;
}

RoomClient::RoomClient()
    : localPlayer(std::make_shared<RoomPlayer::State>()), objects(std::make_unique<RoomObjects>(*this)) {
    localPlayer.state->isLocal = true;
}

RoomClient::~RoomClient() {
    if (!connection || !connection->isWelcome) return;
    // The others would take them for present, and a master for the one who leads the match, until a time-out.
    // Nobody can come back to this place: what they would need for it goes with the client.
    if (!LeaveRoom(false)) SendNow();
    connection->link->Finish();
}

// --- driving it ---

void RoomClient::RunInLoop() {
    if (runsInLoop) return;
    runsInLoop = true;
    Loop::Add(FramePhase::RoomReceive, [this] { Receive(); });
    Loop::Add(FramePhase::RoomSend, [this] { Send(); });
}

void RoomClient::SetLocalNetwork(LocalNetwork* network, std::string name) {
    localNetwork = network;
    localName = std::move(name);
}

uint32_t RoomClient::Now() const {
    return isLocal && localNetwork ? localNetwork->Now() : SteadyMilliseconds();
}

void RoomClient::Receive() {
    if (wantsDisconnect) {
        if (isQueueRunning) Close(DisconnectCause::ClosedByClient);
        return;
    }
    if (!connection) return;
    RoomLink& link = *connection->link;
    const RoomLink::State before = link.GetState();
    if (before == RoomLink::State::Open && peerState == RoomPeerState::Connecting) Login();
    ReceivePackets();

    const bool isOpening = before == RoomLink::State::Opening;
    const bool isLost = link.GetState() == RoomLink::State::Closed ||
                        link.Silence() > (isOpening ? connectTimeout : disconnectTimeout);
    // At once, also while callbacks wait: whoever loads a level must not go on into a match that is gone.
    isRoomLost = isLost && room;
    // Whatever ends the connection comes after all that has arrived on it.
    if (wantsDisconnect || !isQueueRunning || !connection->waiting.empty()) return;
    if (connection->refusal != DisconnectCause::None) {
        Close(connection->refusal);
    } else if (link.GetState() == RoomLink::State::Closed) {
        Close(isOpening || !connection->isWelcome ? DisconnectCause::Unreachable
                                                  : DisconnectCause::ClosedByServer);
    } else if (isLost) {
        Close(isOpening ? DisconnectCause::Unreachable : DisconnectCause::TimedOut);
    }
}

void RoomClient::Send() {
    if (!connection || !connection->isWelcome) return;
    const uint32_t now = Now();
    // In one packet with the states, which are due as well.
    const bool isAsking = connection->clockTicker.IsDue(now, clockRate);
    if (isAsking) AskClock();
    if (connection->serialisationTicker.IsDue(now, serialisationRate) && IsInRoom()) {
        objects->WriteStates(connection->outbox, *connection->link);
    }
    const bool isDue = connection->sendTicker.IsDue(now, sendRate);
    if (std::exchange(isUrgent, false) || isDue || isAsking) SendNow();
}

void RoomClient::SendNow() {
    if (connection) connection->outbox.Flush(*connection->link);
}

// --- connecting ---

void RoomClient::SetSettings(std::string address, int port, std::string applicationId) {
    settings = {std::move(address), port, std::move(applicationId), {}};
}

bool RoomClient::Connect(const std::string& address, int port, const std::string& applicationId,
                         const std::string& version) {
    if (peerState != RoomPeerState::Disconnected) return false;
    // Nobody could hear how it ends.
    isQueueRunning = true;
    Open({address, port, applicationId, version}, Request::Connect);
    return true;
}

bool RoomClient::ConnectUsingSettings(const std::string& version) {
    return Connect(settings.address, settings.port, settings.applicationId, version);
}

bool RoomClient::ReconnectAndRejoin() {
    if (peerState != RoomPeerState::Disconnected || lastRoom.name.empty()) return false;
    isQueueRunning = true;
    Open(lastRoom.place, Request::Rejoin);
    return true;
}

void RoomClient::Open(const ServerPlace& place, Request why) {
    isLocal = localNetwork && place.address.starts_with(localPrefix);
    connection = std::make_unique<Connection>();
    connection->place = place;
    if (isLocal) {
        connection->link = localNetwork->Connect(place.address.substr(localPrefix.size()), localName);
    } else {
        connection->link = OpenUdpLink(place.address, place.port);
    }
    connection->server = why == Request::Rejoin ? RoomServer::Game : RoomServer::Master;
    request = why;
    peerState = RoomPeerState::Connecting;
}

void RoomClient::Login() {
    peerState = RoomPeerState::Initialising;
    const uint32_t now = Now();
    connection->loginTime = now;
    connection->sendTicker.Start(now);
    connection->serialisationTicker.Start(now);
    connection->clockTicker.Start(now);
    RoomMessage login(ToHub::Login);
    login.Byte(roomProtocolVersion);
    login.Text(connection->place.applicationId);
    login.Text(connection->place.version);
    login.Text(userId);
    connection->outbox.Add(*connection->link, login);
    SendNow();
}

void RoomClient::Disconnect() {
    wantsDisconnect = true;
    peerState = RoomPeerState::Disconnecting;
}

void RoomClient::Close(DisconnectCause cause) {
    const bool wasAsked = wantsDisconnect;
    const bool wasWelcome = connection && connection->isWelcome;
    const bool wasWaiting = request != Request::None || isLeaving;
    const bool wasConnecting = request == Request::Connect || (request == Request::Rejoin && !wasWelcome);

    if (wasWelcome) SendNow();
    closing = std::move(connection);
    if (closing) closing->link = nullptr;
    wantsDisconnect = false;
    request = Request::None;
    peerState = RoomPeerState::Disconnected;
    LoseRoom();

    if (wasConnecting) {
        RaiseCallback(RoomCallback::FailedToConnect, {cause});
    } else if (closing && (wasWaiting || !wasAsked)) {
        RaiseCallback(RoomCallback::ConnectionFailed, {cause});
    }
    if (wasAsked || wasWelcome) RaiseCallback(RoomCallback::Disconnected);
    closing = nullptr;
}

void RoomClient::LoseRoom() {
    if (room) {
        lastPlayers = room->players;
        lostWrites = {};
        for (const PendingWrite& write : pendingWrites) {
            if (write.target != localPlayer.Number()) continue;
            const RoomEntry* own = localPlayer.Properties().FindEntry(write.key);
            // None removes the key.
            lostWrites.Set(write.key, own ? own->value : RoomValue());
        }
    }
    room = nullptr;
    isRoomLost = false;
    isLeaving = false;
    pendingWrites.clear();
    objects->Leave();
    if (localPlayer.Number() == 0) return;
    // Whoever kept the player of that room goes on reading it.
    localPlayer = RoomPlayer(std::make_shared<RoomPlayer::State>(localPlayer.Get()));
    localPlayer.state->number = 0;
}

RoomServer RoomClient::Server() const {
    const Connection* about = closing ? closing.get() : connection.get();
    return about ? about->server : RoomServer::Master;
}

std::string RoomClient::ServerAddress() const {
    const Connection* about = closing ? closing.get() : connection.get();
    return about ? about->place.address + ":" + std::to_string(about->place.port) : "<not connected>";
}

void RoomClient::AskClock() {
    RoomMessage question(UnreliablePacket::Clock);
    question.Fixed(Now());
    connection->link->Send(question, false);
}

void RoomClient::FetchServerTime() {
    if (!connection || !connection->isWelcome) return;
    clock.Refresh();
    AskClock();
    connection->link->Flush();
}

// --- requests ---

bool RoomClient::IsReady() const {
    return peerState == RoomPeerState::Connected && request == Request::None && !room && !isLeaving;
}

bool RoomClient::Queue(std::span<const uint8_t> message) {
    if (message.size() > MaxLength(ToHub(message[0]))) {
        Log::Error(tag, "A message of " + std::to_string(message.size()) + " bytes is too long to be sent");
        return false;
    }
    connection->outbox.Add(*connection->link, message);
    return true;
}

void RoomClient::QueueFrom(const Room& sender, std::span<const uint8_t> message) {
    if (IsInRoom() && room.get() == &sender) Queue(message);
}

bool RoomClient::SendRequest(Request kind, std::span<const uint8_t> message) {
    if (!Queue(message)) return false;
    request = kind;
    SendNow();
    return true;
}

void RoomClient::WriteEntry(RoomWriter& message, std::string_view roomName) const {
    message.Table(localPlayer.AllProperties());
    message.Fixed(lastRoom.name == roomName ? lastRoom.key : uint64_t(0));
}

bool RoomClient::CreateRoom(const std::string& name, const RoomOptions& options, const RoomLobby& lobby,
                            const std::vector<std::string>& expectedUsers) {
    return SendCreate(name, false, options, lobby, expectedUsers);
}

bool RoomClient::JoinOrCreateRoom(const std::string& name, const RoomOptions& options,
                                  const RoomLobby& lobby) {
    return SendCreate(name, true, options, lobby, {});
}

bool RoomClient::SendCreate(const std::string& name, bool joinIfExists, const RoomOptions& options,
                            const RoomLobby& lobby, const std::vector<std::string>& expectedUsers) {
    if (!IsReady()) return false;
    RoomMessage message(ToHub::CreateRoom);
    message.Text(name);
    message.Bool(joinIfExists);
    message.Bool(options.isVisible);
    message.Byte(options.maxPlayers);
    message.Number(options.playerTimeToLive);
    message.Number(options.emptyRoomTimeToLive);
    message.Bool(options.publishUserIds);
    message.Table(options.properties);
    message.Texts(options.listedProperties);
    WriteLobby(message, lobby);
    message.Texts(expectedUsers);
    WriteEntry(message, name);
    return SendRequest(Request::Create, message);
}

bool RoomClient::JoinRandomRoom(const RandomRoomRequest& wanted) {
    if (!IsReady()) return false;
    RoomMessage message(ToHub::JoinRandomRoom);
    message.Table(wanted.properties);
    message.Byte(wanted.maxPlayers);
    message.Byte(uint8_t(wanted.matching));
    WriteLobby(message, wanted.lobby);
    message.Text(wanted.filter);
    message.Texts(wanted.expectedUsers);
    WriteEntry(message, lastRoom.name);
    return SendRequest(Request::JoinRandom, message);
}

bool RoomClient::JoinRoom(const std::string& name, const std::vector<std::string>& expectedUsers) {
    if (!IsReady() || name.empty()) return false;
    RoomMessage message(ToHub::JoinRoom);
    message.Text(name);
    message.Texts(expectedUsers);
    WriteEntry(message, name);
    return SendRequest(Request::Join, message);
}

bool RoomClient::LeaveRoom(bool becomeInactive) {
    if (peerState != RoomPeerState::Connected || isLeaving) return false;
    RoomMessage message(ToHub::LeaveRoom);
    message.Bool(becomeInactive && room && room->keepsInactivePlayers);
    Queue(message);
    SendNow();
    isLeaving = true;
    return true;
}

bool RoomClient::JoinDefaultLobby() {
    if (!IsReady()) return false;
    Queue(RoomMessage(ToHub::JoinLobby));
    SendNow();
    return true;
}

// --- receiving ---

void RoomClient::ReceivePackets() {
    Connection& from = *connection;
    from.delivered.clear();
    const auto mayDeliver = [&](int sender) {
        return isQueueRunning && !wantsDisconnect &&
               (sender == 0 || objects->HasReplays() ||
                std::ranges::count(from.delivered, sender) < mostInFrame);
    };
    while (!from.waiting.empty()) {
        const int sender = SenderOf(from.waiting.front());
        if (!mayDeliver(sender)) break;
        const std::vector<uint8_t> message = std::move(from.waiting.front());
        from.waiting.pop_front();
        Deliver(message, sender);
    }
    bool reliable;
    while (from.link->Receive(from.packet, reliable)) {
        if (!reliable) {
            OnUnreliable(RoomReader(from.packet));
            continue;
        }
        std::span<const uint8_t> rest = from.packet;
        while (!rest.empty()) {
            const std::span<const uint8_t> message = NextMessage(rest, maxMessageDown);
            if (message.empty()) {
                Log::Warning(tag, "Dropped a bad packet");
                break;
            }
            const int sender = SenderOf(message);
            // The switch may have gone off inside the last message: the very next one waits.
            if (from.waiting.empty() && mayDeliver(sender)) {
                Deliver(message, sender);
            } else {
                from.waiting.emplace_back(message.begin(), message.end());
            }
        }
    }
}

void RoomClient::Deliver(std::span<const uint8_t> message, int sender) {
    connection->delivered.push_back(sender);
    RoomReader reader(message);
    if (!Handle(reader)) Log::Warning(tag, "Dropped a bad message of kind " + std::to_string(message[0]));
}

void RoomClient::OnUnreliable(RoomReader packet) {
    const UnreliablePacket kind = UnreliablePacket(packet.Byte());
    if (kind == UnreliablePacket::Clock) {
        const uint32_t askedAt = packet.Fixed();
        const uint32_t serverTime = packet.Fixed();
        const uint32_t onMaster = packet.Number();
        const uint32_t inRooms = packet.Number();
        if (!packet.Done() || !connection->isWelcome) return;
        clock.OnAnswer(askedAt, serverTime, Now());
        playersOnMaster = int(onMaster);
        playersInRooms = int(inRooms);
    } else if (kind == UnreliablePacket::States) {
        while (!packet.AtEnd()) {
            const int view = int(packet.Number());
            const uint16_t time = packet.Short();
            const std::span<const uint8_t> values = packet.Bytes();
            if (!packet.Ok()) break;
            // A state is worth something only at its time: what comes while the queue is off is as good as
            // lost.
            if (!isQueueRunning || !IsInRoom()) return;
            const uint32_t now = Timestamp();
            objects->OnState(view, now + uint32_t(int16_t(uint16_t(time - now))), values);
        }
    }
}

bool RoomClient::Handle(RoomReader& message) {
    const ToClient kind = ToClient(message.Byte());
    switch (kind) {
        case ToClient::Welcome:
            return OnWelcome(message);
        case ToClient::Refused: {
            const DisconnectCause cause = DisconnectCause(message.Short());
            if (!message.Done() || connection->isWelcome || cause == DisconnectCause::None) return false;
            connection->refusal = cause;
            if (cause == DisconnectCause::ServerUserLimit) RaiseCallback(RoomCallback::UserLimitReached);
            return true;
        }
        case ToClient::LobbyJoined:
            if (!message.Done() || !connection->isWelcome) return false;
            RaiseCallback(RoomCallback::JoinedLobby);
            return true;
        case ToClient::RequestFailed:
            return OnRequestFailed(message);
        case ToClient::Joined:
            return OnJoined(message);
        case ToClient::Left:
            return message.Done() && OnLeft();
        default:
            return room && OnRoomMessage(kind, message);
    }
}

bool RoomClient::OnWelcome(RoomReader& message) {
    const uint32_t serverTime = message.Fixed();
    const uint32_t onMaster = message.Number();
    const uint32_t inRooms = message.Number();
    if (!message.Done() || connection->isWelcome || peerState != RoomPeerState::Initialising) return false;
    connection->isWelcome = true;
    clock.Start(connection->loginTime, serverTime, Now());
    playersOnMaster = int(onMaster);
    playersInRooms = int(inRooms);
    AskClock();
    connection->link->Flush();
    RaiseCallback(RoomCallback::ConnectedToService);
    if (wantsDisconnect) return true;
    peerState = RoomPeerState::Connected;
    if (request == Request::Rejoin) {
        RoomMessage rejoin(ToHub::RejoinRoom);
        rejoin.Text(lastRoom.name);
        rejoin.Fixed(lastRoom.key);
        Queue(rejoin);
        SendNow();
    } else {
        request = Request::None;
        RaiseCallback(RoomCallback::ConnectedToMaster);
    }
    return true;
}

bool RoomClient::OnRequestFailed(RoomReader& message) {
    const ToHub failed = ToHub(message.Byte());
    const int16_t code = int16_t(message.Short());
    const std::string text(message.Text());
    if (!message.Done() || room || request == Request::None || request == Request::Connect) return false;
    RoomCallback callback = RoomCallback::JoinRoomFailed;
    if (failed == ToHub::CreateRoom) callback = RoomCallback::CreateRoomFailed;
    if (failed == ToHub::JoinRandomRoom) callback = RoomCallback::RandomJoinFailed;
    request = Request::None;
    connection->server = RoomServer::Master;
    RaiseCallback(callback, {code, text});
    return true;
}

RoomPlayer RoomClient::ReadPlayer(RoomReader& message) {
    const int number = message.Int();
    const bool isActive = message.Bool();
    const std::string id(message.Text());
    RoomPlayer player = RoomPlayer::Detached(number, RoomTable(), false);
    player.state->isInactive = !isActive;
    player.state->userId = id;
    MergeWhole(player, PlayerPropertyTypes::Accept(message.Table()));
    if (number <= 0) message.Fail();
    return player;
}

bool RoomClient::OnJoined(RoomReader& message) {
    auto joined = std::make_shared<Room>();
    const bool isCreated = message.Bool();
    const int number = message.Int();
    const uint64_t key = message.Fixed64();
    joined->name = message.Text();
    joined->maxPlayers = message.Byte();
    joined->isVisible = message.Bool();
    joined->keepsInactivePlayers = message.Bool();
    joined->expectedUsers = message.Texts(1000, 1000);
    joined->master = message.Int();
    const int lastRoomObject = message.Int();
    joined->properties.Merge(RoomPropertyTypes::Accept(message.Table()));
    const uint32_t playerCount = message.Number();
    for (uint32_t i = 0; message.Ok() && i < playerCount; ++i) joined->players.push_back(ReadPlayer(message));
    const uint32_t storedCount = message.Number();
    if (!message.Done() || !joined->FindPlayer(number) || room || request == Request::None ||
        request == Request::Connect)
        return false;
    // Whoever has kept a player from before a lost connection goes on with the same one.
    for (RoomPlayer& player : joined->players) {
        const auto known = std::find(lastPlayers.begin(), lastPlayers.end(), player);
        if (request != Request::Rejoin || known == lastPlayers.end()) continue;
        *known->state = std::move(*player.state);
        player = *known;
    }
    lastPlayers.clear();
    const RoomPlayer local = joined->FindPlayer(number);

    local.state->isLocal = true;
    local.state->userId = userId;
    joined->localPlayer = local;
    localPlayer = local;
    room = joined;
    const bool isRejoined = request == Request::Rejoin;
    request = Request::None;
    connection->server = RoomServer::Game;
    lastRoom = {connection->place, room->name, key};
    objects->SetLastRoomObject(lastRoomObject);
    objects->SetReplays(storedCount);
    if (isRejoined) {
        local.state->properties.Merge(lostWrites);
        SendProperties(number, lostWrites);
    }
    if (isCreated) RaiseCallback(RoomCallback::CreatedRoom);
    RaiseCallback(RoomCallback::JoinedRoom);
    return true;
}

bool RoomClient::OnLeft() {
    if (!isLeaving) return false;
    const bool wasInRoom = room != nullptr;
    LoseRoom();
    connection->server = RoomServer::Master;
    if (wasInRoom) RaiseCallback(RoomCallback::LeftRoom);
    RaiseCallback(RoomCallback::ConnectedToMaster);
    return true;
}

bool RoomClient::OnRoomMessage(ToClient kind, RoomReader& message) {
    // Callbacks may leave the room; what follows still works on it.
    const std::shared_ptr<Room> in = room;
    switch (kind) {
        case ToClient::PlayerEntered: {
            const RoomPlayer player = ReadPlayer(message);
            if (!message.Done() || in->FindPlayer(player.Number())) return false;
            in->players.push_back(player);
            RaiseCallback(RoomCallback::PlayerEntered, {player});
            return true;
        }
        case ToClient::PlayerLeft: {
            const RoomPlayer player = in->FindPlayer(message.Int());
            if (!message.Done() || !player || player.IsLocal()) return false;
            player.state->isInactive = true;
            objects->OnPlayerLeft(player.Number());
            std::erase(in->players, player);
            RaiseCallback(RoomCallback::PlayerLeft, {player});
            return true;
        }
        case ToClient::PlayerActivity: {
            const RoomPlayer player = in->FindPlayer(message.Int());
            const bool isActive = message.Bool();
            if (!message.Done() || !player) return false;
            player.state->isInactive = !isActive;
            RaiseCallback(RoomCallback::PlayerActivityChanged, {player});
            return true;
        }
        case ToClient::MasterSwitched: {
            const RoomPlayer master = in->FindPlayer(message.Int());
            const int lastRoomObject = message.Int();
            if (!message.Done() || !master) return false;
            const bool wasMaster = IsMaster();
            in->master = master.Number();
            if (wasMaster) objects->TakeBackAfter(lastRoomObject);
            objects->SetLastRoomObject(lastRoomObject);
            RaiseCallback(RoomCallback::MasterSwitched, {master});
            return true;
        }
        case ToClient::RoomProperties: {
            const RoomTable changes = WithoutPending(0, RoomPropertyTypes::Accept(message.Table()));
            if (!message.Done()) return false;
            in->properties.Merge(changes);
            if (!changes.IsEmpty()) RaiseCallback(RoomCallback::RoomPropertiesChanged, {changes});
            return true;
        }
        case ToClient::PlayerProperties: {
            const int number = message.Int();
            const RoomTable changes = WithoutPending(number, PlayerPropertyTypes::Accept(message.Table()));
            const RoomPlayer player = in->FindPlayer(number);
            if (!message.Done() || !player) return false;
            MergeWhole(player, changes);
            if (!changes.IsEmpty()) RaiseCallback(RoomCallback::PlayerPropertiesChanged, {player, changes});
            return true;
        }
        case ToClient::WriteDone: {
            const uint32_t number = message.Number();
            if (!message.Done()) return false;
            std::erase_if(pendingWrites, [&](const PendingWrite& write) { return write.number == number; });
            return true;
        }
        case ToClient::Visible: {
            const bool isVisible = message.Bool();
            if (message.Done()) in->isVisible = isVisible;
            return message.Done();
        }
        case ToClient::ExpectedUsers: {
            std::vector<std::string> users = message.Texts(1000, 1000);
            if (message.Done()) in->expectedUsers = std::move(users);
            return message.Done();
        }
        case ToClient::Instantiated:
            return objects->OnInstantiated(message);
        case ToClient::Destroyed:
            return objects->OnDestroyed(message);
        case ToClient::Called:
        case ToClient::CalledByMaster:
            return objects->OnCalled(message, kind == ToClient::CalledByMaster);
        case ToClient::EventRaised: {
            const int sender = message.Int();
            const uint8_t code = message.Byte();
            const RoomValue content = message.Value();
            if (!message.Done()) return false;
            Tell(EventRaised, RoomEvent{code, content, in->FindPlayer(sender), sender == 0});
            return true;
        }
        default:
            return false;
    }
}

// --- the room and its players ---

bool RoomClient::IsMaster() const {
    return IsInRoom() && room->master == localPlayer.Number();
}

std::vector<RoomPlayer> RoomClient::Players() const {
    return IsInRoom() ? room->Players() : std::vector<RoomPlayer>();
}

void RoomClient::MergeWhole(const RoomPlayer& player, RoomTable changes) {
    if (const RoomValue* name = changes.Find(nicknameKey); name && name->Is<std::string>())
        player.state->nickname = CutLine(name->As<std::string>(), maxNickname);
    changes.Remove(nicknameKey);
    player.state->properties.Merge(changes);
}

void RoomClient::SetNickname(const std::string& value) {
    localPlayer.state->nickname = value;
    if (IsInRoom()) SendProperties(localPlayer.Number(), {{nicknameKey, value}});
}

void RoomClient::SetProperties(const RoomPlayer& player, const RoomTable& changes) {
    player.Get().properties.Merge(changes);
    // A player made from stored data, or one who has left, is nobody to the others.
    if (IsInRoom() && room->FindPlayer(player.Number()).state == player.state)
        SendProperties(player.Number(), changes);
    RaiseCallback(RoomCallback::PlayerPropertiesChanged, {player, changes});
}

void RoomClient::SetProperties(Room& changed, const RoomTable& changes) {
    changed.properties.Merge(changes);
    if (IsInRoom() && room.get() == &changed) SendProperties(0, changes);
    RaiseCallback(RoomCallback::RoomPropertiesChanged, {changes});
}

void RoomClient::SendProperties(int target, const RoomTable& changes) {
    if (changes.IsEmpty()) return;
    const uint32_t number = ++lastWrite;
    RoomMessage message(target == 0 ? ToHub::SetRoomProperties : ToHub::SetPlayerProperties);
    message.Number(number);
    if (target != 0) message.Int(target);
    message.Table(changes);
    if (!Queue(message)) return;
    for (const RoomEntry& change : changes) pendingWrites.push_back({number, target, change.key});
}

bool RoomClient::IsSettled(const Room& asked, const RoomKey& key) const {
    return room.get() != &asked || std::ranges::none_of(pendingWrites, [&](const PendingWrite& write) {
               return write.target == 0 && write.key == key;
           });
}

RoomTable RoomClient::WithoutPending(int target, RoomTable changes) const {
    for (const PendingWrite& write : pendingWrites) {
        if (write.target == target) changes.Remove(write.key);
    }
    return changes;
}

void RoomClient::ChangeGroups(const std::vector<uint8_t>& leave, const std::vector<uint8_t>& join) {
    if (!IsInRoom()) return;
    RoomMessage message(ToHub::SetGroups);
    message.Bytes(leave);
    message.Bytes(join);
    Queue(message);
}

void RoomClient::RaiseEvent(uint8_t code, const RoomValue& content) {
    if (!IsInRoom()) return;
    RoomMessage message(ToHub::RaiseEvent);
    message.Byte(code);
    message.Value(content);
    Queue(message);
}

void RoomClient::RaiseCallback(RoomCallback callback, const RoomArguments& arguments) {
    Tell(Callbacks, callback, arguments);
}

}  // namespace game

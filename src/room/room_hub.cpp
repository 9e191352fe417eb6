#include "room/room_hub.h"

#include <algorithm>
#include <random>

#include "engine/base/log.h"
#include "engine/base/worked_time.h"
#include "room/hub_limits.h"
#include "room/hub_room.h"
#include "room/lobby_filter.h"

namespace game {

namespace {

RoomLobby ReadLobby(RoomReader& message) {
    RoomLobby lobby;
    lobby.name = message.Text(maxName);
    lobby.kind = message.Bool() ? RoomLobby::Kind::Sql : RoomLobby::Kind::Default;
    return lobby;
}

RoomOptions ReadOptions(RoomReader& message) {
    RoomOptions options;
    options.isVisible = message.Bool();
    options.maxPlayers = message.Byte();
    options.playerTimeToLive = std::min(message.Number(), maxTimeToLive);
    options.emptyRoomTimeToLive = std::min(message.Number(), maxTimeToLive);
    options.publishUserIds = message.Bool();
    options.properties = message.Table();
    if (options.properties.Memory() > maxRoomProperties) message.Fail();
    options.listedProperties = message.Texts(maxListedProperties, maxName);
    return options;
}

// What a player brings into a room.
struct Entry {
    RoomTable properties;
    uint64_t key;

    explicit Entry(RoomReader& message) {
        properties = message.PlayerTable();
        if (properties.Memory() > maxPlayerProperties) message.Fail();
        key = message.Fixed64();
    }
};

}  // namespace

struct RoomHub::State {
    RoomHubOptions options;
    uint32_t now = 0;
    std::vector<std::unique_ptr<HubUser>> users;
    // What all rooms take in memory, in bytes.
    size_t roomMemory = 0;
    // The oldest first.
    std::vector<std::unique_ptr<HubRoom>> rooms;
    int lastUser = 0;
    // Counts serial matches.
    size_t nextSerial = 0;
    std::mt19937 random;
    // WorkedMilliseconds after the last message, and at which the step's time is over.
    double usedTime = 0, endTime = 0;
    // Whose turn it is among those who are in no room.
    size_t nextTurn = 0;

    void Receive(HubUser& user);
    void ReceiveInTurns();
    bool HearNext(HubUser& user);
    void HearPacket(HubUser& user);
    void HearStates(HubUser& user, RoomReader packet);
    void AnswerClock(HubUser& user, RoomReader packet);
    bool Handle(HubUser& user, std::span<const uint8_t> bytes);
    void Complain(HubUser& user, const char* what);
    void Disconnect(HubUser& user);
    void LimitMemory();

    bool Login(HubUser& user, RoomReader& message);
    bool Create(HubUser& user, RoomReader& message);
    bool Join(HubUser& user, RoomReader& message);
    bool JoinRandom(HubUser& user, RoomReader& message, std::span<const uint8_t> bytes);
    bool Rejoin(HubUser& user, RoomReader& message);
    bool Fail(HubUser& user, ToHub request, RoomCode code, const char* text);

    HubRoom* FindRoom(const std::string& game, std::string_view name);
    bool IsMakingRoom(const HubUser& user) const;
    bool IsMakingRoom(int userNumber) const;
    void EnterRoom(HubUser& user, ToHub request, HubRoom& room, Entry entry,
                   const std::vector<std::string>& expected);
    void WriteCounts(RoomWriter& message) const;
};

RoomHub::RoomHub(const RoomHubOptions& options) : state(std::make_unique<State>()) {
    state->options = options;
    state->random.seed(options.seed);
}

RoomHub::~RoomHub() = default;

int RoomHub::UserCount() const {
    return int(state->users.size());
}
int RoomHub::RoomCount() const {
    return int(state->rooms.size());
}
std::vector<const HubRoom*> RoomHub::Rooms() const {
    std::vector<const HubRoom*> rooms;
    for (const auto& room : state->rooms) rooms.push_back(room.get());
    return rooms;
}

void RoomHub::Accept(std::unique_ptr<RoomLink> link, std::string address) {
    auto user = std::make_unique<HubUser>();
    user->number = ++state->lastUser;
    user->link = std::move(link);
    user->address = std::move(address);
    user->allowance = int64_t(state->options.bytesPerSecond) * secondsAtOnce;
    state->users.push_back(std::move(user));
}

bool RoomHub::RaiseEvent(std::string_view name, uint8_t code, const RoomValue& content) {
    for (const auto& room : state->rooms) {
        if (room->Name() != name) continue;
        room->RaiseEvent(0, code, content, nullptr);
        return true;
    }
    return false;
}

void RoomHub::Step(uint32_t now) {
    const uint32_t passed = now - state->now;
    state->now = now;
    const int64_t refill = int64_t(state->options.bytesPerSecond) * passed / 1000;
    auto& users = state->users;
    state->usedTime = WorkedMilliseconds();
    state->endTime = state->usedTime + stepMs;
    for (const auto& user : users) {
        if (!user->since) user->since = now;
        user->overtime = std::max(user->overtime - double(stepMs) / double(users.size()), 0.0);
        user->allowance =
            std::min(user->allowance + refill, int64_t(state->options.bytesPerSecond) * secondsAtOnce);
        if (user->room) state->Receive(*user);
    }
    state->ReceiveInTurns();
    for (const auto& user : users) {
        if (user->allowance < 0)
            Log::Warning("RoomHub", "Connection " + std::to_string(user->number) + " sends too much");
        const bool isGone = user->link->GetState() == RoomLink::State::Closed ||
                            user->link->Silence() > state->options.disconnectTimeout ||
                            (user->game.empty() && now - *user->since > loginTime);
        if (isGone || user->dropped) state->Disconnect(*user);
    }
    std::erase_if(state->rooms, [&](const auto& room) { return !room->Step(now, refill); });
    for (const auto& user : users) user->outbox.FlushDue(*user->link, now);
    std::erase_if(users, [](const auto& user) { return user->dropped; });
}

// --- connections ---

void RoomHub::State::Disconnect(HubUser& user) {
    if (user.room) user.room->Deactivate(*user.player, now);
    user.dropped = true;
}

void RoomHub::State::Complain(HubUser& user, const char* what) {
    if (user.badMessages++ == 0)
        Log::Warning("RoomHub",
                     "Dropped a bad " + std::string(what) + " of connection " + std::to_string(user.number));
    if (user.badMessages > maxBadMessages) user.dropped = true;
}

// Those who play come first. Whoever has had no more than their share of the hub's time is heard at once, the others
// only until the step's time is over: so nobody waits for a flood, and a flood is heard in the end.
void RoomHub::State::Receive(HubUser& user) {
    while (!user.dropped && (user.overtime == 0 || usedTime < endTime) && HearNext(user)) {
        const double before = std::exchange(usedTime, WorkedMilliseconds());
        user.overtime += usedTime - before;
    }
}

// Whoever is in no room asks for one, and the hub may have to look through all rooms for each answer. So they take
// turns, one message each: until all are heard, or for another step's time, and the next step goes on from there.
void RoomHub::State::ReceiveInTurns() {
    endTime = usedTime + stepMs;
    for (size_t silent = 0; silent < users.size() && usedTime < endTime;) {
        HubUser& user = *users[nextTurn++ % users.size()];
        const bool isHeard = !user.room && !user.dropped && HearNext(user);
        silent = isHeard ? 0 : silent + 1;
        if (isHeard) usedTime = WorkedMilliseconds();
    }
}

// Hears one message, or one unreliable packet. False when there is none.
bool RoomHub::State::HearNext(HubUser& user) {
    const bool isWaiting = !user.waitingSearch.empty();
    if (isWaiting && (now - user.waitingSince >= roomMakingTime || !IsMakingRoom(user.waitsFor))) {
        Handle(user, std::exchange(user.waitingSearch, {}));
        return true;
    }
    if (user.unheard.empty()) {
        // The memory of a long packet would be kept for each user.
        if (user.packet.size() > fullPacket) user.packet = std::vector<uint8_t>();
        bool isReliable;
        if (!user.link->Receive(user.packet, isReliable)) return false;
        user.Spend(user.packet.size() + messageCost);
        if (user.dropped) return true;
        if (!isReliable) {
            HearPacket(user);
            return true;
        }
        user.unheard = user.packet;
    }
    // What they have said since their search waits as well: perhaps they leave.
    if (isWaiting) return false;
    user.Spend(messageCost);
    const std::span<const uint8_t> message = NextMessage(user.unheard, maxMessageUp);
    if (message.empty() || !Handle(user, message)) Complain(user, "message");
    LimitMemory();
    return true;
}

void RoomHub::State::HearPacket(HubUser& user) {
    RoomReader reader(user.packet);
    const uint8_t kind = reader.Byte();
    if (kind == uint8_t(UnreliablePacket::Clock)) {
        AnswerClock(user, reader);
    } else if (kind == uint8_t(UnreliablePacket::States)) {
        HearStates(user, reader);
    } else {
        Complain(user, "packet");
    }
}

// Rooms that nobody is in go first. Of the others it's the one that takes most for each of its players: whoever has
// many connections can't outweigh a match.
void RoomHub::State::LimitMemory() {
    while (roomMemory > options.roomMemory) {
        const auto greediest = std::ranges::max_element(
            rooms, {}, [](const auto& room) { return std::pair(!room->IsAlive(), room->MemoryByPlayer()); });
        if ((*greediest)->IsAlive())
            Log::Warning("RoomHub", "Closed a match: all rooms take too much memory");
        rooms.erase(greediest);
    }
}

void RoomHub::State::HearStates(HubUser& user, RoomReader reader) {
    while (!reader.AtEnd() && !user.dropped) {
        user.Spend(messageCost);
        const int32_t view = int32_t(reader.Number());
        const uint8_t group = reader.Byte();
        const uint32_t count = reader.Number();
        const std::span<const uint8_t> values = reader.Bytes();
        if (!reader.Ok() || !RoomReader(values).AreValues(maxArguments)) return Complain(user, "state");
        // States may still come in after their sender has left.
        if (user.room) user.room->RelayState(*user.player, view, group, count, values, now);
    }
}

void RoomHub::State::WriteCounts(RoomWriter& message) const {
    const auto inRooms =
        std::count_if(users.begin(), users.end(), [](const auto& user) { return user->room != nullptr; });
    message.Number(uint32_t(users.size() - size_t(inRooms)));
    message.Number(uint32_t(inRooms));
}

void RoomHub::State::AnswerClock(HubUser& user, RoomReader reader) {
    const uint32_t clientTime = reader.Fixed();
    if (!reader.Done()) return Complain(user, "packet");
    RoomMessage answer(UnreliablePacket::Clock);
    answer.Fixed(clientTime);
    answer.Fixed(now);
    WriteCounts(answer);
    user.link->Send(answer, false);
}

// --- requests ---

bool RoomHub::State::Handle(HubUser& user, std::span<const uint8_t> bytes) {
    RoomReader message(bytes);
    const ToHub kind = ToHub(message.Byte());
    if (bytes.size() > MaxLength(kind)) return false;
    if (kind == ToHub::Login) return user.game.empty() && Login(user, message);
    if (user.game.empty()) return false;
    if (kind == ToHub::LeaveRoom) {
        const bool becomeInactive = message.Bool();
        if (!message.Done()) return false;
        if (user.room && becomeInactive) {
            user.room->Deactivate(*user.player, now);
        } else if (user.room) {
            user.room->Remove(*user.player);
        }
        user.Send(RoomMessage(ToClient::Left));
        return true;
    }
    if (user.room) return user.room->Handle(*user.player, kind, message, now);
    switch (kind) {
        case ToHub::JoinLobby:
            user.Send(RoomMessage(ToClient::LobbyJoined));
            return message.Done();
        case ToHub::CreateRoom:
            return Create(user, message);
        case ToHub::JoinRoom:
            return Join(user, message);
        case ToHub::JoinRandomRoom:
            return JoinRandom(user, message, bytes);
        case ToHub::RejoinRoom:
            return Rejoin(user, message);
        default:
            return false;
    }
}

bool RoomHub::State::Login(HubUser& user, RoomReader& message) {
    const uint8_t version = message.Byte();
    const std::string application(message.Text(maxName));
    const std::string gameVersion(message.Text(maxName));
    const std::string userId(message.Text(maxName));
    DisconnectCause refusal = DisconnectCause::None;
    if (version != roomProtocolVersion) {
        refusal = DisconnectCause::InvalidVersion;
    } else if (!message.Done()) {
        return false;
    } else if (int(users.size()) > options.userLimit) {
        refusal = DisconnectCause::ServerUserLimit;
    } else if (!options.application.empty() && application != options.application) {
        refusal = DisconnectCause::ClosedByServer;
    }
    if (refusal != DisconnectCause::None) {
        RoomMessage refused(ToClient::Refused);
        refused.Short(uint16_t(refusal));
        user.Send(refused);
        return true;
    }
    user.game = application + "\n" + gameVersion;
    user.userId = userId;
    RoomMessage welcome(ToClient::Welcome);
    welcome.Fixed(now);
    WriteCounts(welcome);
    user.Send(welcome);
    return true;
}

bool RoomHub::State::Fail(HubUser& user, ToHub request, RoomCode code, const char* text) {
    RoomMessage failed(ToClient::RequestFailed);
    failed.Byte(uint8_t(request));
    failed.Short(uint16_t(code));
    failed.Text(text);
    user.Send(failed);
    return true;
}

HubRoom* RoomHub::State::FindRoom(const std::string& game, std::string_view name) {
    for (const auto& room : rooms) {
        if (room->Name() == name && room->Game() == game) return room.get();
    }
    return nullptr;
}

// Whoever finds no room makes one with their next message.
bool RoomHub::State::IsMakingRoom(const HubUser& user) const {
    return !user.room && !user.vainSearch.empty() && now - user.vainSearchTime < roomMakingTime;
}

bool RoomHub::State::IsMakingRoom(int userNumber) const {
    const auto user =
        std::ranges::lower_bound(users, userNumber, {}, [](const auto& each) { return each->number; });
    return user != users.end() && (*user)->number == userNumber && IsMakingRoom(**user);
}

void RoomHub::State::EnterRoom(HubUser& user, ToHub request, HubRoom& room, Entry entry,
                               const std::vector<std::string>& expected) {
    // This player was here a moment ago and comes back as somebody new.
    if (HubPlayer* earlier = room.FindByKey(entry.key)) room.Remove(*earlier);
    RoomCode refusal;
    if (room.HasPlace(user, expected, refusal)) {
        room.Enter(user, std::move(entry.properties), expected, false);
    } else {
        Fail(user, request, refusal,
             refusal == RoomCode::RoomFull ? "The room is full" : "Not enough places for the expected users");
    }
}

bool RoomHub::State::Create(HubUser& user, RoomReader& message) {
    std::string name(message.Text(maxName));
    const bool joinIfExists = message.Bool();
    RoomOptions roomOptions = ReadOptions(message);
    const RoomLobby lobby = ReadLobby(message);
    const std::vector<std::string> expected = message.Texts(maxExpectedUsers, maxName);
    Entry entry(message);
    if (!message.Done()) return Fail(user, ToHub::CreateRoom, RoomCode::InvalidRequest, "Invalid request");
    if (name.empty()) name = "Room " + std::to_string(random());
    if (HubRoom* existing = FindRoom(user.game, name)) {
        if (!joinIfExists)
            return Fail(user, ToHub::CreateRoom, RoomCode::NameExists, "A room of that name exists");
        EnterRoom(user, ToHub::JoinRoom, *existing, std::move(entry), expected);
        return true;
    }
    auto room = std::make_unique<HubRoom>(user.game, name, lobby, std::move(roomOptions), roomMemory);
    RoomCode refusal;
    if (!room->HasPlace(user, expected, refusal))
        return Fail(user, ToHub::CreateRoom, RoomCode::SlotError, "Not enough places for the expected users");
    room->Enter(user, std::move(entry.properties), expected, true);
    rooms.push_back(std::move(room));
    return true;
}

bool RoomHub::State::Join(HubUser& user, RoomReader& message) {
    const std::string_view name = message.Text(maxName);
    const std::vector<std::string> expected = message.Texts(maxExpectedUsers, maxName);
    Entry entry(message);
    if (!message.Done()) return Fail(user, ToHub::JoinRoom, RoomCode::InvalidRequest, "Invalid request");
    HubRoom* room = FindRoom(user.game, name);
    if (!room) return Fail(user, ToHub::JoinRoom, RoomCode::NoSuchRoom, "There is no such room");
    EnterRoom(user, ToHub::JoinRoom, *room, std::move(entry), expected);
    return true;
}

bool RoomHub::State::JoinRandom(HubUser& user, RoomReader& message, std::span<const uint8_t> bytes) {
    const RoomTable properties = message.Table();
    if (properties.Memory() > maxWanted) message.Fail();
    const uint8_t maxPlayers = message.Byte();
    const uint8_t matching = message.Byte();
    const RoomLobby lobby = ReadLobby(message);
    const std::string_view conditions = message.Text(maxFilter);
    const std::optional<LobbyFilter> filter = LobbyFilter::Parse(conditions);
    const std::vector<std::string> expected = message.Texts(maxExpectedUsers, maxName);
    Entry entry(message);
    if (!message.Done() || !filter || matching >= uint8_t(RoomMatching::Count)) {
        return Fail(user, ToHub::JoinRandomRoom, RoomCode::InvalidRequest,
                    filter ? "Invalid request" : "Invalid filter");
    }
    std::vector<size_t> found;
    for (size_t i = 0; i < rooms.size(); ++i) {
        const HubRoom& room = *rooms[i];
        RoomCode refusal;
        if (room.Game() != user.game || !room.Options().isVisible || !room.IsAlive() || room.Lobby() != lobby)
            continue;
        if (maxPlayers != 0 && room.Options().maxPlayers != maxPlayers) continue;
        const bool matches =
            filter->Matches([&](std::string_view key) { return room.FindListed(key); }) &&
            std::all_of(properties.begin(), properties.end(), [&](const RoomEntry& wanted) {
                const RoomValue* listed = room.FindListed(wanted.key.Text());
                return wanted.key.GetKind() == RoomKey::Kind::Text && listed && *listed == wanted.value;
            });
        if (matches && room.HasPlace(user, expected, refusal)) found.push_back(i);
    }
    const bool hasWaited = std::exchange(user.waitsFor, 0) != 0;
    if (found.empty()) {
        // Several who look for the same at once shall meet: the first one makes a room, the others wait for it.
        const std::string search = user.game + "\n" + lobby.name + "\n" + std::string(conditions);
        const auto maker = std::ranges::find_if(users, [&](const auto& other) {
            return other.get() != &user && other->vainSearch == search && IsMakingRoom(*other);
        });
        if (maker != users.end() && !hasWaited) {
            user.waitsFor = (*maker)->number;
            user.waitingSince = now;
            user.waitingSearch.assign(bytes.begin(), bytes.end());
            return true;
        }
        user.vainSearch = search;
        user.vainSearchTime = now;
        return Fail(user, ToHub::JoinRandomRoom, RoomCode::NoMatch, "No room matches");
    }
    size_t pick = 0;
    if (matching == uint8_t(RoomMatching::Serial)) pick = nextSerial++ % found.size();
    if (matching == uint8_t(RoomMatching::Random)) pick = random() % found.size();
    EnterRoom(user, ToHub::JoinRandomRoom, *rooms[found[pick]], std::move(entry), expected);
    return true;
}

bool RoomHub::State::Rejoin(HubUser& user, RoomReader& message) {
    const std::string_view name = message.Text(maxName);
    const uint64_t key = message.Fixed64();
    if (!message.Done()) return Fail(user, ToHub::JoinRoom, RoomCode::InvalidRequest, "Invalid request");
    HubRoom* room = FindRoom(user.game, name);
    if (!room) return Fail(user, ToHub::JoinRoom, RoomCode::NoSuchRoom, "There is no such room");
    HubPlayer* player = room->FindByKey(key);
    if (!player)
        return Fail(user, ToHub::JoinRoom, RoomCode::UnknownPlayer, "The room doesn't know this player");
    room->Return(user, *player);
    return true;
}

}  // namespace game

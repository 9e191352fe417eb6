#include "net/photon_matchmaker.h"

#include <algorithm>

#include "core/app_version.h"
#include "core/log/tagged_logger.h"
#include "core/pools/random_pick.h"
#include "core/routine_await_bridge.h"
#include "engine/base/log.h"
#include "engine/maths/random.h"
#include "engine/text/identifier.h"
#include "modes/level_definitions.h"
#include "net/delay.h"
#include "net/photon_async.h"
#include "net/photon_server_address.h"
#include "net/room_property_keys.h"
#include "net/server_registry.h"

namespace game {

namespace {

// While the server is full.
constexpr int maxAttempts = 10;
constexpr float retryPause = 2;
constexpr int maxJoinAttempts = 3;
// Match states up to which a room counts as just begun, and as still worth joining.
constexpr uint8_t lastStateOfStart = 19;
constexpr uint8_t lastStateOfMatch = 199;
constexpr float shortestWaitForPlayers = 3;
constexpr float longestWaitForPlayers = 9;
constexpr uint32_t playerTimeToLive = 25000;
constexpr uint8_t maxRankedPlayers = 10;
constexpr float newcomerSeconds = 7200;

using Levels = std::vector<Ref<LevelDefinition>>;
// Started anew for each pass.
using Operation = std::function<Task<>()>;

struct Search {
    bool isRunning = false;
    std::string lobbyName;
    CancellationToken cancellationToken;
    ServerRegistry::Server server;
    PhotonMatchmaker::SearchProgressHandler progressHandler;
};
constinit ClientLocal<Search> search;
constinit ClientLocal<std::set<std::string>> avoidedRooms;

// Marks the search as running for as long as it lives.
class SearchScope {
public:
    SearchScope(const std::string& region, const GameSearchParameters& request,
                PhotonMatchmaker::SearchProgressHandler handler, CancellationToken cancellationToken) {
        if (search->isRunning) throw InvalidOperationException("FindGame already in progress");
        const ServerRegistry::Server server = ServerRegistry::GetRegion(region);
        LoggerOf<PhotonMatchmaker>().Info("Selected region " + server->Location);
        *search = {true, request.LobbyName.empty() ? AppVersion::GetVersion() : request.LobbyName,
                   std::move(cancellationToken), server, std::move(handler)};
        RoomClient& room = RoomClient::Current();
        if (!request.UserId.empty()) room.SetUserId(request.UserId);
        room.SetNickname(request.NickName);
    }
    ~SearchScope() { *search = {}; }
    SearchScope(const SearchScope&) = delete;
};

// The room that was just entered; its loss is a failure like any other.
std::shared_ptr<Room> CurrentRoom() {
    if (std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom()) return room;
    throw PhotonConnectionFailedException(DisconnectCause::None);
}

void ReportProgress() {
    search->cancellationToken.ThrowIfCancellationRequested();
    const RoomClient& room = RoomClient::Current();
    if (room.PeerState() != RoomPeerState::Connected || !search->progressHandler) return;
    search->progressHandler(*search->server, room.PlayersOnMaster() + room.PlayersInRooms(),
                            room.RoundTripTime(), "");
}

RoomLobby GetLobby() {
    LoggerOf<PhotonMatchmaker>().Info("Lobby " + search->lobbyName);
    return {search->lobbyName, RoomLobby::Kind::Sql};
}

// --- connecting ---

// What a failure tells of a full server, which is worth another try.
bool IsUserLimit(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const PhotonConnectionFailedException& connection) {
        return connection.Cause() == DisconnectCause::ServerUserLimit;
    } catch (...) {
        return false;
    }
}

Routine UntilEndOrCancelled(Task<> task, CancellationToken cancellation) {
    co_yield Wait::Until([=] { return task.IsCompleted() || cancellation.IsCancellationRequested(); });
}

Task<> ConnectTo(const std::string& address) {
    const CancellationToken cancellation = search->cancellationToken;
    cancellation.ThrowIfCancellationRequested();
    const Task<> connecting = PhotonAsync::Connect(address, PhotonServerAddress::Port,
                                                   PhotonServerAddress::AppId, AppVersion::GetVersion());
    co_await UntilEndOrCancelled(connecting, cancellation);
    // The server may never answer; this ends the attempt.
    if (cancellation.IsCancellationRequested()) RoomClient::Current().Disconnect();
    try {
        co_await connecting;
    } catch (const PhotonConnectionFailedException&) {
        cancellation.ThrowIfCancellationRequested();
        throw;
    }
}

Task<> TryConnect() {
    std::exception_ptr failure;
    try {
        co_await ConnectTo(search->server->Dns);
        co_return;
    } catch (const PhotonConnectionFailedException&) {
        failure = std::current_exception();
    }
    co_await PhotonAsync::Disconnect();
    if (IsUserLimit(failure)) std::rethrow_exception(failure);
    co_await ConnectTo(search->server->Ip);
}

Task<> Connect() {
    for (int attempt = 0; attempt < maxAttempts; ++attempt) {
        std::exception_ptr failure;
        try {
            co_await TryConnect();
            co_return;
        } catch (...) {
            failure = std::current_exception();
        }
        if (!IsUserLimit(failure)) std::rethrow_exception(failure);
        co_await Delay(retryPause);
    }
    throw PhotonConnectionFailedException(DisconnectCause::ServerUserLimit);
}

Task<> ConnectAndRun(const Operation& operation) {
    ReportProgress();
    co_await Connect();
    ReportProgress();
    co_await operation();
    ReportProgress();
}

Task<> RunWithRetries(const Operation& operation) {
    for (int pass = 0; pass < maxAttempts; ++pass) {
        std::exception_ptr failure;
        try {
            co_await ConnectAndRun(operation);
            co_return;
        } catch (...) {
            failure = std::current_exception();
        }
        if (!IsUserLimit(failure)) {
            co_await PhotonMatchmaker::Disconnect();
            std::rethrow_exception(failure);
        }
        co_await Delay(retryPause);
    }
    throw PhotonConnectionFailedException(DisconnectCause::ServerUserLimit);
}

// --- finding ---

std::string MakeFilter(const GameMode& gameMode, const Levels& levels, uint8_t maxGameStateId,
                       SandboxFilter sandbox) {
    using Keys = RoomPropertyKeys;
    std::string filter = std::string(Keys::GameMode) + "=\"" + gameMode.Name() + "\" AND " + Keys::GameState +
                         "<=" + std::to_string(maxGameStateId);
    if (!levels.empty()) {
        std::string names;
        for (const Ref<LevelDefinition>& level : levels)
            names += (names.empty() ? "'" : ",'") + level->Name() + "'";
        filter += std::string(" AND ") + Keys::Level + " IN (" + names + ")";
    }
    if (sandbox != SandboxFilter::None)
        filter += std::string(" AND ") + Keys::SandboxFilter + "=" + std::to_string(int(sandbox));
    return filter;
}

// A room that its maker has not described, or where no match began: nobody else shall find it.
Task<> InvalidateRoom(std::shared_ptr<Room> room) {
    LoggerOf<PhotonMatchmaker>().Error("Room " + room->Name() + " is invalid, set IsVisible=false");
    RoomClient::Current().SetQueueRunning(true);
    room->SetVisible(false);
    co_await Delay(retryPause);
    co_await PhotonAsync::LeaveRoom();
}

bool IsWorthAnotherJoin(int16_t code) {
    switch (RoomCode(code)) {
        case RoomCode::SlotError:
        case RoomCode::UserLimit:
        case RoomCode::NoSuchRoom:
        case RoomCode::RoomFull:
            return true;
        default:
            return false;
    }
}

Task<bool> JoinRandomRoom(const FindGameFilter& filter, uint8_t maxGameStateId) {
    for (int attempt = 0; attempt < maxJoinAttempts; ++attempt) {
        const std::string text =
            MakeFilter(*filter.GameMode, filter.Levels, maxGameStateId, filter.SandboxFilter);
        Log::Info("", std::string("GameMode is null: ") + (filter.GameMode ? "False" : "True"));
        RandomRoomRequest request{.maxPlayers = filter.GameMode->MaxPlayers(),
                                  .matching = RoomMatching::FillRooms,
                                  .lobby = GetLobby(),
                                  .filter = text,
                                  .expectedUsers = filter.ExpectedPlayers};
        std::optional<JoinRoomFailedException> failure;
        try {
            co_await PhotonAsync::JoinRandomRoom(request, false);
        } catch (const JoinRoomFailedException& refusal) {
            failure = refusal;
        }
        if (!failure) {
            const std::shared_ptr<Room> room = CurrentRoom();
            const bool isAvoided = avoidedRooms->contains(room->Name());
            if (!room->Properties().IsEmpty() && !isAvoided) co_return true;
            co_await InvalidateRoom(room);
            co_return false;
        }
        LoggerOf<PhotonMatchmaker>().Info("State is " + ToText(RoomClient::Current().PeerState()));
        LoggerOf<PhotonMatchmaker>().Info(DescribeFailure(*failure));
        // Without a pause: of two who search at once, the second finds the room that the first one makes.
        if (RoomCode(failure->ReturnCode()) == RoomCode::NoMatch) break;
        co_await Delay(retryPause);
        if (IsWorthAnotherJoin(failure->ReturnCode())) continue;
        LoggerOf<PhotonMatchmaker>().Error(DescribeFailure(*failure));
        break;
    }
    co_return false;
}

// --- making ---

// What all rooms of a mode have in common.
RoomOptions MakeOptions(const GameMode& gameMode, const Levels& levels) {
    using Keys = RoomPropertyKeys;
    const Ref<LevelDefinition> level = levels.empty() ? LevelDefinitions::GetRandomLevel(gameMode.Name())
                                                      : RandomPick::GetRandomElement(levels);
    return {.playerTimeToLive = playerTimeToLive,
            .publishUserIds = true,
            .properties = {{Keys::GameMode, gameMode.Name()},
                           {Keys::Level, level->Name()},
                           {Keys::GameState, uint8_t(0)}},
            .listedProperties = {Keys::GameMode, Keys::Level, Keys::GameState}};
}

Task<> CreateRoom(const std::string& region, const CreateGameOptions& game) {
    using Keys = RoomPropertyKeys;
    RoomOptions options = MakeOptions(*game.GameMode, game.Levels);
    options.isVisible = game.GameType == GameType::Public;
    options.maxPlayers = game.GameMode->MaxPlayers();
    options.properties.Set(Keys::SandboxFilter, int32_t(game.SandboxFilter));
    options.properties.Set(Keys::Region, region);
    options.properties.Set(Keys::GameType, int32_t(game.GameType));
    options.properties.Set(Keys::SessionId, game.SessionId);
    options.listedProperties.push_back(Keys::SandboxFilter);
    const std::string name = game.RoomName.empty() ? MakeIdentifier() : game.RoomName;
    return PhotonAsync::CreateRoom(PhotonMatchmaker::GetRoomName(name, *game.GameMode), options, GetLobby(),
                                   game.ExpectedPlayers);
}

Task<> CreateRankedRoom(const std::string& region, const RankedGameFilter& game) {
    using Keys = RoomPropertyKeys;
    RoomOptions options = MakeOptions(*game.GameMode, game.Levels);
    options.maxPlayers = maxRankedPlayers;
    options.properties.Set(Keys::Region, region);
    options.properties.Set(Keys::GameType, int32_t(GameType::Public));
    options.listedProperties.push_back(Keys::Rank);
    return PhotonAsync::CreateRoom(game.GameMode->Describe() + "01", options, GetLobby(),
                                   game.ExpectedPlayers);
}

Task<> JoinOrCreate(const std::string& region, const FindGameFilter& filter) {
    bool isJoined = co_await JoinRandomRoom(filter, lastStateOfStart);
    ReportProgress();
    if (!isJoined && !filter.RecentlyStarted) {
        isJoined = co_await JoinRandomRoom(filter, lastStateOfMatch);
        ReportProgress();
    }
    if (isJoined) co_return;
    CreateGameOptions options(filter.GameMode);
    options.Levels = filter.Levels;
    options.ExpectedPlayers = filter.ExpectedPlayers;
    options.SandboxFilter = filter.SandboxFilter;
    co_await CreateRoom(region, options);
    ReportProgress();
}

Task<> JoinRoom(const std::string& roomName) {
    ReportProgress();
    return PhotonAsync::JoinRoom(roomName, {}, false);
}

// --- in the room ---

Task<bool> WaitForOtherPlayers() {
    LoggerOf<PhotonMatchmaker>().Info("Waiting other players");
    const auto isAlone = [] {
        const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
        return !room || room->PlayerCount() <= 1;
    };
    const float start = Time::UnscaledNow();
    const float duration = Random::Range(shortestWaitForPlayers, longestWaitForPlayers);
    while (isAlone() && Time::UnscaledNow() - start < duration) {
        ReportProgress();
        co_await Delay(0.5f);
    }
    co_return !isAlone();
}

void CheckPrivateGameAccess(const std::string& userId) {
    const std::shared_ptr<Room> room = CurrentRoom();
    if (room->Properties().Get(RoomPropertyKeys::GameType, int32_t(0)) != int32_t(GameType::Private)) return;
    const std::vector<std::string>& expected = room->ExpectedUsers();
    if (std::find(expected.begin(), expected.end(), userId) == expected.end())
        throw PrivateGameAccessException();
}

Task<> FindRoom(const std::string& region, const FindGameFilter& filter) {
    const Operation operation = [&] { return JoinOrCreate(region, filter); };
    for (;;) {
        co_await RunWithRetries(operation);
        if (filter.SkipWaitForPlayers) co_return;
        const bool hasCompany = co_await WaitForOtherPlayers();
        if (hasCompany) co_return;
        co_await PhotonMatchmaker::Disconnect();
    }
}

Task<> JoinAndCheck(const JoinGameOptions& options) {
    const Operation operation = [&] { return JoinRoom(options.RoomName); };
    co_await RunWithRetries(operation);
    if (!options.IsOwnLobby) CheckPrivateGameAccess(options.UserId);
}

// The steps of a search that has begun. Whatever fails them, the client is disconnected before anybody hears
// of it.
Task<GameSearchResult> Run(const Operation& steps, const char* success) {
    std::exception_ptr failure;
    try {
        co_await steps();
        search->cancellationToken.ThrowIfCancellationRequested();
        LoggerOf<PhotonMatchmaker>().Info(success);
        co_return GameSearchResult{search->server->Location, CurrentRoom()->Name()};
    } catch (...) {
        failure = std::current_exception();
    }
    LoggerOf<PhotonMatchmaker>().Info(DescribeFailure(failure));
    co_await PhotonMatchmaker::Disconnect();
    std::rethrow_exception(failure);
}

const std::string& Required(const std::optional<std::string>& region) {
    if (!region) throw ArgumentNullException("region");
    return *region;
}

}  // namespace

void PhotonMatchmaker::Avoid(const std::string& roomName) {
    avoidedRooms->insert(roomName);
}

bool PhotonMatchmaker::IsSearching() {
    return search->isRunning;
}

Task<GameSearchResult> PhotonMatchmaker::Find(std::optional<std::string> region, FindGameFilter filter,
                                              SearchProgressHandler handler,
                                              CancellationToken cancellationToken) {
    const SearchScope scope(Required(region), filter, std::move(handler), cancellationToken);
    const Operation steps = [&] { return FindRoom(*region, filter); };
    const GameSearchResult result = co_await Run(steps, "Game found successfully!");
    co_return result;
}

Task<GameSearchResult> PhotonMatchmaker::Create(std::optional<std::string> region, CreateGameOptions options,
                                                SearchProgressHandler handler,
                                                CancellationToken cancellationToken) {
    const SearchScope scope(Required(region), options, std::move(handler), cancellationToken);
    const Operation create = [&] { return CreateRoom(*region, options); };
    const Operation steps = [&] { return RunWithRetries(create); };
    const GameSearchResult result = co_await Run(steps, "Game created successfully!");
    co_return result;
}

Task<GameSearchResult> PhotonMatchmaker::CreateRankedGame(std::optional<std::string> region,
                                                          RankedGameFilter options,
                                                          SearchProgressHandler handler,
                                                          CancellationToken cancellationToken) {
    const SearchScope scope(Required(region), options, std::move(handler), cancellationToken);
    const Operation create = [&] { return CreateRankedRoom(*region, options); };
    const Operation steps = [&] { return RunWithRetries(create); };
    const GameSearchResult result = co_await Run(steps, "Game created successfully!");
    co_return result;
}

Task<> PhotonMatchmaker::Join(std::optional<std::string> region, JoinGameOptions options,
                              SearchProgressHandler handler, CancellationToken cancellationToken) {
    const SearchScope scope(Required(region), options, std::move(handler), cancellationToken);
    const Operation steps = [&] { return JoinAndCheck(options); };
    co_await Run(steps, "Game joined successfully!");
}

Task<> PhotonMatchmaker::Disconnect() {
    return PhotonAsync::Disconnect();
}

SandboxFilter PhotonMatchmaker::GetSandboxFilter(float timeInGame) {
    return timeInGame < newcomerSeconds ? SandboxFilter::True : SandboxFilter::False;
}

std::string PhotonMatchmaker::GetRoomName(const std::string& roomName, const GameMode& gameMode) {
    return gameMode.Name() + "_" + roomName;
}

}  // namespace game

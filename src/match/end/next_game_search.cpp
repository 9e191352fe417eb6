#include "match/end/next_game_search.h"

#include <algorithm>

#include "backend/rpc/connection_error.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/app_version.h"
#include "core/log/tagged_logger.h"
#include "core/rooms/photon_network_extension.h"
#include "core/texts/localized_texts.h"
#include "engine/text/letter_case.h"
#include "hud/chat/chat_messages_view.h"
#include "match/end/wait_for_next_game_view.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "matchdata/next_level_vote_keys.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "modes/level_definitions.h"
#include "net/photon_matchmaker.h"
#include "room/room_client.h"

namespace game {

// Somebody else whom the computer doesn't play is in the room, or about to be back.
static bool HasCompany() {
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    return std::ranges::any_of(players, [](const RoomPlayer& player) {
        return !player.IsLocal() && PlayerPropertiesExtensions::IsHuman(player);
    });
}

// The lobby's service while the player is in one.
static Ref<OrvexMatchmakingService> OwnLobby() {
    const Ref<OrvexMatchmakingService> lobbies = OrvexMatchmakingService::Instance();
    return lobbies && lobbies->IsInLobby() ? lobbies : nullptr;
}

// Whether others of the lobby are in the room, or about to be back.
static bool HasMembers(const OrvexLobby& lobby) {
    return std::ranges::any_of(RoomClient::Current().Players(), [&lobby](const RoomPlayer& player) {
        return !player.IsLocal() && lobby.IsLobbyMember(player.UserId());
    });
}

// Who looks for a match.
static void SetPlayer(GameSearchParameters& search) {
    const Ref<OrvexPlayerService> players = OrvexPlayerService::Instance();
    const std::shared_ptr<OrvexPlayer> player = players ? players->Player.Get() : nullptr;
    if (player) search.UserId = player->Id;
    search.NickName = player ? player->Name.Get() : RoomClient::Current().LocalPlayer().Nickname();
}

void NextGameSearch::Init(const Ref<WaitForNextGameView>& newView, const Ref<ChatMessagesView>& newChat,
                          int maxSessionId) {
    view = newView;
    chat = newChat;
    using Get = RoomPropertiesExtensions;
    const Room& room = *RoomClient::Current().CurrentRoom();
    region = Get::GetRegion(room);
    nextRoomId = Get::GetNextRoomId(room);
    gameMode = GameModeUtils::Load(Get::GetGameModeName(room));
    nextLevel = LevelDefinitions::GetLevel(NextLevelVoteKeys::GetNextLevel(room));
    sandboxFilter = Get::GetSandboxFilter(room);
    sessionNumber = Get::GetSessionId(room) + 1;
    hasNextSession = sessionNumber < maxSessionId;
    if (!hasNextSession) sessionNumber = 0;
    GameManager::Instance()->AddGameExitHandler(CancelSearchOnExit());
}

// The match ends for this client, but for its last screen.
void NextGameSearch::BeginSearch() {
    PlayerProperties::ClearProperties(RoomClient::Current().LocalPlayer());
    state = State::InProgress;
    const Ref<GameController>& match = GameController::Instance();
    match->OnExitGame();
    match->GetObject().SetActive(false);
    PhotonNetworkExtension::Listeners->Remove(match.Get());
    view->HideTimeLeft();
}

void NextGameSearch::Start() {
    // Players of the computer never look for a match.
    if (hasNextSession || PlayerPropertiesExtensions::IsBot(RoomClient::Current().LocalPlayer()))
        return GoOnTogether();
    const Ref<OrvexMatchmakingService> lobbies = OwnLobby();
    if (!lobbies) return FindNewGame();
    const std::shared_ptr<const OrvexLobby> lobby = lobbies->CurrentLobby();
    const std::shared_ptr<const OrvexPhotonGame> game = lobby->PhotonGame;
    // When its owner goes back to the menu, the lobby is open again: those who are here stay together then, also if
    // one of them owns it since.
    const bool isLed = game && !lobby->Joinable;
    if (lobbies->IsLobbyOwner()) return isLed || !HasMembers(*lobby) ? FindNewGame() : GoOnTogether();
    // The owner has found the next match, maybe before this client came so far.
    if (game && game->RoomId != *LastFollowed) return GoOnTogether(game);
    if (!isLed) return GoOnTogether();
    view->SetText(LocalizedTexts::WaitForTheNextGame::WaitLobbyOwner());
}

void NextGameSearch::GoOnTogether(std::shared_ptr<const OrvexPhotonGame> found) {
    CreateGameOptions options(gameMode);
    SetPlayer(options);
    options.Levels = {nextLevel};
    options.SandboxFilter = sandboxFilter;
    options.RoomName = nextRoomId;
    options.SessionId = sessionNumber;
    for (const RoomPlayer& player : RoomClient::Current().Players()) {
        if (!player.IsLocal()) options.ExpectedPlayers.push_back(player.UserId());
    }
    BeginSearch();
    Search([this, options, found] { return MeetInNextRoom(options, found); });
}

void NextGameSearch::FindNewGame() {
    view->SetText(ToUpper(LocalizedTexts::Dialogs::FindingGame()));
    FindGameFilter filter(gameMode);
    SetPlayer(filter);
    filter.Levels = {nextLevel};
    filter.SandboxFilter = sandboxFilter;
    filter.RecentlyStarted = true;
    const Ref<OrvexMatchmakingService> lobby = OwnLobby();
    // Those who were here search as well, and meet again. With nobody left, bots come to the new match.
    filter.SkipWaitForPlayers = lobby || !HasCompany();
    if (lobby) {
        const OrvexLobby::Players members = lobby->CurrentLobby()->LobbyMembers;
        for (const auto& member : members) {
            if (!member->IsLocal()) filter.ExpectedPlayers.push_back(member->Id);
        }
    }
    BeginSearch();
    Search([this, filter] { return FindRoom(filter); });
}

Task<> NextGameSearch::Search(std::function<Task<>()> search) {
    isSearching = true;
    try {
        co_await search();
    } catch (const CanceledException&) {
        LoggerOf<NextGameSearch>().Info("OnMatchmakingCanceled");
        state = State::Canceled;
    } catch (const std::exception& failure) {
        OnMatchmakingFailed(failure);
    }
    isSearching = false;
}

// Whoever comes first makes the room, and the others find it there.
Task<> NextGameSearch::MeetInNextRoom(CreateGameOptions options,
                                      std::shared_ptr<const OrvexPhotonGame> found) {
    if (found) {
        *LastFollowed = found->RoomId;
        co_await PhotonMatchmaker::Disconnect();
        if (co_await JoinRoom(found->Region, found->RoomId)) co_return EnterGame();
        // That match was over long ago.
    }
    for (;;) {
        co_await PhotonMatchmaker::Disconnect();
        try {
            co_await PhotonMatchmaker::Create(region, options, {}, cancellation.Token());
            break;
        } catch (const CreateRoomFailedException& refusal) {
            if (RoomCode(refusal.ReturnCode()) != RoomCode::NameExists) throw;
        }
        if (co_await JoinRoom(region, PhotonMatchmaker::GetRoomName(nextRoomId, *gameMode))) break;
    }
    EnterGame();
}

// False when it is gone again.
Task<bool> NextGameSearch::JoinRoom(std::string where, std::string roomName) {
    JoinGameOptions options(std::move(roomName));
    SetPlayer(options);
    options.IsOwnLobby = true;
    try {
        co_await PhotonMatchmaker::Join(where, options, {}, cancellation.Token());
        co_return true;
    } catch (const JoinRoomFailedException& refusal) {
        if (RoomCode(refusal.ReturnCode()) != RoomCode::NoSuchRoom) throw;
        co_return false;
    }
}

Task<> NextGameSearch::FindRoom(FindGameFilter filter) {
    co_await PhotonMatchmaker::Disconnect();
    const GameSearchResult found = co_await PhotonMatchmaker::Find(region, filter, {}, cancellation.Token());
    if (const Ref<OrvexMatchmakingService> lobby = OwnLobby(); lobby && lobby->IsLobbyOwner()) {
        *LastFollowed = found.RoomName;
        co_await lobby->SetLobbyPhotonGame(std::make_shared<OrvexPhotonGame>(
            OrvexPhotonGame{found.Region, found.RoomName, AppVersion::GetVersion()}));
    }
    EnterGame();
}

void NextGameSearch::EnterGame() {
    cancellation.Token().ThrowIfCancellationRequested();
    if (!IsMissing()) GameManager::ReinitGame();
}

void NextGameSearch::OnMatchmakingFailed(const std::exception& failure) {
    LoggerOf<NextGameSearch>().Error(failure);
    state = State::Exception;
    if (IsMissing()) return;
    chat->AddErrorMessage("Something went wrong " + DescribeFailure(failure));
    const bool isOffline = dynamic_cast<const ConnectionFailedException*>(&failure) ||
                           dynamic_cast<const PhotonConnectionFailedException*>(&failure);
    if (isOffline) GameManager::Instance()->ExitGame(LocalizedTexts::Common::ServerConnectionFailed());
}

Routine NextGameSearch::CancelSearchOnExit() {
    cancellation.Cancel();
    while (isSearching) co_yield nullptr;
}

}  // namespace game

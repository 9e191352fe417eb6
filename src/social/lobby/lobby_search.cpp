#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/app_version.h"
#include "core/log/tagged_logger.h"
#include "core/routine_await_bridge.h"
#include "core/texts/localized_texts.h"
#include "match/end/next_game_search.h"
#include "modes/level_definitions.h"
#include "net/delay.h"
#include "net/photon_matchmaker.h"
#include "play/lobby_data_extensions.h"
#include "play/lobby_operations.h"
#include "room/room_client.h"
#include "social/lobby/lobby_controller.h"

namespace game {

using Texts = LocalizedTexts::Lobby;

namespace {

GameType ToGameType(OrvexLobbyType lobbyType) {
    switch (lobbyType) {
        case OrvexLobbyType::Private:
            return GameType::Private;
        case OrvexLobbyType::FriendsOnly:
            return GameType::FriendsOnly;
        case OrvexLobbyType::Public:
            return GameType::Public;
        default:
            throw ArgumentOutOfRangeException("lobbyType", ToText(lobbyType));
    }
}

void DescribePlayer(GameSearchParameters& search) {
    const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
    search.UserId = player->Id;
    search.NickName = player->Name;
}

std::vector<std::string> OthersIn(const OrvexLobby& lobby) {
    std::vector<std::string> others;
    for (const std::shared_ptr<OrvexFriend>& member : lobby.LobbyMembers.Get()) {
        if (!member->IsLocal()) others.push_back(member->Id);
    }
    return others;
}

PhotonMatchmaker::SearchProgressHandler ProgressOn(const Ref<LobbyPlayButton>& button) {
    return [button](const PhotonServer& location, int32_t, int32_t ping, const std::string& info) {
        if (button) button->SetInfo(std::make_shared<PhotonServer>(location), ping, info);
    };
}

}  // namespace

Task<> LobbyController::StartMatchmaking(Server server, Options playOptions) {
    // Showing the search presses the button once more.
    if (search) co_return;
    if (!service->IsLobbyOwner()) {
        LoggerOf<LobbyController>().Error("Only lobby owner can start matchmaking");
        co_return;
    }
    if (PhotonMatchmaker::IsSearching()) co_return;
    LoggerOf<LobbyController>().Info("StartMatchmaking");
    search.emplace().isPublic = service->CurrentLobby()->Type == OrvexLobbyType::Public;
    if (co_await RunLobbyAction(service->SetLobbyJoinable(false)) &&
        co_await SearchGame(std::move(server), playOptions.value_or(PlayOptions()))) {
        // The menu ends with that.
        LobbyOperations::StartGame(true);
        co_return;
    }
    if (!IsMissing()) {
        _playButton->Canceled(false);
        // Also when the lobby seems to be open: word that it was closed may still be on the way.
        if (service->IsInLobby()) co_await RunLobbyAction(service->SetLobbyJoinable(true));
    }
    search.reset();
}

Task<bool> LobbyController::SearchGame(Server server, PlayOptions playOptions) {
    try {
        const GameSearchResult found = co_await SearchGameAsync(std::move(server), std::move(playOptions));
        if (!IsMissing() && !search->cancellation.Token().IsCancellationRequested()) {
            LoggerOf<LobbyController>().Info("SetLobbyPhotonGame " + found.RoomName);
            const auto game = std::make_shared<OrvexPhotonGame>(
                OrvexPhotonGame{found.Region, found.RoomName, AppVersion::GetVersion()});
            *NextGameSearch::LastFollowed = found.RoomName;
            if (co_await RunLobbyAction(service->SetLobbyPhotonGame(game))) co_return true;
        }
        // Nobody would follow into that room.
        co_await PhotonMatchmaker::Disconnect();
    } catch (const CanceledException&) {
    } catch (...) {
        TellFailure(std::current_exception());
    }
    co_return false;
}

Task<GameSearchResult> LobbyController::SearchGameAsync(Server server, PlayOptions playOptions) {
    const CancellationToken cancellation = search->cancellation.Token();
    cancellation.ThrowIfCancellationRequested();
    const std::shared_ptr<OrvexLobby> lobby = service->CurrentLobby();
    const std::optional<std::string> region = server ? std::optional(server->Location) : std::nullopt;

    _playButton->CancelHandler = [source = search->cancellation]() mutable { source.Cancel(); };
    _playButton->SetRegion(server);
    _playButton->PlayState(false);

    if (search->isPublic) {
        FindGameFilter filter(GameModeUtils::Load(playOptions.GameMode));
        DescribePlayer(filter);
        filter.SkipWaitForPlayers = true;
        filter.ExpectedPlayers = OthersIn(*lobby);
        filter.SandboxFilter = PhotonMatchmaker::GetSandboxFilter(
            float(OrvexPlayerService::Instance()->Player.Get()->TimeInGame));
        if (!playOptions.Levels.empty()) filter.Levels = LevelDefinitions::GetLevels(playOptions.Levels);
        return PhotonMatchmaker::Find(region, filter, ProgressOn(_playButton), cancellation);
    }
    const LobbyOptions options = LobbyDataExtensions::GetLobbyOptions(*service);
    CreateGameOptions room(GameModeUtils::Load(options.GameModeName));
    DescribePlayer(room);
    room.ExpectedPlayers = OthersIn(*lobby);
    room.GameType = ToGameType(lobby->Type);
    for (const std::string& level : options.LevelNames)
        room.Levels.push_back(LevelDefinitions::GetLevel(level));
    return PhotonMatchmaker::Create(region, room, ProgressOn(_playButton), cancellation);
}

void LobbyController::CancelMatchmaking() {
    if (search && !search->isPublic) search->cancellation.Cancel();
}

Task<> LobbyController::EnsureLobbyJoinable() {
    if (IsMissing() || !service->IsInLobby() || service->CurrentLobby()->Joinable) co_return;
    LoggerOf<LobbyController>().Info("SetLobbyJoinable true");
    co_await RunLobbyAction(service->SetLobbyJoinable(true));
}

bool LobbyController::CheckMembersVersion() {
    const std::shared_ptr<OrvexLobby> lobby = service->CurrentLobby();
    const std::shared_ptr<const PlayInGame> owner = lobby->LobbyOwner.Get()->PlayInGame();
    bool isSame = true;
    for (const std::shared_ptr<OrvexFriend>& member : lobby->LobbyMembers.Get()) {
        const std::shared_ptr<const PlayInGame> game = member->PlayInGame();
        // Unknown ones have to be trusted.
        if (!owner || !game || game->GameVersion == owner->GameVersion) continue;
        isSame = false;
        _lobbyChat->AddErrorMessage(FormatText(Texts::IncompatibleVersion(), member->Name.Get(),
                                               game->GameVersion, owner->GameVersion));
    }
    return isSame;
}

void LobbyController::OnLobbyJoinableChangedEvent(const LobbyJoinableChangedEventArgs& args) {
    if (!service->IsInLobby()) return;
    if (args.Joinable) {
        // After a match it is only open again.
        if (search || _playButton->IsPlayState()) _lobbyChat->AddWarnMessage(Texts::MatchmakingCanceled());
        _playButton->Canceled(false);
    } else if (!service->IsLobbyOwner()) {
        _playButton->PlayState(false);
    } else if (!CheckMembersVersion()) {
        if (search) {
            search->cancellation.Cancel();
        } else {
            EnsureLobbyJoinable();
        }
    }
}

void LobbyController::OnLobbyPhotonGameChangedEvent(const LobbyPhotonGameChangedEventArgs& args) {
    // Who has found it is there already.
    if (args.PhotonGame && service->IsInLobby() && !search) FollowOwner(args.PhotonGame);
}

void LobbyController::CatchUp() {
    const std::shared_ptr<OrvexLobby> lobby = service->CurrentLobby();
    if (lobby->Joinable) return;
    const std::shared_ptr<const OrvexPhotonGame> first = lobby->PhotonGame;
    if (!first) return _playButton->PlayState(false);
    // Since then the owner may have gone on to another match.
    const std::shared_ptr<const PlayInGame> owner = lobby->LobbyOwner.Get()->PlayInGame();
    FollowOwner(owner && owner->PhotonGame ? owner->PhotonGame : first);
    *NextGameSearch::LastFollowed = first->RoomId;
}

Task<> LobbyController::FollowOwner(std::shared_ptr<const OrvexPhotonGame> game) {
    *NextGameSearch::LastFollowed = game->RoomId;
    try {
        JoinGameOptions options(game->RoomId);
        DescribePlayer(options);
        options.IsOwnLobby = true;
        // A search of the player's own ends once they are in a lobby, but not at once.
        while (PhotonMatchmaker::IsSearching()) co_await Delay(0.1f);
        if (IsMissing() || !service->IsInLobby() || RoomClient::Current().IsInRoom()) co_return;
        co_await PhotonMatchmaker::Join(game->Region, options, ProgressOn(_playButton));
        // Without this screen nobody is signed in any more.
        if (IsMissing()) co_return co_await PhotonMatchmaker::Disconnect();
        LobbyOperations::StartGame(true);
    } catch (...) {
        TellFailure(std::current_exception());
        if (!IsMissing()) _playButton->Canceled(false);
    }
}

}  // namespace game

#include "social/lobby/lobby_controller.h"

#include "backend/rpc/connection_error.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/graphics/screen.h"
#include "inventory/inventory_manager.h"
#include "match/end/next_game_search.h"
#include "play/connection_failure_text.h"
#include "play/lobby_data_extensions.h"
#include "play/lobby_operations.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(LobbyController);

using Texts = LocalizedTexts::Lobby;

static std::string NameOf(const std::shared_ptr<OrvexFriend>& player) {
    return player ? player->Name.Get() : "";
}

void LobbyController::Init() {
    TabController::Init();
    service = OrvexMatchmakingService::Instance();
    EachListener([this](auto& event, auto listener) { event.AddListener(this, listener); });
    _createLobbyButton->Clicked.Add([] { LobbyOperations::CreateLobby(); });
    _leaveButton->Clicked.Add([] { LobbyOperations::LeaveLobby(); });
    _lobbyChat->SendMessageAction = [this](const std::string& text) { SendChatMessage(text); };
    _lobbyToolbar->LobbyTypeHandler = {this, &LobbyController::OnLobbyTypeSelectHandler};

    _playButton->Init();
    _playButton->SetRegion(ServerRegistry::GetSelectedServer());
    _playButton->RegionHandler = [this](Server server) { _playButton->SetRegion(std::move(server)); };
    _playButton->PlayHandler = [this](Server server, Options playOptions) {
        // The others are only shown that a search is under way.
        if (service->IsLobbyOwner()) StartMatchmaking(std::move(server), std::move(playOptions));
    };
    _playButton->PlayOptionsHandler = {this, &LobbyController::OnPlayOptionsSelected};
    _playButton->Show();
    _playButton->Canceled(true);
}

template <class F>
void LobbyController::EachListener(F&& each) {
    each(service->NewPlayerJoinedEvent, &LobbyController::OnNewPlayerJoined);
    each(service->NewSpectatorJoinedEvent, &LobbyController::OnNewSpectatorJoined);
    each(service->NewPlayerInvitedEvent, &LobbyController::OnNewPlayerInvited);
    each(service->NewSpectatorInvitedEvent, &LobbyController::OnNewSpectatorInvited);
    each(service->PlayerLeftEvent, &LobbyController::OnPlayerLeft);
    each(service->PlayerKickedEvent, &LobbyController::OnPlayerKickedEvent);
    each(service->PlayerRefusedEvent, &LobbyController::OnPlayerRefused);
    each(service->PlayerRevokedEvent, &LobbyController::OnPlayerRevoked);
    each(service->LobbyOwnerChangedEvent, &LobbyController::OnLobbyOwnerChanged);
    each(service->LobbyDataChangedEvent, &LobbyController::OnLobbyDataChangedEvent);
    each(service->LobbyTypeChangedEvent, &LobbyController::OnLobbyTypeChanged);
    each(service->LobbyMaxMembersChangedEvent, &LobbyController::OnLobbyMaxMembersChanged);
    each(service->LobbyChatMessageEvent, &LobbyController::OnLobbyChatMessage);
    each(service->LobbyJoinableChangedEvent, &LobbyController::OnLobbyJoinableChangedEvent);
    each(service->LobbyPhotonGameChangedEvent, &LobbyController::OnLobbyPhotonGameChangedEvent);
}

void LobbyController::OnRemoved() {
    TabController::OnRemoved();
    if (search) search->cancellation.Cancel();
    if (service) EachListener([this](auto& event, auto listener) { event.RemoveListener(this, listener); });
}

void LobbyController::OnOpen() {
    LoggerOf<LobbyController>().Info("Lobby OnOpen");
    RefreshLobbyState();
    Screen::SetMaySleep(false);
}

void LobbyController::OnClose() {
    Screen::SetMaySleep(true);
}

// --- what is shown ---

void LobbyController::RefreshLobbyState() {
    const bool inLobby = service->IsInLobby(), isOwner = service->IsLobbyOwner();
    // A search is for the owner's lobby, and ends with that.
    if (search && !isOwner) search->cancellation.Cancel();
    if (!inLobby) _playButton->Canceled(false);

    GetObject().SetActive(inLobby);
    _createLobbyButton->GetObject().SetActive(!inLobby);
    _playButton->SetInteractable(isOwner);
    _lobbyMembersView->SetVisible(inLobby);
    _lobbyChat->SetVisible(inLobby);
    _lobbyToolbar->SetVisible(inLobby);
    _leaveButton->GetObject().SetActive(inLobby);
    if (!inLobby) return;
    RefreshMembers();
    RefreshToolbar();
}

void LobbyController::RefreshMembers() {
    if (!service->IsInLobby()) return;
    const std::shared_ptr<OrvexLobby> lobby = service->CurrentLobby();
    _lobbyMembersView->SetLobby(*lobby);
    _lobbySpectatorsView->SetLobby(*lobby);
}

void LobbyController::RefreshToolbar() {
    if (service->IsInLobby()) _lobbyToolbar->SetLobby(*service->CurrentLobby());
}

void LobbyController::ShowPlayOptions() {
    if (!service->IsInLobby() || !LobbyDataExtensions::HasLobbyOptions(*service)) return;
    const LobbyOptions options = LobbyDataExtensions::GetLobbyOptions(*service);
    _playButton->SetPlayOptions(PlayOptions{options.GameModeName, options.LevelNames});
}

template <class... Args>
void LobbyController::Warn(const Term& text, const Args&... arguments) {
    _lobbyChat->AddWarnMessage(FormatText(text(), arguments...));
}

void LobbyController::TellFailure(const std::exception_ptr& failure) {
    if (IsMissing()) return;
    try {
        std::rethrow_exception(failure);
    } catch (const PhotonConnectionFailedException& unreachable) {
        LoggerOf<LobbyController>().Info(unreachable.what());
        _lobbyChat->AddErrorMessage(DescribeConnectionFailure(unreachable));
    } catch (const PrivateGameAccessException& closed) {
        LoggerOf<LobbyController>().Info(closed.what());
        _lobbyChat->AddErrorMessage(Texts::GameIsClosed());
    } catch (const std::exception& other) {
        LoggerOf<LobbyController>().Error(other);
        _lobbyChat->AddErrorMessage(FormatText("Something went wrong ({0})", other.what()));
    }
}

// --- what the player does ---

Task<bool> LobbyController::RunLobbyAction(Task<> action) {
    try {
        co_await action;
        co_return true;
    } catch (const ConnectionFailedException& lost) {
        LoggerOf<LobbyController>().Info(lost.what());
    } catch (const std::exception& failure) {
        LoggerOf<LobbyController>().Error(failure);
        if (!IsMissing()) _lobbyChat->AddErrorMessage(failure.what());
    }
    co_return false;
}

Task<> LobbyController::SendChatMessage(std::string text) {
    if (service->IsInLobby()) co_await RunLobbyAction(service->SendLobbyChatMsg(text));
}

void LobbyController::SetGameMode(const std::string& gameMode, const std::vector<std::string>& levels) {
    LoggerOf<LobbyController>().Info("SetGameMode " + gameMode);
    const bool isPublic = service->CurrentLobby()->Type == OrvexLobbyType::Public;
    RunLobbyAction(LobbyDataExtensions::SetLobbyOptions(
        *service, {gameMode, isPublic ? std::vector<std::string>() : levels}));
}

void LobbyController::OnPlayOptionsSelected(Options options) {
    if (options && service->IsInLobby()) SetGameMode(options->GameMode, options->Levels);
}

void LobbyController::OnLobbyTypeSelectHandler() {
    LoggerOf<LobbyController>().Info("OnLobbyTypeSelectHandler");
    if (service->IsLobbyOwner())
        _lobbyTypeSelectDialog->Show(Action<OrvexLobbyType>(this, &LobbyController::SetLobbyType));
}

// One after the other: the lobby takes a lower limit only once there are no more members than that.
static Task<> ChangeType(Ref<OrvexMatchmakingService> service, OrvexLobbyType type) {
    const int maxMembers = type == OrvexLobbyType::Public ? LobbyOperations::PublicLobbyMaxMembers
                                                          : LobbyOperations::LobbyMaxMembers;
    const OrvexLobby::Players members = service->CurrentLobby()->LobbyMembers;
    int surplus = int(members.size()) - maxMembers;
    // Members who came last go, but never who asks for it.
    for (auto member = members.rbegin(); member != members.rend() && surplus > 0; ++member) {
        if ((*member)->IsLocal()) continue;
        co_await service->KickFromLobby((*member)->Id);
        --surplus;
    }
    co_await service->SetLobbyMaxMembers(maxMembers);
    co_await service->SetLobbyType(type);
}

void LobbyController::SetLobbyType(OrvexLobbyType type) {
    LoggerOf<LobbyController>().Info("SetLobbyType " + ToText(type));
    if (service->IsInLobby()) RunLobbyAction(ChangeType(service, type));
}

// --- what the service tells ---

void LobbyController::OnLobbyJoinedEvent() {
    _lobbyChat->AddMessage(Texts::ConnectedToLobby());
    ShowPlayOptions();
    if (service->IsLobbyOwner() && !LobbyDataExtensions::HasLobbyOptions(*service))
        SetGameMode(GameModeNames::Defuse, {});
    LoggerOf<LobbyController>().Info("SetBadgeId");
    RunLobbyAction(
        LobbyDataExtensions::SetMemberBadgeId(*service, InventoryManager::Instance()->GetMainBadgeId()));
    CatchUp();
}

void LobbyController::ResumeLobby() {
    ShowPlayOptions();
    // The match may have ended without a connection.
    if (service->IsLobbyOwner()) {
        EnsureLobbyJoinable();
        return;
    }
    // The owner may have gone on already.
    const std::shared_ptr<OrvexLobby> lobby = service->CurrentLobby();
    if (const std::shared_ptr<const OrvexPhotonGame> game = lobby->PhotonGame) {
        if (game->RoomId != *NextGameSearch::LastFollowed) FollowOwner(game);
    } else if (!lobby->Joinable) {
        _playButton->PlayState(false);
    }
}

void LobbyController::OnNewPlayerJoined(const NewPlayerJoinedEventArgs& args) {
    RefreshMembers();
    Warn(Texts::NewPlayerJoined, NameOf(args.JoinedPlayer));
    CancelMatchmaking();
}

void LobbyController::OnNewPlayerInvited(const NewPlayerInvitedEventArgs& args) {
    RefreshMembers();
    Warn(Texts::NewPlayerInvited, NameOf(args.InviteSender), NameOf(args.InvitedPlayer));
}

void LobbyController::OnPlayerLeft(const PlayerLeftEventArgs& args) {
    RefreshMembers();
    Warn(Texts::PlayerLeft, NameOf(args.LeftPlayer));
    CancelMatchmaking();
}

void LobbyController::OnPlayerKickedEvent(const PlayerKickedEventArgs& args) {
    if (args.KickedPlayer->IsLocal()) {
        Dialogs::Message(LocalizedTexts::Common::Attention(), Texts::YouHaveBeenKicked(), nullptr);
        return;
    }
    RefreshMembers();
    Warn(Texts::PlayerKicked, NameOf(args.KickInitiator), NameOf(args.KickedPlayer));
    CancelMatchmaking();
}

void LobbyController::OnPlayerRefused(const PlayerRefusedEventArgs& args) {
    RefreshMembers();
    Warn(Texts::PlayerRefused, NameOf(args.RefusedPlayer));
}

void LobbyController::OnPlayerRevoked(const PlayerRevokedEventArgs& args) {
    RefreshMembers();
    Warn(Texts::PlayerRevoked, NameOf(args.InviteSender), NameOf(args.RevokedPlayer));
}

void LobbyController::OnLobbyOwnerChanged(const LobbyOwnerChangedEventArgs& args) {
    RefreshLobbyState();
    Warn(Texts::OwnerWasChanged, NameOf(args.Owner));
    // The old one may have left while they were searching.
    if (args.Owner->IsLocal()) EnsureLobbyJoinable();
}

void LobbyController::OnLobbyDataChangedEvent(const LobbyDataChangedEventArgs& args) {
    std::string changed;
    for (const auto& [key, value] : args.LobbyData) changed += (changed.empty() ? "" : ",") + key;
    LoggerOf<LobbyController>().Info("OnLobbyDataChangedEvent " + changed);
    if (LobbyDataExtensions::IsLobbyOptionsChanged(args)) {
        RefreshToolbar();
        ShowPlayOptions();
        CancelMatchmaking();
    }
    if (LobbyDataExtensions::IsSomeMemberBadgeIdChanged(args)) RefreshMembers();
}

void LobbyController::OnLobbyTypeChanged(const LobbyTypeChangedEventArgs&) {
    RefreshToolbar();
    CancelMatchmaking();
}

void LobbyController::OnLobbyChatMessage(const LobbyChatMessageEventArgs& args) {
    const OrvexLobbyMessage& message = args.LobbyMessage;
    if (!service->IsInLobby()) return;
    const std::shared_ptr<OrvexLobby> lobby = service->CurrentLobby();
    // Spectators aren't heard.
    if (lobby->IsLobbyMember(message.SenderId))
        _lobbyChat->AddPlayerMessage(*lobby->GetLobbyMember(message.SenderId), message.Message);
}

void LobbyController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_createLobbyButton));
    visit(FIELD(_lobbyMembersView));
    visit(FIELD(_lobbySpectatorsView));
    visit(FIELD(_lobbyChat));
    visit(FIELD(_lobbyToolbar));
    visit(FIELD(_leaveButton));
    visit(FIELD(_lobbyTypeSelectDialog));
    visit(FIELD(_playButton));
}

}  // namespace game

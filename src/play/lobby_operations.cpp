/*
 * Carries out the lobby and match actions that screens share, from the question to the player up
 * to the message about a failure. Creating or joining first goes through IsBlockedByMatch;
 * requests then mostly run behind a wait dialog in Run, which turns an exception into a message
 * through TellFailure. Joining a match enters the Photon room before StartGame hands the player's
 * attributes to GameManager. OnGameExit is the way back: it updates the lobby, then loads the main
 * scene.
 */
#include "play/lobby_operations.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/app_version.h"
#include "core/assets/scene_names.h"
#include "core/log/tagged_logger.h"
#include "core/routine_await_bridge.h"
#include "core/texts/localized_texts.h"
#include "engine/objects/scene.h"
#include "inventory/inventory_manager.h"
#include "match/game_manager.h"
#include "net/delay.h"
#include "net/photon_matchmaker.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

namespace {

using Texts = LocalizedTexts;

// So long the room holds a place for a player who has left it, and answers RoomCode::TryAgain.
constexpr float playerTimeToLive = 25;
// The way out of a match waits no longer for the back end.
constexpr int exitMilliseconds = 5000;

Ref<OrvexMatchmakingService> Lobbies() {
    return OrvexMatchmakingService::Instance();
}

Ref<Dialog> MakeWaitDialog(const Term& title) {
    return Dialogs::Create(title(), Texts::Common::PleaseWait(), {});
}

void Tell(const Term& title, const std::string& text) {
    Dialogs::Message(title(), text, nullptr);
}

// What the player is told of a failed request; the title is that of failures without a text of their own.
void TellFailure(const std::exception_ptr& failure, const Term& title) {
    // For refusals that belong to normal play: they are logged as information, not as errors, and
    // the player reads a localized text instead of the exception's own.
    const auto refuse = [](const std::exception& refusal, const Term& title, const Term& text) {
        LoggerOf<LobbyOperations>().Info(refusal.what());
        Tell(title, text());
    };
    // Rethrowing lets the handlers sort the failure by its type. The first one that fits is taken,
    // so the one for std::exception has to stay last.
    try {
        std::rethrow_exception(failure);
    } catch (const ConnectionFailedException& lost) {
        // The menu shows that by itself.
        LoggerOf<LobbyOperations>().Info(lost.what());
    } catch (const LobbyIsFullRpcException& refusal) {
        refuse(refusal, Texts::Lobby::JoinFailed, Texts::Lobby::LobbyIsFull);
    } catch (const LobbyJoinRestrictedRpcException& refusal) {
        refuse(refusal, Texts::Lobby::JoinFailed, Texts::Lobby::LobbyJoinRestricted);
    } catch (const LobbyNotFoundRpcException& refusal) {
        refuse(refusal, Texts::Lobby::JoinFailed, Texts::Lobby::LobbyNotFound);
    } catch (const BlockedPlayerRpcException&) {
        Tell(Texts::Common::Error, Texts::Friends::BlockedException());
    } catch (const PhotonConnectionFailedException& refusal) {
        refuse(refusal, Texts::Lobby::JoinFailed, Texts::Common::ServerConnectionFailed);
    } catch (const PrivateGameAccessException& refusal) {
        refuse(refusal, Texts::Lobby::JoinFailed, Texts::Lobby::GameIsClosed);
    } catch (const JoinRoomFailedException& refusal) {
        // Only a full room has a text of its own here. Other codes are shown with the exception's
        // message.
        if (RoomCode(refusal.ReturnCode()) == RoomCode::RoomFull)
            return refuse(refusal, Texts::Lobby::JoinFailed, Texts::Lobby::GameIsFull);
        LoggerOf<LobbyOperations>().Info(refusal.what());
        Tell(Texts::Lobby::JoinFailed, refusal.what());
    } catch (const std::exception& other) {
        LoggerOf<LobbyOperations>().Error(other);
        Tell(title, other.what());
    }
}

template <class T>
Task<> WithoutResult(Task<T> task) {
    // Lets Run take a request that gives a value: the value is dropped, while an exception still
    // passes on to whoever awaits this task.
    co_await task;
}

// Behind a dialog of this title. False when it failed, which the player has been told.
Task<bool> Run(const Term& title, Task<> request, const Term& failureTitle) {
    try {
        co_await BackendActionRunner::AsyncWithView(MakeWaitDialog(title), std::move(request));
        co_return true;
    } catch (...) {
        TellFailure(std::current_exception(), failureTitle);
        co_return false;
    }
}

// Whether the player agrees.
Task<bool> Confirm(const Term& title, const Term& text) {
    const Ref<Dialog> dialog = Dialogs::Confirm(title(), text());
    co_await dialog->ShowAndWait();
    // Any answer but Ok counts as a no.
    co_return dialog.Kept()->ActionButton() == Dialogs::Ok;
}

Task<> Join(std::string region, JoinGameOptions options) {
    // The join is repeated only while the room answers TryAgain; another refusal is passed on at
    // once. With a start at 100 the deadline is 125: a TryAgain at 124.5 leads to one more
    // attempt, one at 125 or later is thrown to the caller. Unscaled time keeps the deadline
    // independent of the game's time scale.
    const float end = Time::UnscaledNow() + playerTimeToLive;
    for (;;) {
        try {
            co_await PhotonMatchmaker::Join(region, options);
            co_return;
        } catch (const JoinRoomFailedException& refusal) {
            if (RoomCode(refusal.ReturnCode()) != RoomCode::TryAgain || Time::UnscaledNow() >= end) throw;
        }
        // The pause stands outside the handler because C++ doesn't allow co_await inside a catch
        // block.
        co_await Delay(1);
    }
}

// What the lobby has to know of the end of a match. The next step may be to join another one, so this is done
// when it returns.
void UpdateLobby(bool gameFinished) {
    const Ref<OrvexMatchmakingService> service = Lobbies();
    // Without a ready connection nothing is sent, so the way to the menu isn't held up.
    if (!OrvexPlayerApi::IsInitialized() || !OrvexPlayerApi::Instance().IsConnectedAndReady()) return;
    std::vector<Task<>> requests;
    // After a finished match the owner clears the lobby's game and opens the lobby again, while
    // other members send nothing. After an early exit whoever is in a lobby leaves it.
    if (gameFinished && service->IsLobbyOwner()) {
        // The lobby was closed when the search began.
        requests = {service->SetLobbyPhotonGame(nullptr), service->SetLobbyJoinable(true)};
    } else if (!gameFinished && service->IsInLobby()) {
        requests = {service->LeaveLobby()};
    }
    // This wait blocks, and the limit holds for each request by itself: an owner's two requests
    // can take close to 10 seconds together. A request that runs out of time ends the loop with a
    // warning, not an exception.
    for (const Task<>& request : requests) {
        if (!request.WaitFor(exitMilliseconds))
            return LoggerOf<LobbyOperations>().Warning(
                "The back end doesn't answer on the way out of a match");
        // The request has completed by now. Asking for its result brings a failure out as an
        // exception, which OnGameExit handles.
        request.Result();
    }
}

Task<> TellAttention(std::string text) {
    // OnGameExit starts this right after asking for the main scene, so the message waits for the
    // next frame.
    co_await BackendActionRunner::NextFrame();
    Tell(Texts::Common::Attention, text);
}

}  // namespace

Task<bool> LobbyOperations::IsBlockedByMatch() {
    if (!GameManager::InGame()) co_return false;
    // A true sends the caller back at once, before it has made any request, so a player who stays
    // in the match loses nothing.
    if (!co_await GameManager::Instance()->ExitGameWithConfirmAsync()) co_return true;
    co_await BackendActionRunner::NextFrame();
    co_return false;
}

Task<> LobbyOperations::CreateLobby() {
    if (co_await IsBlockedByMatch()) co_return;
    // The result isn't needed, since Run has already told the player of a failure.
    co_await Run(Texts::Lobby::CreatingLobby,
                 WithoutResult(Lobbies()->CreateLobby("NewLobby", OrvexLobbyType::Public,
                                                      PublicLobbyMaxMembers, PublicLobbyMaxMembers)),
                 Texts::Common::Error);
}

Task<> LobbyOperations::JoinLobby(std::string lobbyId) {
    if (co_await IsBlockedByMatch()) co_return;
    // The order protects the player's present lobby: ask, check that the new one exists, leave,
    // and only then join. With the leaving first, a lobby that has gone would cost the player the
    // one they had. A no or a failed check returns with the old lobby kept.
    if (Lobbies()->IsInLobby()) {
        if (!co_await Confirm(Texts::Lobby::JoinAnotherLobby, Texts::Lobby::ConfirmJoinAnotherLobby))
            co_return;
        // It may be gone: of two who invite each other, one has come here while the other one was asked.
        if (!co_await Run(Texts::Lobby::JoiningLobby, WithoutResult(Lobbies()->GetLobby(lobbyId)),
                          Texts::Lobby::JoinFailed)) {
            co_return;
        }
        co_await BackendActionRunner::AsyncComplete(Lobbies()->LeaveLobby());
    }
    co_await Run(Texts::Lobby::JoiningLobby, WithoutResult(Lobbies()->JoinLobby(lobbyId)),
                 Texts::Lobby::JoinFailed);
}

Task<> LobbyOperations::JoinGame(std::shared_ptr<const OrvexPhotonGame> photonGame, std::string gameVersion) {
    // The versions have to be equal as texts. They are compared before IsBlockedByMatch, so nobody
    // gives up a running match for one that they can't enter.
    if (AppVersion::GetVersion() != gameVersion) {
        Tell(Texts::Common::Error, FormatText(Texts::Common::IncompatibleVersion(), gameVersion));
        co_return;
    }
    if (co_await IsBlockedByMatch()) co_return;
    const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
    JoinGameOptions options(photonGame->RoomId);
    options.UserId = player->Id;
    options.NickName = player->Name;
    // The dialog is shown by hand and not through Run because it has to stay up from the join
    // through StartGame. It is hidden here only after a failure.
    const Ref<Dialog> dialog = MakeWaitDialog(Texts::Lobby::JoiningGame);
    dialog->Show();
    try {
        // StartGame counts on the player being in the room, so it has to wait until this has
        // returned.
        co_await Join(photonGame->Region, options);
        // The dialog goes with the menu.
        StartGame(false);
    } catch (...) {
        if (dialog) dialog->Hide();
        TellFailure(std::current_exception(), Texts::Lobby::JoinFailed);
    }
}

Task<> LobbyOperations::LeaveLobby() {
    if (co_await Confirm(Texts::Lobby::LeaveLobby, Texts::Lobby::ConfirmLeaveLobby))
        co_await BackendActionRunner::AsyncComplete(Lobbies()->LeaveLobby());
}

Task<> LobbyOperations::RefuseLobbyInvite(std::string lobbyId) {
    return BackendActionRunner::AsyncComplete(Lobbies()->RefuseInvitationToLobby(lobbyId));
}

Task<> LobbyOperations::InviteMember(std::string friendId) {
    co_await Run(Texts::Dialogs::Processing, Lobbies()->InviteMemberToLobby(friendId),
                 Texts::Lobby::JoinFailed);
}

Task<> LobbyOperations::InviteSpectator(std::string friendId) {
    co_await Run(Texts::Dialogs::Processing, Lobbies()->InviteSpectatorToLobby(friendId),
                 Texts::Lobby::JoinFailed);
}

void LobbyOperations::StartGame(bool fromLobby) {
    const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
    PlayerAttributes attributes{.Uid = player->Uid, .Nickname = player->Name, .Avatar = {}};
    // A player without an avatar keeps the empty one set above.
    if (const std::shared_ptr<const std::vector<uint8_t>> avatar = player->Avatar)
        attributes.Avatar = *avatar;
    attributes.BadgeId = int(InventoryManager::Instance()->GetMainBadgeId());
    attributes.FromLobby = fromLobby;
    // OnGameExit goes along as the callback for the end of the match; the lobby is updated and the
    // menu loaded from there.
    GameManager::InitGame(attributes, &OnGameExit);
}

void LobbyOperations::OnGameExit(bool gameFinished, const std::string& errorMsg) {
    // No trouble with the lobby may keep the player from the menu. A lost connection is passed
    // over, other failures are logged, and the main scene is loaded after either.
    try {
        UpdateLobby(gameFinished);
    } catch (const ConnectionFailedException&) {
        // The back end finds out by itself.
    } catch (const std::exception& failure) {
        LoggerOf<LobbyOperations>().Error(failure);
    }
    Scenes::Load(SceneNames::MainScene);
    if (!errorMsg.empty()) TellAttention(errorMsg);
}

}  // namespace game

/*
 * Runs the screen from which a lone player starts a match, and lists the friends while it is open.
 * A press on the play button goes through FindGame to the coroutine FindGameAsync, which awaits
 * Find and turns what it throws into a retry dialog, or into silence for a cancellation. Find
 * stores the server and the options, which ShowChoices and the retry give back to the button. Init
 * has to run before the screen opens, since OnOpen and Reload use the friends service and the text
 * format it fetches.
 */
#include "menu/play_controller.h"

#include <algorithm>

#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/matchmaking/orvex_lobby.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "core/coroutine_runner.h"
#include "core/log/analytics_events.h"
#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "inventory/inventory_manager.h"
#include "modes/level_definitions.h"
#include "net/photon_matchmaker.h"
#include "play/connection_failure_text.h"
#include "play/lobby_operations.h"
#include "social/friends/friends_controller.h"
#include "social/friends/player_status_text.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(PlayController);

void PlayController::Init() {
    TabController::Init();
    _playButton->Init();
    ShowChoices();
    _playButton->Canceled(true);
    _playButton->PlayOptionsHandler = {this, &PlayController::OnPlayOptionsSelected};
    friendsService = OrvexFriendsService::Instance();
    // The widget's own text is the format. It is taken here because Reload replaces it with a
    // filled-in text, after which the places are gone.
    inGameFormat = _inGameText->GetText();
    _playButton->PlayHandler = {this, &PlayController::FindGame};
    // ShowLobby acts as well as answers: when it returns true, it has already switched to the
    // friends' tab.
    _playButton->IsBusy = [this] { return ShowLobby(); };
    _eventPanel->PlayHandler = [this](const std::string& mode) { _playButton->PlayMode(mode); };
}

void PlayController::OnRemoved() {
    TabController::OnRemoved();
    search.Cancel();
}

void PlayController::ShowChoices() {
    _playButton->SetRegion(ServerRegistry::GetSelectedServer());
    // The last choice may still be on its way to the back end.
    _playButton->SetPlayOptions(playOptions ? playOptions : PlayOptions::LoadLast());
}

void PlayController::OnOpen() {
    ShowChoices();
    _playButton->Show();
    _shortProfileController->GetObject().SetActive(true);
    UpdateShortProfile();
    _eventPanel->Refresh();
    // OnClose takes these listeners off again, so opening the screen a second time doesn't leave a
    // friend's change with two calls.
    friendsService->FriendAddedEvent.AddListener(this, &PlayController::OnFriendChanged);
    friendsService->FriendRemovedEvent.AddListener(this, &PlayController::OnFriendChanged);
    friendsService->FriendUpdatedEvent.AddListener(this, &PlayController::OnFriendChanged);
    // Friends may have changed while no listener was attached, so the list is read anew at each
    // opening.
    Reload();
    InventoryManager::Instance()->InventoryItemsUpdatedEvent.Add(this, &PlayController::UpdateShortProfile);
}

void PlayController::OnClose() {
    // The inventory manager may not exist when the screen closes; then there is nothing to detach
    // from.
    if (InventoryManager::IsInitialized())
        InventoryManager::Instance()->InventoryItemsUpdatedEvent.Remove(this,
                                                                        &PlayController::UpdateShortProfile);
    // Null until Init has run, and then no friend listeners have been added either.
    if (!friendsService) return;
    friendsService->FriendAddedEvent.RemoveListener(this, &PlayController::OnFriendChanged);
    friendsService->FriendRemovedEvent.RemoveListener(this, &PlayController::OnFriendChanged);
    friendsService->FriendUpdatedEvent.RemoveListener(this, &PlayController::OnFriendChanged);
}

void PlayController::UpdateShortProfile() {
    // Each session has a new player object.
    _shortProfileController->SetPlayer(OrvexPlayerService::Instance()->Player,
                                       OrvexPlayerStatsService::Instance()->Stats);
}

void PlayController::Reload() {
    OrvexFriendsService::Friends friends = friendsService->GetFriends();
    // Compare gives a number, and "> 0" puts the greater friend first. Friends that compare equal
    // keep the order in which the service returned them.
    std::ranges::stable_sort(friends,
                             [](const auto& a, const auto& b) { return FriendComparer::Compare(a, b) > 0; });
    const auto online = std::ranges::count_if(
        friends, [](const auto& each) { return each->OnlineStatus() == OnlineStatus::StateOnline; });
    // With 2 of 5 friends online, the places get 2, 5 and the word for "online".
    _inGameText->SetText(
        FormatText(inGameFormat, online, friends.size(), LocalizedTexts::PlayerStatus::Online()));
    // Moves the list away, so the counting and the size above have to come first.
    _friendsScrollView->ReplaceContent(std::move(friends));
}

// Needs options that hold a value, since SaveAsLast is called through them. The field keeps the
// choice for ShowChoices, which prefers it to the saved one.
void PlayController::OnPlayOptionsSelected(PlayButton::Options options) {
    playOptions = options;
    _playButton->SetPlayOptions(options);
    CoroutineRunner::Instance()->StartRoutine(options->SaveAsLast());
}

// --- the search ---

void PlayController::FindGame(PlayButton::Server photonServer, PlayButton::Options options) {
    // The returned task is dropped, so nobody here would see an exception: FindGameAsync has to
    // handle failures itself.
    FindGameAsync(std::move(photonServer), std::move(options));
}

// The parameters are taken by value because the coroutine goes on after its caller has returned;
// references could dangle by then.
Task<> PlayController::FindGameAsync(PlayButton::Server photonServer, PlayButton::Options options) {
    _playButton->SetPlayOptions(options);
    try {
        // Without a value, default options are searched for, and Find stores those as the current
        // choice.
        co_await Find(photonServer, options.value_or(PlayOptions()));
    } catch (const CanceledException&) {
    } catch (const PhotonConnectionFailedException& failure) {
        // Has its own handler ahead of the general one because the text comes from the kind of
        // failure, not from what().
        OfferRetry(DescribeConnectionFailure(failure));
    } catch (const std::exception& failure) {
        LoggerOf<PlayController>().Error(failure);
        // Some have no words, such as a server that ends between two steps of the search.
        const std::string text = failure.what();
        OfferRetry(text.empty() ? LocalizedTexts::Common::ServerConnectionFailed() : text);
    }
}

bool PlayController::ShowLobby() {
    const Ref<FriendsController>& friends = FriendsController::Instance();
    if (!friends || !OrvexMatchmakingService::Instance()->IsInLobby()) return false;
    const std::shared_ptr<OrvexLobby> lobby = friends->GetLobby();
    // Open invites count like members. A lobby with 1 member and no invite gives 1, which is no
    // company; 1 member and 1 invite give 2, which is.
    const bool hasCompany = lobby->LobbyMembers.Get().size() + lobby->LobbyMemberInvites.Get().size() > 1;
    // Even without company the player is led to the lobby if the play button there is in its play
    // state.
    if (!hasCompany && !friends->GetPlayButton()->IsPlayState()) return false;
    GetTabBar()->Select(friends);
    return true;
}

void PlayController::OfferRetry(const std::string& text) {
    // The menu may be gone.
    if (IsMissing()) return;
    // The dialog reports which button was pressed, and the callback compares it with this very
    // object, so both have to share it.
    const auto again = std::make_shared<DialogButton>(LocalizedTexts::Common::Retry());
    Dialogs::Create(LocalizedTexts::Dialogs::ConnectionFailed(), text, {again, Dialogs::Cancel})
        ->Show([self = Ref(this), again](const DialogButtonRef& button) {
            // The player may have begun another search while this one was failing.
            if (!self || button != again || self->_playButton->IsPlayState()) return;
            // The region is that of the last search. The options may be newer, since
            // OnPlayOptionsSelected writes the same field as Find. Both are put back before the
            // play state is set.
            self->_playButton->SetRegion(self->lastServer);
            self->_playButton->SetPlayOptions(self->playOptions);
            self->_playButton->PlayState(false);
        });
}

Task<> PlayController::Find(PlayButton::Server photonServer, PlayOptions options) {
    // Stored before anything below can fail, because OfferRetry reads them afterwards.
    lastServer = photonServer;
    playOptions = options;
    LoggerOf<PlayController>().Info("Looking for a match of " + options.GameMode);
    try {
        // Built inside the try block, so that a failure here resets the button just like a failed
        // search.
        FindGameFilter filter(GameModeUtils::Load(options.GameMode));
        const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
        filter.SkipWaitForPlayers = true;
        filter.UserId = player->Id;
        filter.NickName = player->Name;
        filter.SandboxFilter = PhotonMatchmaker::GetSandboxFilter(float(player->TimeInGame));
        if (!options.Levels.empty()) filter.Levels = LevelDefinitions::GetLevels(options.Levels);
        // Each search has a new source, so a cancellation meant for an earlier one doesn't end it.
        // OnRemoved reaches the one stored last.
        search = CancellationSource();
        // Captures a copy of the source instead of the controller, so the handler doesn't depend
        // on this object being there.
        _playButton->CancelHandler = [search = search]() mutable { search.Cancel(); };
        // The callback holds the button and tests it at each report, as the menu may go while the
        // search is running.
        const auto showProgress = [button = _playButton](const PhotonServer& location, int32_t, int32_t ping,
                                                         const std::string& info) {
            if (button) button->SetInfo(std::make_shared<PhotonServer>(location), ping, info);
        };
        // The matchmaker gets a location only if a server was given. StartGame is reached only
        // when the search returns without an exception.
        co_await PhotonMatchmaker::Find(photonServer ? std::optional(photonServer->Location) : std::nullopt,
                                        filter, showProgress, search.Token());
        LobbyOperations::StartGame(false);
    } catch (...) {
        // The button may have gone during the wait. Clearing the handler keeps a later press from
        // cancelling a search that has ended.
        if (_playButton) {
            _playButton->CancelHandler = nullptr;
            _playButton->Canceled(false);
        }
        AnalyticsEvents::ReportError(std::current_exception());
        // Passed on so that FindGameAsync can decide what the player is told.
        throw;
    }
}

void PlayController::VisitFields(FieldVisitor& visit) {
    // The widgets are set through this list and used without a test in Init and OnOpen. The
    // friends service, the format and the state of the search are set in code and stay out of it.
    TabController::VisitFields(visit);
    visit(FIELD(_playButton));
    visit(FIELD(_shortProfileController));
    visit(FIELD(_eventPanel));
    visit(FIELD(_friendsScrollView));
    visit(FIELD(_inGameText));
}

}  // namespace game

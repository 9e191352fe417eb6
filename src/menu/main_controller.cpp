#include "menu/main_controller.h"

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/ads/orvex_ads_service.h"
#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/messages/orvex_messages_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "core/ads/video_ads_manager.h"
#include "core/assets/scene_names.h"
#include "core/assets/scene_prefab.h"
#include "core/backend/backend_engine_bridge.h"
#include "core/build_flavor.h"
#include "core/log/analytics_events.h"
#include "core/log/start_timings.h"
#include "core/log/tagged_logger.h"
#include "core/routine_await_bridge.h"
#include "core/storage/cloud_file_store.h"
#include "core/texts/localized_texts.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/platform/frame_pace.h"
#include "engine/text/format_text.h"
#include "engine/widgets/input.h"
#include "inventory/inventory_manager.h"
#include "market/marketplace_notification_view.h"
#include "menu/ad_view.h"
#include "menu/notification_view.h"
#include "menu/play_controller.h"
#include "menu/signin/account_manager.h"
#include "menu/signin/migrate_state_store.h"
#include "options/game_settings_controller.h"
#include "play/lobby_operations.h"
#include "profile/profile_manager.h"
#include "settings/settings_manager.h"
#include "settings/video_settings_manager.h"
#include "social/friends/friends_controller.h"
#include "social/lobby/lobby_invite_dialog.h"
#include "social/messages/messages_controller.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(MainController);

void MainController::OnCreate() {
    _splashScreen->Show();
    *instance = this;
}

// A new screen is a line here. Everybody reaches them by their class: PlayController::Instance().
const std::vector<MainController::MenuScreen> MainController::screens = {
    {"PlayController", {{"PlayTab", "Play", "MainMenu/Play"}}},
    {"ProfileController", {{"ProfileTab", "Person", "Profile/Title"}}},
    {"Clan", {{"ClanTab", "Clan", "MainMenu/Clan"}}},
    {"InventoryController", {{"InventoryTab", "Inventory", "Inventory/InventoryTab"}}},
    {"FriendsController", {{"FriendsTab", "Friends", "Friends/FriendsTab", "UI/Social/FriendsSidebarTab"}}},
    {"MessagesController", {{"MessagesTab", "Messages", "Messages/Title", "UI/SidebarMessagesTab"}}},
    {"Settings", {{"SettingsTab", "Settings", "MainMenu/Settings"}}},
    {"GameModeSelect"},
    {"RegionSelect"},
    {"ItemsController"},
    {"MedalsController"},
};

Routine MainController::LoadScreen(const char* scene, Ref<ITabController>& screen) {
    co_yield ScenePrefab::Instance()->LoadPrefab<TabControllerBase>(scene);
    if (!ScenePrefab::Instance()->Has<TabControllerBase>())
        throw Exception(std::string("The scene ") + scene + " has no TabController");
    screen = ScenePrefab::Instance()->Singleton<TabControllerBase>(_contentTransform, false);
}

Routine MainController::LoadScreens() {
    _splashScreen->SetProgress(LocalizedTexts::LevelLoadingView::Loading());
    std::optional<LoadingPace> pace(std::in_place);
    loaded.resize(screens.size());
    for (size_t i = 0; i < screens.size(); ++i) co_yield LoadScreen(screens[i].scene, loaded[i]);
    pace.reset();

    _orvexManager->ConnectedEvent.Add(this, &MainController::OnConnected);
    _orvexManager->ReconnectedEvent.Add(this, &MainController::OnConnected);
    _orvexManager->ConnectionFailedEvent.Add(this, &MainController::OnConnectionLost);
    _orvexManager->DisonnectedEvent.Add(this, &MainController::OnDisconnected);
    _orvexManager->SignIn();
}

void MainController::OnConnected() {
    StartTimings::Reached("signed in");
    PrepareMenu();
}

Task<> MainController::PrepareMenu() {
    try {
        if (stepsDone == initSteps.size()) {
            ReopenScreen();
        } else {
            Init();
        }
    } catch (const std::exception& failure) {
        AnalyticsEvents::ReportStartupError(ShortTypeName(typeid(failure)));
        LoggerOf<MainController>().Error(failure);
        throw Exception("MainInitError");
    }
    // The stage takes longest when it is drawn for the first time.
    _stage->SetActive(true);
    co_await BackendActionRunner::NextFrame();
    // Otherwise the connection has gone meanwhile, and the splash waits for the next one.
    if (IsMissing() || !OrvexPlayerApi::Instance().IsConnectedAndReady()) co_return;
    _splashScreen->Hide();
    StartTimings::Reached("menu");
    TellOfKeptData();
    ShowAd();
}

const std::vector<MainController::InitStep> MainController::initSteps = {
    [](MainController&) { SettingsManager::Init(std::make_shared<CloudFileStore>()); },
    [](MainController&) { VideoSettingsManager::Instance()->ResetScreenResolution(); },
    [](MainController&) {
        if (!InventoryManager::IsInitialized()) InventoryManager::Init();
    },
    [](MainController&) { ProfileManager::Init(); },
    [](MainController&) { ServerRegistry::Init(); },
    [](MainController&) {
        if (!VideoAdsManager::IsInitialized()) VideoAdsManager::Init();
    },
    [](MainController&) { MigrateStateStore::Migrate(); },
    // It goes on while the player signs out and in again.
    [](MainController&) {
        if (!SoundManager::Instance()->IsInMenu()) SoundManager::Instance()->PlayMenuMusic(false);
    },
    // In matches the display stays on.
    [](MainController&) { Screen::SetMaySleep(true); },
    [](MainController& menu) { menu.InitScreens(); },
    [](MainController&) {
        GameSettingsController::Instance()->SetSession(
            {[] { return ToText(AccountManager::GetLastSignInAccount()); }, &SignOut});
    },
    [](MainController& menu) { menu._sidebar->Select(PlayController::Instance()); },
    [](MainController& menu) { menu.ListenToOthers(); },
    [](MainController& menu) { menu.HandleNotificationsAndInvites(); },
};

Task<> MainController::SignOut() {
    // Nobody is there for a match that is found from now on.
    for (const Ref<PlayButton>& button :
         {PlayController::Instance()->GetPlayButton(), FriendsController::Instance()->GetPlayButton()})
        button->CancelHandler();
    return OrvexManager::Instance()->SignOut();
}

void MainController::InitScreens() {
    for (; screensDone < screens.size(); ++screensDone) {
        const MenuScreen& screen = screens[screensDone];
        if (screen.tab) {
            _sidebar->AddScreen(*screen.tab, loaded[screensDone]);
        } else {
            loaded[screensDone]->Init();
        }
    }
}

void MainController::Init() {
    for (; stepsDone < initSteps.size(); ++stepsDone) initSteps[stepsDone](*this);
    CheckTestAccount();
}

void MainController::TellOfKeptData() {
    const std::string file = std::exchange(*BackendEngineBridge::KeptData, "");
    if (file.empty()) return;
    Dialogs::Message(LocalizedTexts::Common::Attention(), FormatText(Term("Auth/DataWasDamaged")(), file),
                     nullptr);
}

static Routine NothingPressed() {
    co_yield Wait::Until([] { return Input::Touches().empty() && !Input::IsHeld(Key::MouseLeft); });
}

Task<> MainController::ShowAd() {
    try {
        const Task<std::string> request = OrvexAdsService::Instance()->GetAdsDefinition();
        const std::string text = co_await request;
        if (IsMissing()) co_return;
        const AdsDefinition definition = FromJson<AdsDefinition>(text);
        LoggerOf<MainController>().Info("Ad \"" + definition.title + "\", " +
                                        (definition.isFirstStart ? "" : "not ") + "the first start");
        // It must not come between a finger and what that is pressing.
        co_await NothingPressed();
        if (IsMissing()) co_return;
        _adView->Show(definition);
    } catch (...) {
        LoggerOf<MainController>().Error(std::current_exception());
    }
}

void MainController::ReopenScreen() {
    // An overlay may have taken its place.
    const auto* screen = dynamic_cast<const UI::Controller*>(_sidebar->CurrentController().OrNull());
    if (screen && screen->IsOpen()) {
        // A section opens at its first tab, but the player shall find it as it was.
        std::vector<Action<>> ways;
        for (const Ref<TabBar>& bar : screen->GetObject().FindAllInChildren<TabBar>(true)) {
            if (const Ref<ITabController>& tab = bar->CurrentController())
                ways.push_back([bar, tab] { bar->Select(tab); });
        }
        // Those that cover the menu lie beside the section.
        for (const Ref<TabControllerBase>& part : Scenes::FindComponents<TabControllerBase>()) {
            if (part->IsOpen()) ways.push_back(part->WayBack());
        }
        _sidebar->CurrentController()->Close();
        _sidebar->CurrentController()->Open();
        for (const Action<>& way : ways) way();
    }
    // Much may have happened without this client.
    for (const Ref<ITabController>& each : loaded) each->NewNotificationEvent();
    // The lobby has gone with the old connection.
    FriendsController::Instance()->ShowLobbyState();
}

void MainController::OnRemoved() {
    StopListening();
    *instance = nullptr;
}

void MainController::ListenToOthers() {
    const Ref<OrvexMatchmakingService> lobbies = OrvexMatchmakingService::Instance();
    lobbies->LobbyJoinedEvent.AddListener(this, &MainController::OnLobbyJoined);
    lobbies->ReceivedInviteEvent.AddListener(this, &MainController::OnReceivedInviteEvent);
    OrvexFriendsService::Instance()->NewFriendshipRequestEvent.AddListener(
        this, &MainController::OnNewFriendshipRequest);
    OrvexMessagesService::Instance()->MessageFromFriendEvent.AddListener(
        this, &MainController::OnMessageFromFriend);
    OrvexMarketplaceService::Instance()->PlayerRequestClosedEvent.AddListener(
        this, &MainController::OnMarketplaceRequestClosed);
}

void MainController::StopListening() {
    if (const Ref<OrvexMarketplaceService> market = OrvexMarketplaceService::Instance())
        market->PlayerRequestClosedEvent.RemoveListener(this, &MainController::OnMarketplaceRequestClosed);
    if (const Ref<OrvexMatchmakingService> lobbies = OrvexMatchmakingService::Instance()) {
        lobbies->LobbyJoinedEvent.RemoveListener(this, &MainController::OnLobbyJoined);
        lobbies->ReceivedInviteEvent.RemoveListener(this, &MainController::OnReceivedInviteEvent);
    }
    if (const Ref<OrvexFriendsService> friends = OrvexFriendsService::Instance())
        friends->NewFriendshipRequestEvent.RemoveListener(this, &MainController::OnNewFriendshipRequest);
    if (const Ref<OrvexMessagesService> messages = OrvexMessagesService::Instance())
        messages->MessageFromFriendEvent.RemoveListener(this, &MainController::OnMessageFromFriend);
}

void MainController::OnLobbyJoined(const LobbyJoinedEventArgs&) {
    // From now on the player plays with the others.
    PlayController::Instance()->GetPlayButton()->CancelHandler();
    OpenFriends();
    FriendsController::Instance()->OpenFriendsTab();
}

void MainController::OpenFriends() {
    const Ref<ITabController> friends = FriendsController::Instance();
    // Selecting the open tab leaves what lies over it.
    if (_sidebar->CurrentController() == friends) _sidebar->CloseOverlays();
    _sidebar->Select(friends);
}

void MainController::OpenFriendRequests() {
    OpenFriends();
    FriendsController::Instance()->OpenRequestsTab();
}

void MainController::OnReceivedInviteEvent(const ReceivedInviteEventArgs& args) {
    _notificationView->ShowLobbyInvite(*args.LobbyInvite);
    _notificationView->ActionHandler = [lobby = args.LobbyInvite->LobbyId] {
        LobbyOperations::JoinLobby(lobby);
    };
}

void MainController::OnNewFriendshipRequest(const std::shared_ptr<OrvexFriend>& player) {
    _notificationView->ShowNewFriendshipRequest(player);
    _notificationView->ActionHandler = {this, &MainController::OpenFriendRequests};
}

void MainController::OnMessageFromFriend(const OrvexUserMessagesEventArgs& args) {
    if (MessagesController::Instance()->IsOpen()) return;
    const std::shared_ptr<OrvexFriend>& sender = args.OrvexUserMessage->Sender;
    if (!sender) return;
    _notificationView->ShowNewFriendMessage(sender, args.OrvexUserMessage->Message);
    _notificationView->ActionHandler = [sender] { MessagesController::Instance()->OpenWith(sender); };
}

void MainController::OnMarketplaceRequestClosed(const PlayerRequestClosedEventArgs& args) {
    _marketplaceNotificationView->Show(*args.Request);
}

Task<> MainController::HandleNotificationsAndInvites() {
    co_await AnswerLaunchNotification();
    if (IsMissing()) co_return;
    const OrvexMatchmakingService::Invites invites =
        OrvexMatchmakingService::Instance()->LobbyInvitesIncoming();
    ProcessLobbyInvites({invites.begin(), invites.end()});
}

Task<> MainController::AnswerLaunchNotification() {
    const std::optional<OrvexNotification> notification = BackendEngineBridge::TakePendingNotification();
    if (!notification) co_return;
    if (notification->IsLobbyInvite()) co_await LobbyOperations::JoinLobby(notification->LobbyId);
    if (notification->IsFriendshipRequest()) OpenFriendRequests();
    if (notification->IsFriendMessage()) MessagesController::Instance()->OpenWith(notification->FriendId);
}

void MainController::ProcessLobbyInvites(std::deque<std::shared_ptr<const OrvexLobbyInvite>> invites) {
    if (invites.empty() || OrvexMatchmakingService::Instance()->IsInLobby()) return;
    const std::shared_ptr<const OrvexLobbyInvite> next = invites.front();
    invites.pop_front();
    _lobbyInviteDialog->Show(next, [this, invites] { ProcessLobbyInvites(invites); });
}

void MainController::CheckTestAccount() {
    if (!BuildFlavor::IsTestBuild()) return;
    if (!OrvexSettingsService::Instance()->GetSetting("build_test_accounts") || BuildFlavor::IsTestAccount())
        return;
    Dialogs::Message(LocalizedTexts::Common::Error(), "Access denied!", [] { Loop::Quit(); });
}

void MainController::OnConnectionLost() {
    _splashScreen->Show();
    // Screens that cover the menu have come after it.
    _splashScreen->GetObject().SetAsLastSibling();
    _stage->SetActive(false);
}

void MainController::OnDisconnected() {
    Scenes::Load(SceneNames::MainScene);
}

void MainController::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_orvexManager));
    visit(FIELD(_splashScreen));
    visit(FIELD(_contentTransform));
    visit(FIELD(_sidebar));
    visit(FIELD(_lobbyInviteDialog));
    visit(FIELD(_notificationView));
    visit(FIELD(_marketplaceNotificationView));
    visit(FIELD(_adView));
    visit(FIELD(_stage));
}

}  // namespace game

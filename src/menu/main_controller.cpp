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
#include "engine/platform/window.h"
#include "inventory/inventory_manager.h"
#include "items/inventory_controller.h"
#include "items/items_controller.h"
#include "items/medals_controller.h"
#include "market/marketplace_notification_view.h"
#include "menu/ad_view.h"
#include "menu/notification_view.h"
#include "menu/play_controller.h"
#include "menu/profile/profile_controller.h"
#include "menu/sidebar.h"
#include "menu/signin/migrate_state_store.h"
#include "net/regions/region_select_controller.h"
#include "options/settings_controller.h"
#include "play/game_mode_select_controller.h"
#include "play/lobby_operations.h"
#include "profile/profile_manager.h"
#include "settings/settings_manager.h"
#include "settings/video_settings_manager.h"
#include "social/clan_controller.h"
#include "social/friends/friends_controller.h"
#include "social/lobby/lobby_invite_dialog.h"
#include "social/messages/messages_controller.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(MainController);

static const TaggedLogger Logger = TaggedLogger::Create<MainController>();

void MainController::OnCreate() {
    _splashScreen->Show();
    *instance = this;
}

template <class T>
Routine MainController::Load(MainController& menu, const char* scene, Ref<ITabController>& screen) {
    co_yield ScenePrefab::Instance()->LoadPrefab<T>(scene);
    screen = ScenePrefab::Instance()->Singleton<T>(menu._contentTransform, false);
}

// Everybody reaches them by their class: PlayController::Instance(). The sidebar has a tab for most; others
// open the rest.
const std::vector<MainController::MenuScreen> MainController::screens = {
    {"PlayController", &Load<PlayController>, &Sidebar::SetPlayController},
    {"ProfileController", &Load<ProfileController>, &Sidebar::SetProfileController},
    {"Clan", &Load<ClanController>, &Sidebar::SetClanController},
    {"InventoryController", &Load<InventoryController>, &Sidebar::SetInventoryController},
    {"FriendsController", &Load<FriendsController>, &Sidebar::SetFriendController},
    {"Settings", &Load<SettingsController>, &Sidebar::SetSettingsController},
    {"MessagesController", &Load<MessagesController>, &Sidebar::SetMessagesController},
    {"GameModeSelect", &Load<GameModeSelectController>},
    {"RegionSelect", &Load<RegionSelectController>},
    {"ItemsController", &Load<ItemsController>},
    {"MedalsController", &Load<MedalsController>},
};

Routine MainController::LoadScreens() {
    _splashScreen->SetProgress(LocalizedTexts::LevelLoadingView::Loading());
    std::optional<LoadingPace> pace(std::in_place);
    loaded.resize(screens.size());
    for (size_t i = 0; i < screens.size(); ++i) co_yield screens[i].load(*this, screens[i].scene, loaded[i]);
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
        Logger.Error(failure);
        throw Exception("MainInitError");
    }
    // It takes longest when it is drawn for the first time.
    _stage->SetActive(true);
    co_await BackendActionRunner::NextFrame();
    // Otherwise the connection has gone meanwhile, and the splash waits for the next one.
    if (IsMissing() || !OrvexPlayerApi::Instance().IsConnectedAndReady()) co_return;
    _splashScreen->Hide();
    StartTimings::Reached("menu");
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
    // It goes on while the player signs out and in again.
    [](MainController&) {
        if (!SoundManager::Instance()->IsInMenu()) SoundManager::Instance()->PlayMenuMusic(false);
    },
    [](MainController&) { MigrateStateStore::Migrate(); },
    // In matches the display stays on.
    [](MainController&) { Screen::SetMaySleep(true); },
    [](MainController& menu) { menu.InitScreens(); },
    [](MainController&) {
        GameSettingsController::Instance()->SetSession(
            {[] { return ToText(AccountManager::GetLastSignInAccount()); },
             [] { return OrvexManager::Instance()->SignOut(); }});
    },
    [](MainController& menu) { menu._sidebar->Select(PlayController::Instance()); },
    [](MainController& menu) { menu.ListenToOthers(); },
    [](MainController& menu) { menu.HandleNotificationsAndInvites(); },
};

void MainController::InitScreens() {
    for (; screensDone < screens.size(); ++screensDone) {
        const MenuScreen& screen = screens[screensDone];
        if (screen.place) {
            ((*_sidebar).*screen.place)(loaded[screensDone]);
        } else {
            loaded[screensDone]->Init();
        }
    }
}

void MainController::Init() {
    for (; stepsDone < initSteps.size(); ++stepsDone) initSteps[stepsDone](*this);
    CheckTestAccount();
}

Task<> MainController::ShowAd() {
    try {
        const Task<std::string> request = OrvexAdsService::Instance()->GetAdsDefinition();
        const std::string text = co_await request;
        if (IsMissing()) co_return;
        const AdsDefinition definition = FromJson<AdsDefinition>(text);
        Logger.Info("Ad \"" + definition.title + "\", " + (definition.isFirstStart ? "" : "not ") +
                    "the first start");
        _adView->Show(definition);
    } catch (...) {
        Logger.Error(std::current_exception());
    }
}

void MainController::ReopenScreen() {
    if (const Ref<ITabController> screen = _sidebar->CurrentController()) {
        screen->Close();
        screen->Open();
    }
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
    _sidebar->Select(FriendsController::Instance());
    FriendsController::Instance()->OpenFriendsTab();
}

void MainController::OpenFriendRequests() {
    _sidebar->Select(FriendsController::Instance());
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

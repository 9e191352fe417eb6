#pragma once

#include <deque>

#include "engine/base/task.h"
#include "menu/sidebar.h"
#include "menu/signin/orvex_manager.h"

namespace game {

class AdView;
class MarketplaceNotificationView;
class ITabController;
class LobbyInviteDialog;
class NotificationView;
class OrvexFriend;
struct OrvexLobbyInvite;
struct LobbyJoinedEventArgs;
struct OrvexUserMessagesEventArgs;
struct PlayerRequestClosedEventArgs;
struct ReceivedInviteEventArgs;

// The root of the menu, scene "Main". It loads the screens behind the splash, has the player signed in, and
// opens the menu once they are. While the connection is lost the splash is back.
class MainController : public Component {
public:
    // The menu; missing outside the main scene.
    static const Ref<MainController>& Instance() { return *instance; }

    void OnCreate() override;
    void OnStart() override { StartRoutine(LoadScreens()); }
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // A screen of the menu, which is a scene of its own. Others open those that have no tab.
    struct MenuScreen {
        const char* scene;
        std::optional<Sidebar::Tab> tab;
    };
    static const std::vector<MenuScreen> screens;
    Routine LoadScreen(const char* scene, Ref<ITabController>& screen);
    Routine LoadScreens();
    void InitScreens();

    // Called for the first connection and each later one.
    void OnConnected();
    void OnConnectionLost();
    void OnDisconnected();

    // Prepares the menu. Ends with it in sight, or fails with "MainInitError" and leaves the splash to the
    // next connection.
    Task<> PrepareMenu();
    void Init();
    void ReopenScreen();
    // Tells of what the back end of this computer had to put aside.
    void TellOfKeptData();
    // Shows the back end's banner, which nobody has to wait for.
    Task<> ShowAd();
    // Signs the player out. Ends the searches for a match first.
    static Task<> SignOut();
    // Listens to what others want of the player, while they are in the menu.
    void ListenToOthers();
    void StopListening();
    void OnLobbyJoined(const LobbyJoinedEventArgs& args);
    void OnReceivedInviteEvent(const ReceivedInviteEventArgs& args);
    void OnNewFriendshipRequest(const std::shared_ptr<OrvexFriend>& player);
    void OnMessageFromFriend(const OrvexUserMessagesEventArgs& args);
    void OnMarketplaceRequestClosed(const PlayerRequestClosedEventArgs& args);
    // Leads the player to their friends.
    void OpenFriends();
    void OpenFriendRequests();
    // Shows the notification with which the player has started the game, and then the invites that have
    // waited for them.
    Task<> HandleNotificationsAndInvites();
    Task<> AnswerLaunchNotification();
    // Shows invites one after the other, until the player is in a lobby.
    void ProcessLobbyInvites(std::deque<std::shared_ptr<const OrvexLobbyInvite>> invites);

    // Ends a test build for who is no tester.
    void CheckTestAccount();

    static inline ClientLocal<Ref<MainController>> instance;

    Ref<OrvexManager> _orvexManager;
    Ref<SplashScreen> _splashScreen;
    Ref<Object> _contentTransform;
    Ref<Sidebar> _sidebar;
    Ref<LobbyInviteDialog> _lobbyInviteDialog;
    Ref<NotificationView> _notificationView;
    Ref<MarketplaceNotificationView> _marketplaceNotificationView;
    Ref<AdView> _adView;
    // The 3D scene behind the menu. It costs nothing while the splash covers it.
    Ref<Object> _stage;

    // The screens in the order of the table.
    std::vector<Ref<ITabController>> loaded;
    size_t screensDone = 0;

    // What the menu needs once the player is signed in. Each step is done once, however often the connection
    // is lost and the preparation begins again.
    using InitStep = void (*)(MainController& menu);
    static const std::vector<InitStep> initSteps;
    size_t stepsDone = 0;
};

}  // namespace game

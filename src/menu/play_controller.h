#pragma once

#include "engine/base/task.h"
#include "engine/widgets/text.h"
#include "menu/event/event_panel.h"
#include "menu/profile/short_profile_controller.h"
#include "play/play_button.h"
#include "play/play_screen.h"
#include "social/friends/friends_scroll_view.h"
#include "ui/tabs/tab_controller.h"

namespace game {

class OrvexFriend;
class OrvexFriendsService;

// The menu's first screen: who the player is, and the way into a match for those who play alone.
class PlayController : public TabController<PlayController>, public IPlayScreen {
public:
    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

    // Looks for a match, and takes the player into it. Tells what has failed, and offers to try again.
    void FindGame(PlayButton::Server photonServer, PlayButton::Options playOptions);
    // Ends a search with the screen.
    void OnRemoved() override;
    // Shows and counts the friends.
    void Reload();

    Ref<PlayButton> GetPlayButton() const override { return _playButton; }
    std::shared_ptr<OrvexLobby> GetLobby() const override { return nullptr; }

protected:
    void OnOpen() override;
    // Closes the screen; a search goes on.
    void OnClose() override;

private:
    Task<> FindGameAsync(PlayButton::Server photonServer, PlayButton::Options playOptions);
    Task<> Find(PlayButton::Server photonServer, PlayOptions playOptions);
    void OfferRetry(const std::string& text);
    // Whoever is in a lobby with others plays with them, from there. False when the player is alone.
    bool ShowLobby();
    void ShowChoices();
    void UpdateShortProfile();
    void OnPlayOptionsSelected(PlayButton::Options options);
    void OnFriendChanged(const std::shared_ptr<OrvexFriend>&) { Reload(); }

    Ref<SoloPlayButton> _playButton;
    Ref<ShortProfileController> _shortProfileController;
    Ref<EventPanel> _eventPanel;
    Ref<FriendsScrollView> _friendsScrollView;
    // A text with places for the friends who are online, for all friends, and for the word "online".
    Ref<Text> _inGameText;

    Ref<OrvexFriendsService> friendsService;
    std::string inGameFormat;
    // Cancels the last search.
    CancellationSource search;
    PlayButton::Server lastServer;
    PlayButton::Options playOptions;
};

}  // namespace game

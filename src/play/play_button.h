#pragma once

#include "engine/animation/animator.h"
#include "play/play_options_button.h"
#include "play/region_label.h"

namespace game {

// Begins the search for a match, shows how it goes on, and cancels it. The search itself is its screen's
// work:
//
//     button->PlayHandler = Action<...>(this, &PlayController::FindGame);
//     button->CancelHandler = [cancellation] { cancellation.Cancel(); };
//     ...
//     button->Canceled(false);  // it has ended without a match
class PlayButton : public View {
public:
    using Server = ServerRegistry::Server;
    using Options = std::optional<PlayOptions>;

    // Called when a search has begun, or has ended.
    Action<bool> PlayStateChanged;
    Action<Server, Options> PlayHandler;
    // Called when the player has chosen what to play, or where.
    Action<Options> PlayOptionsHandler;
    Action<Server> RegionHandler;
    // Called to cancel the search. Cleared when that ends.
    Action<> CancelHandler;

    virtual void Init();
    // Shows a search: asks the screen to search, by PlayHandler.
    virtual void PlayState(bool showStateLabel);
    // Shows that nobody searches any longer. Does nothing on an idle button unless forced.
    virtual void Canceled(bool force);
    bool IsPlayState() const { return isPlayState; }

    void SetRegion(Server server);
    void SetPlayOptions(Options options);
    void SetPing(int ping) { _regionLabel->SetPing(ping); }
    void SetStateInfo(const std::string& info) { _stateLabel->SetStateText(info); }
    // Shows what the matchmaker tells while it searches.
    void SetInfo(Server location, int ping, const std::string& info);
    void SetInteractable(bool value);

    const Ref<PlayOptionsButton>& GetPlayOptionsButton() const { return _playOptionsButton; }
    const Ref<RegionLabel>& GetRegionLabel() const { return _regionLabel; }

    void Show() override;
    // Hides the button. A search goes on, but can't be cancelled any more.
    void Hide() override;
    void OnEnabled() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    virtual void OnInit() = 0;
    // Called when the player wants to play there.
    virtual void Play(Server region) = 0;
    // Runs the action with the player's region. Asks for one first if there is none yet.
    void WithRegion(Action<Server> action);

    void SelectPlayOptions(const Options& options);
    void Play(Server region, Options options) { PlayHandler(std::move(region), std::move(options)); }

private:
    void OnPress();
    void ShowIdle();
    Routine ShowPastTime();

    Ref<RegionLabel> _regionLabel;
    Ref<StateLabel> _stateLabel;
    Ref<PlayOptionsButton> _playOptionsButton;
    Ref<Text> _pastTimeText;
    Ref<Button> _button;
    Ref<Text> _buttonText;
    Ref<Animator> _animator;

    bool isPlayState = false;
    float startTime = 0;
};

// The play button for who plays alone. Each press lets the player choose the mode; where and what is shown
// while searching.
class SoloPlayButton : public PlayButton {
public:
    // Asked when the player wants to play: whether they can't, because something else is under way.
    std::function<bool()> IsBusy;

    // Begins to search for a match of this mode, without asking. Does nothing while one is searched for.
    void PlayMode(const std::string& mode);
    void Canceled(bool force) override;

protected:
    void OnInit() override { Hide(); }
    void Play(Server region) override;

private:
    void Search(const Server& region, const Options& choice);
};

// The play button for the owner of a lobby, who chooses region and mode beforehand, on the labels. Its screen
// decides whether to search, and calls PlayState itself.
class LobbyPlayButton : public PlayButton {
protected:
    void OnInit() override;
    void Play(Server region) override;

private:
    void ChooseOptions();
};

}  // namespace game

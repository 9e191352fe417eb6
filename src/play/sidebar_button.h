#pragma once

#include "engine/animation/animator.h"
#include "ui/tabs/tab_button.h"

namespace game {

// Shows that a match is being searched for.
class PlayState : public View {
public:
    void Show() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Animator> _animator;
};

// Opens an area of the menu. It glows while that is open, counts what is new there, and shows while a match
// is searched for from there.
class SidebarButton : public TabButton {
public:
    void SetSelected(bool selected) override;
    void SetNotificationCount(int count) override;
    // The button beside it.
    Ref<Button> GetButton() const override;
    // Takes the screen that it opens, and the play button's PlayStateChanged when that has one.
    void SetTabController(const Ref<ITabController>& controller) override;

    void VisitFields(FieldVisitor& visit) override;

protected:
    Ref<Image> _glowImage;
    Ref<Image> _iconImage;
    // A colour for buttons that tell something by it.
    Colour _notificationIconColor = Colour::White;
    Colour _backgroundColor = Colour::White;
    Colour _selectedColor = Colour::White;
    // The number of what is new; may be missing.
    Ref<Text> _notificationText;
    Ref<PlayState> _inPlayIndicator;

private:
    void ShowSearch(bool searching) { _inPlayIndicator->SetVisible(searching); }
};

}  // namespace game

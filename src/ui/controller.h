#pragma once

#include "engine/animation/animator.h"
#include "engine/base/event.h"
#include "engine/widgets/canvas.h"

namespace game::UI {

// The base of every screen: initialised once, then opened and closed. A closed screen lets the pointer
// through.
//
// A screen with a state machine is animated. It gets the triggers "open", "close", "open_left" and
// "open_right"; the opening clips bring the canvas group's alpha up from 0, and the closing clip calls
// OnAnimationClose at its end.
class Controller : public Component {
public:
    // Raised with the new state, before the hooks OnOpen and OnClose.
    Event<bool> OpenStateChangedEvent;

    bool IsInitialized() const { return isInitialized; }
    bool IsOpen() const { return isOpen; }

    // Initialises the screen; a second call does nothing. Overrides call their base first.
    virtual void Init();
    // Open and Close do nothing on a screen that is not initialised, or already so.
    virtual void Open();
    virtual void Close();

    // Whether the screen takes the pointer; needs Init.
    virtual void SetActive(bool active);
    virtual bool IsBlockRaycasts() const;
    // Called when the closing animation is over. A screen that was opened again meanwhile stays.
    virtual void OnAnimationClose();
    // Slides the screen in from that side; for screens with an animator.
    void TriggerLeft();
    void TriggerRight();

    bool Invoke(std::string_view operation) override;
    // An animator loses its state with its object's activity: an open screen comes in anew, a closing one is
    // gone.
    void OnEnabled() override;
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    virtual void OnInit() {}
    virtual void OnOpen() = 0;
    virtual void OnClose() = 0;

    virtual void InitCanvasGroup();
    virtual void InitAnimator();
    virtual void SetObjectActive(bool active);
    // Plays the opening or closing animation; only for screens with an animator.
    virtual void PlayOpenAnimation(bool open, bool skip);
    virtual void RaiseOpenStateChanged();
    // Takes back Init, which runs again afterwards. The object stays as it is.
    virtual void Uninit();

    // Missing before Init; the animator also on screens without a state machine.
    const Ref<CanvasGroup>& GetCanvasGroup() const { return canvasGroup; }
    const Ref<Animator>& GetAnimator() const { return animator; }

    Ref<StateMachine> _animatorController;

private:
    Ref<CanvasGroup> canvasGroup;
    Ref<Animator> animator;
    bool isInitialized = false;
    bool isOpen = false;
};

}  // namespace game::UI

/*
 * Shows the button while a weapon can be taken, with the icon of that weapon. UpdateView first
 * completes a running way out, then fades the icon, and then compares what can be taken with
 * whether the button is active. On the way out the button stays active until hideTime has passed,
 * so that the animation can be seen.
 */
#include "hud/touch/pickup_button.h"

#include "engine/animation/animator.h"
#include "engine/objects/loop.h"
#include "engine/widgets/image.h"
#include "player/drops/weapon_drop_controller.h"
#include "player/drops/weapon_pickup_controller.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(PickupButton);

namespace {

constexpr float hideDuration = 0.3f;
// Which of the two ways to come and go: for a weapon nearby, and for one that is looked at.
constexpr int nearbyFade = 1;
constexpr int remoteFade = 2;

}  // namespace

void PickupButton::VisitFields(FieldVisitor& visit) {
    HudButton::VisitFields(visit);
    visit(FIELD(_iconImage));
    visit(FIELD(_fadeInCurve));
}

void PickupButton::OnCreate() {
    HudButton::OnCreate();
    animator = Find<Animator>();
}

void PickupButton::Show(bool shown) {
    // Every direct showing or hiding cancels a way out that is still running.
    hiding = false;
    // Starts it anew.
    if (animator) {
        // Held in a local while the animator has none, so that the same machine can be given back.
        const Ref<StateMachine> machine = animator->GetStateMachine();
        animator->SetStateMachine(nullptr);
        animator->SetStateMachine(machine);
    }
    SetShown(shown);
}

void PickupButton::Play(const char* trigger, int fadeType) {
    animator->SetTrigger(trigger);
    animator->SetInteger("FadeType", fadeType);
}

void PickupButton::SetPlayerController(const Ref<PlayerController>& player) {
    Show(false);
}

void PickupButton::UpdateView(PlayerController& player) {
    const float now = Time::Now();
    // Stands before the IsMine check, so a way out also ends while the player is somebody else's.
    // If a weapon can be taken again by then, the same call shows the button anew below.
    if (hiding && now > hideTime) Show(false);
    if (!player.IsMine()) return;

    Colour colour = _iconImage->GetColour();
    colour.a = _fadeInCurve(now - iconChangeTime);
    _iconImage->SetColour(colour);

    const WeaponPickupController& pickup = *player.WeaponryController()->WeaponPickupController().OrNull();
    // Looking at a weapon goes before standing by one: if both are possible, the remote one
    // decides the fade and the icon.
    const bool isRemote = pickup.CanRemotelyTakeWeapon();
    const bool isAble = isRemote || pickup.CanTakeNearbyWeapon();
    if (!IsActive() && isAble) {
        Show(true);
        // Follows Show, which restarts the state machine.
        Play("Activate", isRemote ? remoteFade : nearbyFade);
    } else if (IsActive() && !hiding && !isAble) {
        hiding = true;
        // If the weapon is lost at 10.0, hideTime is 10.3 and the first update after that switches
        // the button off. The hiding flag keeps later frames from pushing the time back.
        hideTime = now + hideDuration;
        Play("Deactivate", nearbyFade);
    }
    // The one that a press takes.
    if (isAble) {
        const Ref<WeaponParameters> weapon = isRemote
                                                 ? pickup.RemoteDroppedWeaponController()->WeaponParameters()
                                                 : pickup.NearbyPickupWeapon();
        ShowIcon(weapon->Sprites().Icon());
    }
}

void PickupButton::ShowIcon(const Ref<Sprite>& icon) {
    // Without this, iconChangeTime would be renewed in every frame and the fade would never get
    // on.
    if (icon == _iconImage->GetSprite()) return;
    iconChangeTime = Time::Now();
    _iconImage->SetSprite(icon);
}

}  // namespace game

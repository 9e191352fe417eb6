#include "player/grenades/grenade_controller.h"

#include "engine/animation/name_hash.h"
#include "player/animation/mecanim_controller.h"
#include "player/camera/player_main_camera.h"
#include "player/grenades/grenade_manager.h"
#include "player/grenades/grenade_snapshot.h"
#include "player/movement/movement_controller.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_assets.h"
#include "player/weapons/weapon_lod_group.h"
#include "settings/controls_settings_manager.h"

namespace game {

// Seconds in which the character's animator is asked again if it hasn't taken the grenade.
static constexpr float TakeCommandWindow = 0.3f;

// --- its way to a player and back ---

void GrenadeController::PreInitialize(const WeaponAssets& assets) {
    WeaponController::PreInitialize(assets);
    parameters = Ref<GrenadeParameters>(&dynamic_cast<GrenadeParameters&>(*assets.WeaponParameters));
    throwStateHash = NameHash("Shoot_" + AnimationWeaponName()).value;
    unlimited = parameters->Unlimited() && WeaponIdExtensions::IsSpecialGrenade(WeaponId());
}

void GrenadeController::SetAsPrimary(float localTime) {
    WeaponController::SetAsPrimary(localTime);
    fireHeld = secondHeld = false;
    pressTime = -1;
    state.SetState(GrenadeState::TryToSwitch, localTime);
    LodGroup()->SetMeshRenderersEnabled(true);
}

void GrenadeController::SetAsSecondary() {
    WeaponController::SetAsSecondary();
    if (state.current == GrenadeState::Throwing && !unlimited)
        Player()->WeaponryController()->ClearSlot(SlotIndex());
}

void GrenadeController::OnReturnToPool() {
    WeaponController::OnReturnToPool();
    // The thrower may have died in the middle of a throw.
    state = {};
}

void GrenadeController::OnAnimatorStateSet() {
    WeaponController::OnAnimatorStateSet();
    const MecanimLayerState& arms = Mecanim()->GetAnimatorStateInfo(1);
    if (arms.fromSnapshot && IsActive())
        LodGroup()->SetMeshRenderersEnabled(arms.stateHash != throwStateHash);
    if (!IsFpsViewMode() && Mecanim()->IsIdlingWeapon(AnimationWeaponName())) {
        LodGroup()->CombineMesh();
    } else {
        LodGroup()->SplitMesh();
    }
}

std::shared_ptr<WeaponSnapshot> GrenadeController::GetSnapshot() {
    return std::make_shared<GrenadeSnapshot>();
}

// --- over time ---

void GrenadeController::ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) {
    WeaponController::ExecuteCommands(flags, deltaTime, localTime);
    AdvanceState();
    if (state.current != GrenadeState::Ready && state.current != GrenadeState::ReadyToThrow) return;
    if (parameters->ThrowByTap()) {
        if (flags.Fire) {
            Throw(ThrowType::Far);
        } else if (flags.Aim) {
            Throw(ThrowType::Near);
        }
        return;
    }
    // While one button is held, the other one does nothing.
    if (!secondHeld) HandleFireButton(flags.Fire);
    if (!fireHeld) HandleSecondButton(flags.Aim);
}

void GrenadeController::AdvanceState() {
    const float elapsed = LocalTime() - state.changeTime;
    switch (state.current) {
        case GrenadeState::TryToSwitch:
            state.SetState(GrenadeState::Switching, LocalTime());
            break;
        case GrenadeState::Switching:
            if (elapsed > parameters->TakeDuration()) {
                state.SetState(GrenadeState::Ready, LocalTime());
            } else if (elapsed < TakeCommandWindow) {
                BeginTaking();
            }
            break;
        case GrenadeState::Throwing:
            if (elapsed > parameters->ThrowDuration()) FinishThrow();
            break;
        default:
            break;
    }
}

void GrenadeController::HandleFireButton(bool pressed) {
    const bool wasHeld = std::exchange(fireHeld, pressed);
    HandlePress(pressed, wasHeld);
    if (!wasHeld || pressed) return;
    const bool isShort = LocalTime() - pressTime < parameters->NearThrowDuration();
    const bool hasSecondButton =
        ControlsSettingsManager::Instance()->Settings()->IsGrenadeSecondButtonEnabled;
    Throw(isShort && !hasSecondButton ? ThrowType::Near : ThrowType::Far);
}

void GrenadeController::HandleSecondButton(bool pressed) {
    const bool wasHeld = std::exchange(secondHeld, pressed);
    HandlePress(pressed, wasHeld);
    if (wasHeld && !pressed) Throw(ThrowType::Near);
}

void GrenadeController::HandlePress(bool pressed, bool wasHeld) {
    if (!pressed) return;
    if (!wasHeld) {
        pressTime = LocalTime();
    } else if (state.current == GrenadeState::Ready) {
        state.SetState(GrenadeState::ReadyToThrow, LocalTime());
        Mecanim()->SetReadyToThrow();
    }
}

void GrenadeController::Throw(ThrowType type) {
    Mecanim()->SetShootType(type == ThrowType::Far ? 1 : 0);
    Mecanim()->SetShooting();
    const PlayerController& thrower = *Player();
    // The camera may look at the player from elsewhere.
    const Object& eyes =
        thrower.MainCamera() ? thrower.MainCamera()->GetObject() : *thrower.MainCameraHolder();
    const Vector3 direction{0, parameters->GetThrowParameters(type).UpVectorLength, 1};
    GrenadeManager::Instance()->ThrowGrenade(WeaponId(), eyes.Position(), eyes.DirectionToWorld(direction),
                                             thrower.MovementController()->Velocity().Length(), type,
                                             SkinId());
    LodGroup()->SetMeshRenderersEnabled(false);
    state.SetState(GrenadeState::Throwing, LocalTime());
}

void GrenadeController::FinishThrow() {
    if (unlimited) return SetAsPrimary(LocalTime());
    Player()->WeaponryController()->ClearBySlotIndex(SlotIndex());
    state.SetState(GrenadeState::Thrown, LocalTime());
}

REGISTER_CLASS(GrenadeController);

}  // namespace game

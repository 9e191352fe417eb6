#include "hud/player_controls.h"

#include "core/assets/scene_names.h"
#include "core/assets/scene_prefab.h"
#include "core/world/component_extensions.h"
#include "engine/assets/device_info.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/widgets/input.h"
#include "hud/hud_view.h"
#include "hud/keyboard_control.h"
#include "hud/random_inputs_simulator.h"
#include "hud/touch/touch_controller.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "player/weapons/input_locker.h"
#include "settings/controls_settings_manager.h"

namespace game {

REGISTER_CLASS(PlayerControls);

namespace {

const Option touchOption{"touch", nullptr, "plays with the controls of a phone; the mouse is a finger"};

}  // namespace

void PlayerControls::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_sourceType));
}

Routine PlayerControls::CreateInstance(Ref<Object> canvas) {
    if (*instance) throw Exception("PlayerControls already exists!");
    co_yield ScenePrefab::Instance()->LoadPrefab<PlayerControls>(SceneNames::ControlsScene);
    *instance = ScenePrefab::Instance()->Singleton<PlayerControls>(canvas, true);
    PlayerControls& controls = **instance;
    const Ref<ControlsSettingsManager>& settings = ControlsSettingsManager::Instance();
    controls.SetControlsSettings(settings->Settings());
    settings->SettingsChanged.Add(&controls, &PlayerControls::SetControlsSettings);
}

void PlayerControls::OnCreate() {
    if (DeviceInfo::Current().isMobile || Options::IsSet("touch")) _sourceType = InputSourceType::TouchScreen;
    keyboardControl = GetObject().Add<KeyboardControl>();
    touchController = GetRequiredComponent<TouchController>(*this);
    touchController->Initialize();
    hudView = GetRequiredComponentInChildren<HUDView>(*this);
    hudView->Initialize(touchController);
    SetControlsSettings(std::make_shared<ControlsSettings>());
    SetSourceType(_sourceType);
}

void PlayerControls::OnRemoved() {
    if (*instance != this) return;
    Input::SetMouseCaptured(false);
    ControlsSettingsManager::Instance()->SettingsChanged.Remove(this, &PlayerControls::SetControlsSettings);
    *instance = nullptr;
}

void PlayerControls::SetControlsSettings(const std::shared_ptr<ControlsSettings>& settings) {
    if (!settings) throw ArgumentNullException("controlsSettings");
    controlsSettings = settings;
    touchController->SetControlsSettings(*settings);
    hudView->SetControlsSettings(*settings);
}

void PlayerControls::SetSourceType(InputSourceType value) {
    if (value == InputSourceType::InputSimulator)
        inputSimulator = GetRequiredComponent<RandomInputsSimulator>(*this);
    _sourceType = value;
    ShowTouchControls();
}

void PlayerControls::ShowTouchControls() {
    // Who watches somebody else has nothing to do.
    touchController->SetShown(_sourceType == InputSourceType::TouchScreen && playerController &&
                              playerController->IsMine());
}

void PlayerControls::SetPlayerController(const Ref<PlayerController>& player) {
    playerController = player;
    hudView->SetPlayerController(player);
    ShowTouchControls();
    if (_sourceType != InputSourceType::TouchScreen) return;
    touchController->SetButtonsVisible(bool(player));
    touchController->ResetState();
}

void PlayerControls::RequestPartialDisable(const void* requester) {
    RequestMovementDisable(requester);
    RequestFiringDisable(requester);
}

void PlayerControls::RequestPartialEnable(const void* requester) {
    RequestMovementEnable(requester);
    RequestFiringEnable(requester);
}

void PlayerControls::OnFrame() {
    UpdateMouse();
    if (!playerController || IsDisabled()) touchController->ReleaseLifted();
    if (!playerController) return;
    PlayerInputs inputs = BuildInputs();
    inputs.AimDelta *= LookSensitivity();
    const bool isMine = playerController->IsMine();
    if (isMine && InputFilter) InputFilter(inputs);
    if (_sourceType == InputSourceType::TouchScreen && !IsDisabled()) touchInputs = inputs;
    if (isMine) playerController->SetInputs(inputs, Time::Delta());
}

// The mouse belongs to the player while nothing covers the match. Escape gives it back until the next click.
void PlayerControls::UpdateMouse() {
    const bool isWanted = _sourceType == InputSourceType::Keyboard && playerController &&
                          playerController->IsMine() && disableRequests.empty();
    if (!isWanted) {
        isMouseFree = false;
    } else if (Input::IsMouseCaptured()) {
        isMouseFree = Input::WentDown(Key::Escape);
    } else if (Input::WentUp(Key::MouseLeft)) {
        isMouseFree = false;
        Input::Take(Key::MouseLeft);
    }
    Input::SetMouseCaptured(isWanted && !isMouseFree);
}

PlayerInputs PlayerControls::BuildInputs() {
    if (IsDisabled()) return {};
    PlayerInputs inputs = GetSourceInputs();
    const WeaponryController& weaponry = *playerController->WeaponryController();
    const auto* weapon = dynamic_cast<const IInputLocker*>(weaponry.CurrentWeapon().OrNull());
    const auto* kit = dynamic_cast<const IInputLocker*>(weaponry.CurrentKit().OrNull());
    const auto isLocked = [&](const Requests& requests, bool (IInputLocker::*locks)() const) {
        return !requests.empty() || (weapon && (weapon->*locks)()) || (kit && (kit->*locks)());
    };
    if (isLocked(movementDisableRequests, &IInputLocker::IsMovementLocked)) {
        inputs.Horizontal = inputs.Vertical = 0;
        inputs.Jump = false;
    }
    if (isLocked(firingDisableRequests, &IInputLocker::IsFiringLocked)) inputs.Fire = inputs.Aim = false;
    if (isLocked(dropDisableRequests, &IInputLocker::IsDropLocked)) inputs.Drop = false;
    return inputs;
}

PlayerInputs PlayerControls::GetSourceInputs() {
    switch (_sourceType) {
        case InputSourceType::Keyboard:
            return keyboardControl->GetPlayerInputs();
        case InputSourceType::TouchScreen:
            touchController->HandleTouches();
            return touchController->GetPlayerInputs();
        case InputSourceType::InputSimulator:
            return inputSimulator->GetPlayerInputs();
    }
    throw ArgumentOutOfRangeException("_sourceType");
}

float PlayerControls::LookSensitivity() const {
    const Ref<WeaponController>& weapon = playerController->WeaponryController()->CurrentWeapon();
    if (!weapon || weapon->WeaponType() != WeaponType::Gun) return controlsSettings->Sensitivity;
    const auto& gun = static_cast<const GunController&>(*weapon);
    const GunParameters& parameters = *gun.GunParameters();
    if (parameters.SightType() == SightType::Default || gun.CurrentAimingMode() != AimingState::Aiming)
        return controlsSettings->Sensitivity;
    return parameters.ScopeAimSensitivityMult() * controlsSettings->ScopeSensitivity;
}

PlayerInputs PlayerControls::GetKeyboardInputs() const {
    return keyboardControl->GetPlayerInputs();
}

}  // namespace game

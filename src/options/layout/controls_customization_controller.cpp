#include "options/layout/controls_customization_controller.h"

#include <algorithm>

#include "core/assets/scene_names.h"
#include "core/assets/scene_prefab.h"
#include "core/world/component_extensions.h"
#include "engine/graphics/screen.h"
#include "engine/widgets/image.h"
#include "engine/widgets/safe_area.h"
#include "hud/ammo_view.h"
#include "hud/game_button.h"
#include "hud/game_buttons.h"
#include "hud/grenade_info_view.h"
#include "hud/player_controls.h"
#include "hud/touch/floating_joystick.h"
#include "hud/touch/interactable_button.h"
#include "hud/touch/touch_controller.h"
#include "hud/weapon_info_view.h"
#include "options/layout/controls_customization.h"
#include "player/weapons/weapon_asset_names.h"
#include "settings/controls_settings_manager.h"
#include "ui/canvas_utils.h"
#include "ui/close_button.h"
#include "weapons/gun_parameters.h"

namespace game {

REGISTER_CLASS(ControlsCustomizationController);

namespace {

struct WidthLimits {
    float minimum;
    float maximum;
};

// The limits of a control that a player may resize.
WidthLimits LimitsOf(ControlType type) {
    using Limits = ControlsSettings;
    switch (type) {
        case ControlType::InteractableButton:
            return {Limits::InteractableButtonMin, Limits::InteractableButtonMax};
        case ControlType::WeaponInfoView:
            return {Limits::WeaponInfoViewMin, Limits::WeaponInfoViewMax};
        case ControlType::GrenadeInfoView:
            return {Limits::GrenadeInfoViewMin, Limits::GrenadeInfoViewMax};
        case ControlType::Joystick:
            return {Limits::JoystickMin, Limits::JoystickMax};
        default:
            throw ArgumentOutOfRangeException("controlType");
    }
}

bool IsResizable(ControlType type) {
    return type != ControlType::AmmoView && type != ControlType::GameButton;
}

float SizeToSliderValue(float width, ControlType type) {
    const WidthLimits limits = LimitsOf(type);
    return (width - limits.minimum) / (limits.maximum - limits.minimum);
}

float SliderValueToSize(float value, ControlType type) {
    const WidthLimits limits = LimitsOf(type);
    return limits.minimum + value * (limits.maximum - limits.minimum);
}

void PlaceCopy(const Ref<ControlsCustomization>& control, const ControlsCustomSettings::Element& element) {
    if (element.IsEmpty()) return;
    ControlsSettingsManager::ApplyShape(control->Placement(), element);
    // What is only there for the finger stays invisible.
    control->SetAlpha(element.Alpha);
}

ControlsCustomSettings::Element CreateElement(const Ref<ControlsCustomization>& control) {
    const Vector3 position = control->GetObject().LocalPosition();
    return {position.x, position.y, control->Placement().Width(), control->GetAlpha()};
}

// As somebody sees it who plays with this weapon.
template <class T>
void ShowWeapon(T& view, WeaponId weapon) {
    view.WeaponImage()->SetSprite(WeaponAssetNames::LoadWeaponParameters(weapon)->Sprites().Line());
    view.WeaponImage()->SetEnabled(true);
}

}  // namespace

void ControlsCustomizationController::Init() {
    if (IsInitialized()) return;
    SettingsTabController::Init();
    _canvas = CanvasUtils::GetCanvas(GetObject());
    _applyButton->Clicked.Add([this] { Apply(); });
    _closeButton->CloseHandler = Action<>(this, &ControlsCustomizationController::OnCloseClick);
    _resetButton->Clicked.Add(this, &ControlsCustomizationController::ResetDefaults);
    DirtyChangedEvent = Action<bool>(this, &ControlsCustomizationController::OnDirtyChanged);
}

void ControlsCustomizationController::OnOpen() {
    SettingsTabController::OnOpen();
    GetObject().SetAsLastSibling();
    _settings = ControlsSettingsManager::Instance()->Settings();
    _customSettings = _settings->CustomSettings;
    Create();
}

void ControlsCustomizationController::OnClose() {
    Clear();
    _settings = nullptr;
    _customSettings = nullptr;
}

Task<> ControlsCustomizationController::Create() {
    if (_container) throw InvalidOperationException("Already created!");
    CreateContainer();
    co_await BackendActionRunner::AsyncComplete(Load());
}

void ControlsCustomizationController::CreateContainer() {
    const Ref<Object> container = Object::Make("Container", Ref(&GetObject()));
    container->SetAsFirstSibling();
    _container = Ref(&RectPlacement::Of(*container));
    _container->FillParent();
    // In a match they stand in there as well.
    container->Add<SafeArea>();
}

Routine ControlsCustomizationController::Load() {
    const Ref<RectPlacement> container = _container;
    const Ref<Object> canvas(&_canvas->GetObject());
    // Reading them takes seconds on a phone, so they stay for the next time.
    ScenePrefab& prefabs = *ScenePrefab::Instance();
    if (!prefabs.Has<PlayerControls>())
        co_yield prefabs.LoadPrefab<PlayerControls>(SceneNames::ControlsScene);
    if (!prefabs.Has<GameButtons>()) co_yield prefabs.LoadPrefab<GameButtons>(SceneNames::GameButtonsScene);
    // Closed meanwhile, or begun anew.
    if (!container || container != _container) co_return;
    const auto controls = prefabs.Singleton<PlayerControls>(canvas, true);
    CopyPlayerControls(*controls);
    prefabs.Park(controls);
    const auto buttons = prefabs.Singleton<GameButtons>(canvas, true);
    CopyGameButtons(*buttons);
    prefabs.Park(buttons);
}

void ControlsCustomizationController::CopyPlayerControls(const PlayerControls& controls) {
    CopyWeaponInfo(controls.GetObject());
    CopyGrenadeInfo(controls.GetObject());
    CopyInteractableButtons(controls);
    CopyJoystick(controls.GetObject());
}

void ControlsCustomizationController::CopyWeaponInfo(const Object& controls) {
    const Ref<WeaponParameters> deagle = WeaponAssetNames::LoadWeaponParameters(WeaponId::Deagle);
    const AmmunitionValues& ammunition = dynamic_cast<const GunParameters&>(*deagle).Ammunition();
    const Ref<Object> container(&_container->GetObject());
    // The rounds lie on the weapon's box, where a finger has to find them.
    const Ref<Object> weaponCopy =
        GetRequiredComponentInChildren<WeaponInfoView>(controls)->GetObject().Clone(container);
    ShowWeapon(*weaponCopy->Find<WeaponInfoView>(), WeaponId::Deagle);
    _weaponInfoViewCustomization = AddCustomization(weaponCopy, ControlType::WeaponInfoView);

    const Ref<Object> ammoCopy =
        GetRequiredComponentInChildren<AmmoView>(controls)->GetObject().Clone(container);
    const Ref<AmmoView> ammo = ammoCopy->Find<AmmoView>();
    ammo->SetTextViewVisible(true);
    ammo->SetCriticalMagazineAmmo(false);
    ammo->SetCurMagazineAmmo(ammunition.MagazineCapacity());
    ammo->SetRestAmmoAmount(ammunition.Capacity());
    _ammoViewCustomization = AddCustomization(ammoCopy, ControlType::AmmoView);

    if (!_customSettings) return;
    const float height = _ammoViewCustomization->Placement().Height();
    PlaceCopy(_ammoViewCustomization, _customSettings->AmmoView);
    _ammoViewCustomization->Placement().SetHeight(height);
    PlaceCopy(_weaponInfoViewCustomization, _customSettings->WeaponInfoView);
}

void ControlsCustomizationController::CopyGrenadeInfo(const Object& controls) {
    const Ref<Object> copy = GetRequiredComponentInChildren<GrenadeInfoView>(controls)->GetObject().Clone(
        Ref(&_container->GetObject()));
    ShowWeapon(*copy->Find<GrenadeInfoView>(), WeaponId::GrenadeHE);
    _grenadeInfoViewCustomization = AddCustomization(copy, ControlType::GrenadeInfoView);
    if (_customSettings) PlaceCopy(_grenadeInfoViewCustomization, _customSettings->GrenadeInfoView);
}

void ControlsCustomizationController::CopyInteractableButtons(const PlayerControls& controls) {
    const Ref<TouchController> touch = GetRequiredComponent<TouchController>(controls);
    for (const Ref<InteractableButton>& button :
         controls.GetObject().FindAllInChildren<InteractableButton>(true)) {
        if (button == touch->JumpButton() && _settings->JumpByDoubleTap) continue;
        if (button == touch->ShootButton() && _settings->ShootingMode == ShootingMode::ZoneOnly) continue;
        AddButton(*button, ControlType::InteractableButton);
    }
}

void ControlsCustomizationController::CopyJoystick(const Object& controls) {
    const Ref<Object> copy = GetRequiredComponentInChildren<FloatingJoystick>(controls)->GetObject().Clone(
        Ref(&_container->GetObject()));
    const Ref<FloatingJoystick> joystick = copy->Find<FloatingJoystick>();
    const Ref<RectPlacement> area = joystick->touchTriggerArea;
    const Ref<Object> pointer(&joystick->joystickPointerRect->GetObject());
    _joystickCustomization =
        AddCustomization(Ref(&joystick->joystickCurcleRect->GetObject()), ControlType::Joystick);
    Object::DestroyNow(joystick);
    pointer->SetParent(Ref(&_joystickCustomization->GetObject()), true);

    const bool hasZone = _settings->ShootingMode != ShootingMode::ButtonOnly;
    if (_customSettings) {
        PlaceCopy(_joystickCustomization, _customSettings->Joystick);
        const float border = hasZone ? ControlsSettingsManager::ClampZoneValue(_customSettings->FireZone) : 1;
        area->SetAnchorMaximum({area->AnchorMaximum().x, border});
    }
    _zoneEditor->SetEnabled(hasZone);
    if (!hasZone) return;
    _zoneEditor->SetValue(area->AnchorMaximum().y);
    _zoneEditor->ZoneEditorControl()->SelectHandler =
        Action<>(this, &ControlsCustomizationController::Deselect);
    _zoneEditor->ValueChangedHandler = Action<float>(this, &ControlsCustomizationController::OnZoneChanged);
}

void ControlsCustomizationController::CopyGameButtons(const GameButtons& buttons) {
    for (const Ref<GameButton>& button : buttons.GetObject().FindAllInChildren<GameButton>(true))
        AddButton(*button, ControlType::GameButton);
}

void ControlsCustomizationController::AddButton(const Component& button, ControlType type) {
    const Ref<ControlsCustomization> added =
        AddCustomization(button.GetObject().Clone(Ref(&_container->GetObject())), type);
    _buttonCustomizations.push_back(added);
    if (!_customSettings) return;
    const auto& elements = _customSettings->Buttons;
    const auto element =
        std::ranges::find(elements, added->GetObject().Name(), &ControlsCustomSettings::ButtonElement::Name);
    if (element != elements.end()) PlaceCopy(added, element->Element);
}

Ref<ControlsCustomization> ControlsCustomizationController::AddCustomization(const Ref<Object>& copy,
                                                                             ControlType type) {
    for (const Ref<Component>& component : copy->FindAllInChildren<Component>(true)) {
        const Component* kept = component.Kept();
        if (!dynamic_cast<const Graphic*>(kept) && !dynamic_cast<const RectPlacement*>(kept))
            Object::DestroyNow(component);
    }
    copy->SetActive(true);
    const Ref<ControlsCustomization> picture = copy->Add<ControlsCustomization>();
    picture->ControlType = type;
    picture->SelectHandler = Action<ControlsCustomization&>(this, &ControlsCustomizationController::Select);
    picture->DragHandler = Action<ControlsCustomization&>(this, &ControlsCustomizationController::HandleDrag);
    picture->PosXValidator = [this](const auto& control, float x) { return ValidatePosX(control, x); };
    picture->PosYValidator = [this](const auto& control, float y) { return ValidatePosY(control, y); };
    return picture;
}

void ControlsCustomizationController::Select(ControlsCustomization& control) {
    Deselect();
    _selected = Ref(&control);
    const Ref<RectPlacement> placement(&control.Placement());
    // The value first: to select is no change.
    if (IsResizable(control.ControlType)) {
        _sizeCustomizationField->BindTo(placement);
        _sizeCustomizationField->SetValue(SizeToSliderValue(placement->Width(), control.ControlType));
        _sizeCustomizationField->ValueChangedHandler =
            Action<float>(this, &ControlsCustomizationController::OnSizeChanged);
    }
    _colorCustomizationField->BindTo(placement);
    _colorCustomizationField->SetValue(control.GetAlpha());
    _colorCustomizationField->ValueChangedHandler =
        Action<float>(this, &ControlsCustomizationController::OnColorChanged);
}

void ControlsCustomizationController::Deselect() {
    _selected = nullptr;
    for (const Ref<ControlsCustomizationField>& field : {_sizeCustomizationField, _colorCustomizationField}) {
        field->Unbind();
        field->ValueChangedHandler = nullptr;
    }
}

void ControlsCustomizationController::OnPointerClick(const PointerEvent& event) {
    // Clicks on controls and sliders arrive here as well.
    if (event.pressed == &GetObject()) Deselect();
}

void ControlsCustomizationController::FollowSelected() {
    _sizeCustomizationField->UpdatePosition();
    _colorCustomizationField->UpdatePosition();
    MarkDirty();
}

void ControlsCustomizationController::HandleDrag(ControlsCustomization&) {
    FollowSelected();
}

float ControlsCustomizationController::ValidatePosX(const ControlsCustomization& control, float x) const {
    const float share = control.ControlType == ControlType::Joystick ? 0.5f : 1;
    return Clamp(x, 0, float(Screen::Width()) * share);
}

float ControlsCustomizationController::ValidatePosY(const ControlsCustomization& control, float y) const {
    const bool isBounded = control.ControlType == ControlType::Joystick && _zoneEditor->IsEnabled();
    return Clamp(y, 0, float(Screen::Height()) * (isBounded ? _zoneEditor->GetValue() : 1));
}

void ControlsCustomizationController::OnSizeChanged(float value) {
    RectPlacement& placement = _selected->Placement();
    const Vector2 size = placement.Size();
    const float width = SliderValueToSize(value, _selected->ControlType);
    placement.SetSize({width, size.y / size.x * width});
    if (_selected == _weaponInfoViewCustomization) _ammoViewCustomization->Placement().SetWidth(width);
    FollowSelected();
}

void ControlsCustomizationController::OnColorChanged(float alpha) {
    _selected->SetAlpha(alpha);
    MarkDirty();
}

void ControlsCustomizationController::OnZoneChanged(float) {
    const ControlsCustomization& joystick = *_joystickCustomization;
    const Vector3 position = joystick.GetObject().Position();
    joystick.GetObject().SetPosition(
        {ValidatePosX(joystick, position.x), ValidatePosY(joystick, position.y), position.z});
    MarkDirty();
}

Routine ControlsCustomizationController::ApplyInternal() {
    // What has not been loaded, because that failed, can't be stored.
    if (!_joystickCustomization || !_grenadeInfoViewCustomization) co_return;
    if (!_customSettings) _customSettings = std::make_shared<ControlsCustomSettings>();
    _customSettings->FireZone = ControlsSettingsManager::ClampZoneValue(_zoneEditor->GetValue());
    _customSettings->Joystick = CreateElement(_joystickCustomization);
    _customSettings->AmmoView = CreateElement(_ammoViewCustomization);
    _customSettings->WeaponInfoView = CreateElement(_weaponInfoViewCustomization);
    _customSettings->GrenadeInfoView = CreateElement(_grenadeInfoViewCustomization);
    _customSettings->Buttons.clear();
    for (const Ref<ControlsCustomization>& button : _buttonCustomizations)
        _customSettings->Buttons.push_back({button->GetObject().Name(), CreateElement(button)});
    _settings->CustomSettings = _customSettings;
    Deselect();
    co_yield ControlsSettingsManager::Instance()->Save(_settings);
}

bool ControlsCustomizationController::IsStored() const {
    return ControlsSettingsManager::Instance()->IsStored();
}

void ControlsCustomizationController::ResetDefaults() {
    Clear();
    _customSettings = nullptr;
    Create();
    MarkDirty();
}

void ControlsCustomizationController::Clear() {
    if (_container) Object::Destroy(Ref(&_container->GetObject()));
    Deselect();
    _zoneEditor->ValueChangedHandler = nullptr;
    _buttonCustomizations.clear();
    _container = nullptr;
    _joystickCustomization = nullptr;
    _ammoViewCustomization = nullptr;
    _weaponInfoViewCustomization = nullptr;
    _grenadeInfoViewCustomization = nullptr;
}

void ControlsCustomizationController::OnCloseClick() {
    CanClose({this, &ControlsCustomizationController::CloseIfAllowed});
}

void ControlsCustomizationController::CloseIfAllowed(bool ok) {
    if (ok) Close();
}

void ControlsCustomizationController::OnDirtyChanged(bool dirty) {
    _applyButton->SetInteractable(dirty);
}

void ControlsCustomizationController::VisitFields(FieldVisitor& visit) {
    SettingsTabController::VisitFields(visit);
    visit(FIELD(_applyButton));
    visit(FIELD(_closeButton));
    visit(FIELD(_resetButton));
    visit(FIELD(_sizeCustomizationField));
    visit(FIELD(_colorCustomizationField));
    visit(FIELD(_zoneEditor));
}

}  // namespace game

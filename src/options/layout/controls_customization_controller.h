#pragma once

#include "options/layout/controls_customization_field.h"
#include "options/layout/zone_editor.h"
#include "options/settings_tab_controller.h"
#include "settings/controls_settings.h"

namespace game {

class Canvas;
class CloseButton;
class ControlsCustomization;
class GameButtons;
class PlayerControls;
enum class ControlType;

// The HUD layout editor, where a player puts the controls of a match: they drag, resize and fade pictures of
// them, and move the border of the fire zone. Opens over the whole screen, and stays open when the layout is
// applied.
class ControlsCustomizationController : public SettingsTabController<ControlsCustomizationController>,
                                        public PointerClickHandler {
public:
    void Init() override;
    bool IsFullScreen() const override { return true; }
    // Shows the controls as they were designed; stored only when that is applied.
    void ResetDefaults() override;
    // Selects nothing, for a tap beside all controls.
    void OnPointerClick(const PointerEvent& event) override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    Routine ApplyInternal() override;
    bool IsStored() const override;

private:
    using Element = ControlsCustomSettings::Element;

    // Makes the pictures. They are taken from the match's own scenes, which takes some frames the first time.
    // Exception "Already created!" while there are some.
    Task<> Create();
    void CreateContainer();
    void Clear();
    Routine Load();
    void CopyPlayerControls(const PlayerControls& controls);
    void CopyWeaponInfo(const Object& controls);
    void CopyGrenadeInfo(const Object& controls);
    void CopyInteractableButtons(const PlayerControls& controls);
    void CopyJoystick(const Object& controls);
    void CopyGameButtons(const GameButtons& buttons);
    // Makes a picture of a control, which does nothing any more.
    Ref<ControlsCustomization> AddCustomization(const Ref<Object>& copy, ControlType type);
    void AddButton(const Component& button, ControlType type);

    void Select(ControlsCustomization& control);
    void Deselect();
    void HandleDrag(ControlsCustomization& control);
    void FollowSelected();
    float ValidatePosX(const ControlsCustomization& control, float x) const;
    float ValidatePosY(const ControlsCustomization& control, float y) const;
    void OnSizeChanged(float value);
    void OnColorChanged(float alpha);
    void OnZoneChanged(float height);
    void OnCloseClick();
    void CloseIfAllowed(bool ok);
    void OnDirtyChanged(bool dirty);

    Ref<Canvas> _canvas;
    Ref<Button> _applyButton;
    Ref<CloseButton> _closeButton;
    Ref<Button> _resetButton;
    Ref<ControlsCustomizationField> _sizeCustomizationField;
    Ref<ControlsCustomizationField> _colorCustomizationField;
    Ref<ZoneEditor> _zoneEditor;

    // The parent of the pictures; missing while there are none.
    Ref<RectPlacement> _container;
    Ref<ControlsCustomization> _joystickCustomization;
    Ref<ControlsCustomization> _ammoViewCustomization;
    Ref<ControlsCustomization> _weaponInfoViewCustomization;
    Ref<ControlsCustomization> _grenadeInfoViewCustomization;
    Ref<ControlsCustomization> _selected;
    std::vector<Ref<ControlsCustomization>> _buttonCustomizations;

    // The settings: the current record itself.
    std::shared_ptr<ControlsSettings> _settings;
    // The player's own layout; none shows the design.
    std::shared_ptr<ControlsCustomSettings> _customSettings;
};

}  // namespace game

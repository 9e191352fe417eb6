#pragma once

#include <functional>
#include <vector>

#include "engine/base/event.h"
#include "engine/text/enum_names.h"
#include "engine/widgets/graphic.h"
#include "engine/widgets/pointer.h"

namespace game {

// What kind of control a player arranges.
enum class ControlType {
    InteractableButton = 0,
    WeaponInfoView = 1,
    GrenadeInfoView = 2,
    Joystick = 3,
    AmmoView = 4,
    GameButton = 5
};
ENUM_NAMES(ControlType, {"InteractableButton", ControlType::InteractableButton},
           {"WeaponInfoView", ControlType::WeaponInfoView}, {"GrenadeInfoView", ControlType::GrenadeInfoView},
           {"Joystick", ControlType::Joystick}, {"AmmoView", ControlType::AmmoView},
           {"GameButton", ControlType::GameButton});

// Makes a picture of a control one that can be selected, dragged and faded. Whoever adds it sets all that
// stands first before a finger can reach it.
class ControlsCustomization : public Component, public PointerDownHandler, public game::DragHandler {
public:
    // Called when a finger has come down on the control.
    Action<ControlsCustomization&> SelectHandler;
    // Called when the control was moved.
    Action<ControlsCustomization&> DragHandler;
    // Say where the control may go, in pixels of the screen, when it wants to go there.
    std::function<float(const ControlsCustomization&, float)> PosXValidator;
    std::function<float(const ControlsCustomization&, float)> PosYValidator;
    game::ControlType ControlType{};

    RectPlacement& Placement() const { return RectPlacement::Of(*this); }
    // Fades all that is seen of the control; the colours stay.
    void SetAlpha(float alpha);
    float GetAlpha() const;

    void OnCreate() override;
    void OnPointerDown(const PointerEvent& event) override { SelectHandler(*this); }
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

private:
    std::vector<Ref<Graphic>> _graphics;
    // The way from the finger to the control.
    Vector2 _dragOffset;
};

}  // namespace game

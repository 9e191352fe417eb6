#pragma once

#include <string>

#include "engine/base/event.h"
#include "engine/graphics/sprite.h"
#include "engine/widgets/graphic.h"
#include "engine/widgets/pointer.h"

namespace game {

enum class ControlState { Normal, Highlighted, Pressed, Selected, Disabled };

// How a control shows its state.
enum class Transition { None, Tint, Sprite, Animation };
ENUM_NAMES(Transition, {"None", Transition::None}, {"Tint", Transition::Tint}, {"Sprite", Transition::Sprite},
           {"Animation", Transition::Animation});

// The tints of the target graphic, each multiplied by the multiplier.
struct ControlColours {
    Colour normal = Colour::White;
    Colour highlighted{0.96f, 0.96f, 0.96f, 1};
    Colour pressed{0.78f, 0.78f, 0.78f, 1};
    Colour selected{0.96f, 0.96f, 0.96f, 1};
    Colour disabled{0.78f, 0.78f, 0.78f, 0.5f};
    float multiplier = 1;
    float fadeSeconds = 0.1f;

    const Colour& Of(ControlState state) const;
    void VisitFields(FieldVisitor& visit);
};

// The sprites that the target image shows in place of its own, by state; a missing one leaves that.
struct ControlSprites {
    Ref<Sprite> highlighted;
    Ref<Sprite> pressed;
    Ref<Sprite> selected;
    Ref<Sprite> disabled;
    void VisitFields(FieldVisitor& visit);
};

// What all widgets have in common that the player operates. By itself it shows presses beside some other
// handler of them.
class Control : public Component,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerHoverHandler,
                public SelectHandler {
public:
    // The control's own flag.
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool value);
    // Whether its own flag and those of the canvas groups that count for it are set, on a running control.
    bool TakesInput() const;

    Transition GetTransition() const { return transition; }
    void SetTransition(Transition value);
    const ControlColours& Colours() const { return colours; }
    void SetColours(const ControlColours& value);
    // The graphic on its own object unless another one is set.
    Ref<Graphic> TargetGraphic() const;

    ControlState State() const;
    // Shows the states of all controls on an object and below it, after a canvas group has changed.
    static void UpdateBelow(const Object& object);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnSelected() override;
    void OnDeselected() override;

    void VisitFields(FieldVisitor& visit) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnValidate() override;

protected:
    // The state has changed, or is shown for the first time. Overrides call their base first.
    virtual void ShowState(ControlState state, bool instant);

private:
    void UpdateState(bool instant);

    bool interactable = true;
    Transition transition = Transition::Tint;
    ControlColours colours;
    ControlSprites sprites;
    Ref<Graphic> targetGraphic;

    Ref<Sprite> ownSprite;
    bool hovered = false;
    bool pressed = false;
    bool selected = false;
    ControlState shown = ControlState::Normal;
};

}  // namespace game

// Whoever includes controls mostly wants these.
#include "engine/widgets/button.h"
#include "engine/widgets/toggle.h"

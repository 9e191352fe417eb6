/*
 * Turns pointer, selection and enabling events into one visible state, and shows it on a target
 * graphic by tint, sprite or animation trigger. The event handlers set a flag and call
 * UpdateState, which asks State what follows from all flags together and calls the virtual
 * ShowState when there is something to show. Canvas groups above the object can disable it too;
 * nothing here watches them, so UpdateBelow has to be called after they change.
 */
#include "engine/widgets/control.h"

#include "engine/animation/animator.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"

namespace game {

REGISTER_CLASS(Control);

const Colour& ControlColours::Of(ControlState state) const {
    switch (state) {
        case ControlState::Highlighted:
            return highlighted;
        case ControlState::Pressed:
            return pressed;
        case ControlState::Selected:
            return selected;
        case ControlState::Disabled:
            return disabled;
        default:
            return normal;
    }
}

void ControlColours::VisitFields(FieldVisitor& visit) {
    visit(FIELD(normal));
    visit(FIELD(highlighted));
    visit(FIELD(pressed));
    visit(FIELD(selected));
    visit(FIELD(disabled));
    visit(FIELD(multiplier));
    visit(FIELD(fadeSeconds));
}

void ControlSprites::VisitFields(FieldVisitor& visit) {
    visit(FIELD(highlighted));
    visit(FIELD(pressed));
    visit(FIELD(selected));
    visit(FIELD(disabled));
}

void Control::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    UpdateState(false);
}

// Walks from the control's own object upwards; the first running group that isn't interactable
// ends it with false. A group that ignores its parents still counts itself, but hides those above:
// with a blocked group on the grandparent and an open, ignoring one on the parent, the result is
// true.
bool Control::TakesInput() const {
    if (!interactable || !IsRunning()) return false;
    for (const Object* at = &GetObject(); at; at = at->Parent().OrNull()) {
        const Ref<CanvasGroup> group = at->Find<CanvasGroup>();
        if (!group || !group->IsRunning()) continue;
        if (!group->IsInteractable()) return false;
        if (group->IgnoresParentGroups()) break;
    }
    return true;
}

void Control::SetTransition(Transition value) {
    transition = value;
    UpdateState(true);
}

void Control::SetColours(const ControlColours& value) {
    colours = value;
    UpdateState(true);
}

Ref<Graphic> Control::TargetGraphic() const {
    return targetGraphic ? targetGraphic : Find<Graphic>();
}

// The order of the tests is the rank of the states: a control that is hovered, selected and
// pressed at once is Pressed, and becomes Selected on release.
ControlState Control::State() const {
    if (!TakesInput()) return ControlState::Disabled;
    if (pressed) return ControlState::Pressed;
    if (selected) return ControlState::Selected;
    return hovered ? ControlState::Highlighted : ControlState::Normal;
}

// An instant call goes through even when the state is the same, so that new colours or another
// transition appear at once. While the control isn't running nothing is shown; OnEnabled makes up
// for it.
void Control::UpdateState(bool instant) {
    if (!IsRunning()) return;
    const ControlState state = State();
    if (state == shown && !instant) return;
    shown = state;
    ShowState(state, instant);
}

void Control::UpdateBelow(const Object& object) {
    for (const Ref<Control>& control : object.FindAllInChildren<Control>()) control->UpdateState(false);
}

void Control::ShowState(ControlState state, bool instant) {
    const Ref<Graphic> target = TargetGraphic();
    if (transition == Transition::Tint && target) {
        const Colour& own = colours.Of(state);
        // Alpha is multiplied as well: with the default disabled colour and a multiplier of 2, red
        // becomes 1.56 and alpha 1.
        const float by = colours.multiplier;
        target->CrossFadeColour({own.r * by, own.g * by, own.b * by, own.a * by},
                                instant ? 0 : colours.fadeSeconds, true, true);
    } else if (transition == Transition::Sprite) {
        Image* image = dynamic_cast<Image*>(target.OrNull());
        if (!image) return;
        // Remembered before the first replacement, since later the image may hold the sprite of a
        // state.
        if (!ownSprite) ownSprite = image->GetSprite();
        const Ref<Sprite>* wanted = nullptr;
        if (state == ControlState::Highlighted) wanted = &sprites.highlighted;
        if (state == ControlState::Pressed) wanted = &sprites.pressed;
        if (state == ControlState::Selected) wanted = &sprites.selected;
        if (state == ControlState::Disabled) wanted = &sprites.disabled;
        image->SetSprite(wanted && *wanted ? *wanted : ownSprite);
    } else if (transition == Transition::Animation) {
        // Indexed by the state's value, so the order must stay that of ControlState.
        static constexpr const char* triggers[] = {"Normal", "Highlighted", "Pressed", "Selected",
                                                   "Disabled"};
        if (const Ref<Animator> animator = Find<Animator>()) animator->SetTrigger(triggers[int(state)]);
    }
}

void Control::OnPointerDown(const PointerEvent& event) {
    if (event.pointer == PointerEvent::RightButton) return;
    if (TakesInput()) Selection::Select(Ref<Object>(&GetObject()));
    pressed = true;
    UpdateState(false);
}

void Control::OnPointerUp(const PointerEvent& event) {
    pressed = false;
    UpdateState(false);
}

void Control::OnPointerEnter(const PointerEvent& event) {
    hovered = true;
    UpdateState(false);
}

void Control::OnPointerExit(const PointerEvent& event) {
    hovered = false;
    UpdateState(false);
}

void Control::OnSelected() {
    selected = true;
    UpdateState(false);
}

void Control::OnDeselected() {
    selected = false;
    UpdateState(false);
}

void Control::VisitFields(FieldVisitor& visit) {
    visit(FIELD(interactable));
    visit(FIELD(transition));
    visit(FIELD(colours));
    visit(FIELD(sprites));
    visit(FIELD(targetGraphic));
}

void Control::OnEnabled() {
    UpdateState(true);
}

void Control::OnDisabled() {
    // Flags from before would otherwise bring the control back pressed or highlighted when it is
    // enabled again.
    hovered = pressed = false;
    if (Selection::Current() == &GetObject()) Selection::Select(nullptr);
    selected = false;
}

void Control::OnValidate() {
    UpdateState(true);
}

}  // namespace game

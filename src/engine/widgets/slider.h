#pragma once

#include "engine/widgets/control.h"

namespace game {

// A value that is set by dragging a handle along the control.
class Slider : public Control, public DragHandler {
public:
    // Raised at once, and only when the value really changes, by the player or by code.
    Event<float> ValueChanged;

    // The value, clamped to the range, and rounded if the slider takes whole numbers only.
    float Value() const { return value; }
    void SetValue(float newValue);
    // Sets the value without an event.
    void SetValueSilently(float newValue);

    float Minimum() const { return minimum; }
    float Maximum() const { return maximum; }
    // A new range may move the value.
    void SetMaximum(float newMaximum);
    void SetRange(float newMinimum, float newMaximum);
    void SetWholeNumbers(bool newWholeNumbers);

    // 0 to 1 between the minimum and the maximum.
    float Share() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void VisitFields(FieldVisitor& visit) override;
    void OnEnabled() override;
    void OnValidate() override;

private:
    bool Store(float newValue);
    void ShowValue();
    void Follow(const PointerEvent& event);

    float minimum = 0;
    float maximum = 1;
    float value = 0;
    bool wholeNumbers = false;
    bool vertical = false;
    // The fill and the handle are moved by their anchors: the fill spans up to the value, the handle stands
    // at it.
    Ref<RectPlacement> fill;
    Ref<RectPlacement> handle;
};

}  // namespace game

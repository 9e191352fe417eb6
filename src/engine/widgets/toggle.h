#pragma once

#include "engine/widgets/control.h"

namespace game {

// A switch that is on or off.
class Toggle : public Control, public PointerClickHandler {
public:
    // Raised at once, and only when it really changes.
    Event<bool> ValueChanged;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool value);

    void OnPointerClick(const PointerEvent& event) override;
    void VisitFields(FieldVisitor& visit) override;
    void OnEnabled() override;
    void OnValidate() override;

private:
    void ShowValue();

    bool isOn = false;
    // Seen while it is on.
    Ref<Graphic> mark;
};

}  // namespace game

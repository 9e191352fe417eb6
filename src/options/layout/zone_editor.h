#pragma once

#include "engine/widgets/pointer.h"
#include "engine/widgets/rect_placement.h"
#include "ui/fields/field.h"

namespace game {

// The handle of the border between the joystick and the fire zone. It only tells; the editor moves it.
class ZoneEditorControl : public Component, public PointerDownHandler, public game::DragHandler {
public:
    // Called with the finger's height on the screen, in pixels.
    Action<float> DragHandler;
    Action<> SelectHandler;

    // Moves the handle to a height, in pixels of the screen.
    void SetYPos(float y);

    void OnPointerDown(const PointerEvent& event) override { SelectHandler(); }
    void OnDrag(const PointerEvent& event) override { DragHandler(event.position.y); }
};

// Where the joystick's area ends and the fire zone begins, as a share of the screen's height. What a fire
// zone may not be is passed over: the border waits for the finger to come back.
class ZoneEditor : public Field<float> {
public:
    // Whether the zone can be edited. False until somebody has use for it.
    bool IsEnabled() const { return isEnabled; }
    // Allows editing or not. The handle is seen from the next value on.
    void SetEnabled(bool enabled);
    const Ref<game::ZoneEditorControl>& ZoneEditorControl() const { return _zoneEditorControl; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void ApplyValue(float height) override;

private:
    void HandleDrag(float y);

    Ref<Object> _zoneLabel;
    Ref<game::ZoneEditorControl> _zoneEditorControl;
    // A line whose lower edge is the border.
    Ref<RectPlacement> _horizontalLine;
    bool isEnabled = false;
};

}  // namespace game

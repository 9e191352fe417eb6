#pragma once

#include "engine/base/event.h"
#include "engine/widgets/layout_part.h"
#include "engine/widgets/pointer.h"
#include "engine/widgets/rect_placement.h"

namespace game {

// A scroll view: shows a part of a larger content, which the player drags. Put a Mask on the same object to
// cut off the rest. A content that fits lies at the top, or at the bottom if its pivot is there.
class ScrollArea : public Component,
                   public LayoutPart,
                   public PointerDownHandler,
                   public DragHandler,
                   public WheelHandler {
public:
    // Raised with the position, once in a frame in which it has changed.
    Event<Vector2> PositionChanged;

    const Ref<RectPlacement>& Content() const { return content; }
    void SetContent(const Ref<RectPlacement>& value);

    // 0 to 1; x 0 is the left end, y 1 is the top.
    Vector2 Position() const { return {HorizontalPosition(), VerticalPosition()}; }
    float HorizontalPosition() const;
    float VerticalPosition() const;
    void SetVerticalPosition(float value);
    // How much of the content lies above and below what is seen, in canvas units; negative where there is a
    // gap.
    float HeightAbove() const;
    float HeightBelow() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event, float steps) override;
    void OnLateFrame() override;
    bool Arrange() override;
    void OnEnabled() override { Join(); }
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // The content's rectangle in this object's local space.
    Rect ContentArea() const;
    // The step that brings a content back which was moved too far.
    Vector2 Overshoot() const;
    void Move(Vector2 step);
    void ShowBar();

    Ref<RectPlacement> content;
    bool horizontal = false;
    bool vertical = true;
    // Above 0 the area is as high as its content, up to this height.
    float growsTo = 0;
    // Shows by its anchors, inside its parent, which part of the content is seen.
    Ref<RectPlacement> verticalBar;

    // The speed of scrolling, in canvas units per second.
    Vector2 speed;
    // How far the finger has dragged the content since the last frame.
    Vector2 dragged;
    Vector2 told;
    Vector2 toldHidden;
    bool hasTold = false;
    bool dragging = false;
};

}  // namespace game

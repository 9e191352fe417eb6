#pragma once

#include <array>

#include "engine/maths/maths.h"
#include "engine/objects/component.h"

namespace game {

// Where a file puts a rectangle in its parent's: all over it, as a strip along an edge, or in a corner or a
// middle.
enum class Dock {
    // Where its anchors say.
    None,
    Fill,
    Top,
    Bottom,
    Left,
    Right,
    TopLeft,
    TopMiddle,
    TopRight,
    LeftMiddle,
    Centre,
    RightMiddle,
    BottomLeft,
    BottomMiddle,
    BottomRight
};
ENUM_NAMES(Dock, {"None", Dock::None}, {"Fill", Dock::Fill}, {"Top", Dock::Top}, {"Bottom", Dock::Bottom},
           {"Left", Dock::Left}, {"Right", Dock::Right}, {"TopLeft", Dock::TopLeft},
           {"TopMiddle", Dock::TopMiddle}, {"TopRight", Dock::TopRight}, {"LeftMiddle", Dock::LeftMiddle},
           {"Centre", Dock::Centre}, {"RightMiddle", Dock::RightMiddle}, {"BottomLeft", Dock::BottomLeft},
           {"BottomMiddle", Dock::BottomMiddle}, {"BottomRight", Dock::BottomRight});

// The rectangle of a widget: where it lies in its parent's and how large it is, in canvas units, y upward.
//
// Two anchors, given as shares of the parent's rectangle, span an area; the rectangle is that area made
// larger by the size delta. Anchors that coincide give a rectangle of fixed size (the size delta), anchors
// (0, 0) and (1, 1) one that follows its parent. The pivot, a share of the rectangle itself, is the point
// that the object's position means: the origin of the local space, the centre of turning and scaling.
//
// Files mostly say it shorter: "dock": "Top" with "inset": [left, top, right, bottom], the distances from the
// parent's edges. These replace the anchors, the position, and the pivot unless the rectangle spans its
// parent.
//
// All values hold at once after any change, on inactive objects too. On a canvas that fills the screen a
// world position is a point of the screen in pixels, from the lower left corner.
class RectPlacement final : public Component {
public:
    // The placement of an object; added when there is none.
    static RectPlacement& Of(Object& object);
    static RectPlacement& Of(const Component& component) { return Of(component.GetObject()); }
    // The placement of an object, or null. Fast enough for every frame.
    static RectPlacement* FindOn(const Object& object);

    // --- the result ---

    // The rectangle in local space: the pivot lies at the origin.
    Rect Area() const;
    Vector2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    // The corners in the world: lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;

    // --- what it follows from ---

    Vector2 Pivot() const { return pivot; }
    // Keeps the object's position, so that the picture moves.
    void SetPivot(Vector2 value);
    Vector2 AnchorMinimum() const { return anchorMinimum; }
    Vector2 AnchorMaximum() const { return anchorMaximum; }
    // New anchors keep the size delta and the position relative to the anchors.
    void SetAnchorMinimum(Vector2 value) { SetAnchors(value, anchorMaximum); }
    void SetAnchorMaximum(Vector2 value) { SetAnchors(anchorMinimum, value); }
    void SetAnchors(Vector2 minimum, Vector2 maximum);
    // How much larger the rectangle is than the area between the anchors.
    Vector2 SizeDelta() const { return size; }
    void SetSizeDelta(Vector2 value);
    // Where the pivot is, from the point that lies between the anchors as the pivot does in the rectangle.
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 value);

    // Changes the size delta so that the rectangle gets this width or height.
    void SetWidth(float value);
    void SetHeight(float value);
    void SetSize(Vector2 value);
    // Covers the parent, now and later.
    void FillParent();
    // Puts the rectangle at an edge or a corner of its parent. It keeps its size where the dock doesn't span
    // the parent.
    void SetDock(Dock dock, const Sides& inset);

    // --- points ---

    // A point of the screen, in pixels, on the plane of this rectangle. False when it lies edge-on.
    bool ScreenToLocal(Vector2 pixels, Vector2& local) const;
    bool ContainsScreenPoint(Vector2 pixels) const;

    void VisitFields(FieldVisitor& visit) override;
    void OnAdded() override;
    void OnParentChanged() override;
    void OnValidate() override;

private:
    friend class Canvas;

    RectPlacement* ParentPlacement() const;
    Rect ParentArea() const;
    // What somebody did to the object's position directly becomes part of the anchored position.
    void TakeObjectPosition() const;
    // Puts the object where the values say, and the rectangles below it if this one's size or pivot has
    // changed.
    void Place();
    void PlaceChildren();
    // Places the canvas itself, whose parent is the screen.
    void PlaceOnScreen(Vector2 pixels, float scale);
    void PlaceInParent();

    Vector2 anchorMinimum{0.5f, 0.5f};
    Vector2 anchorMaximum{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    mutable Vector2 position;
    Vector2 size{100, 100};

    // Where the last Place has put it.
    mutable Vector2 placedAt;
    Rect placedArea;
    bool placed = false;
    bool onScreen = false;
};

}  // namespace game

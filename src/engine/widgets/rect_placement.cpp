#include "engine/widgets/rect_placement.h"

#include <cmath>

#include "engine/graphics/screen.h"

namespace game {

REGISTER_CLASS(RectPlacement);

namespace {

// Between two corners, by shares.
Vector2 Between(Vector2 from, Vector2 to, Vector2 share) {
    return from + (to - from) * share;
}

// Along one axis: at the low edge, in the middle, at the high edge, or from one edge to the other.
enum class Hold { Low, Middle, High, Span };
struct Holds {
    Hold x;
    Hold y;
};
// How each Dock holds the rectangle, in their order, from Fill on.
constexpr Holds holds[] = {
    {Hold::Span, Hold::Span},     {Hold::Span, Hold::High},   {Hold::Span, Hold::Low},
    {Hold::Low, Hold::Span},      {Hold::High, Hold::Span},   {Hold::Low, Hold::High},
    {Hold::Middle, Hold::High},   {Hold::High, Hold::High},   {Hold::Low, Hold::Middle},
    {Hold::Middle, Hold::Middle}, {Hold::High, Hold::Middle}, {Hold::Low, Hold::Low},
    {Hold::Middle, Hold::Low},    {Hold::High, Hold::Low}};

}  // namespace

RectPlacement* RectPlacement::FindOn(const Object& object) {
    static const ClassInfo* own = &ClassInfo::Of<RectPlacement>();
    for (int i = 0; i < object.ComponentCount(); ++i) {
        Component* component = object.ComponentAt(i).Kept();
        if (&component->Class() == own) return static_cast<RectPlacement*>(component);
    }
    return nullptr;
}

RectPlacement& RectPlacement::Of(Object& object) {
    RectPlacement* found = FindOn(object);
    return found ? *found : *object.Add<RectPlacement>();
}

RectPlacement* RectPlacement::ParentPlacement() const {
    const Ref<Object> parent = GetObject().Parent();
    return parent ? FindOn(*parent) : nullptr;
}

Rect RectPlacement::ParentArea() const {
    const RectPlacement* parent = ParentPlacement();
    return parent ? parent->Area() : Rect();
}

Rect RectPlacement::Area() const {
    const Vector2 own = Size();
    return {-pivot.x * own.x, -pivot.y * own.y, own.x, own.y};
}

Vector2 RectPlacement::Size() const {
    if (placed) return placedArea.Size();
    return onScreen ? size : ParentArea().Size() * (anchorMaximum - anchorMinimum) + size;
}

std::array<Vector3, 4> RectPlacement::WorldCorners() const {
    const Rect area = Area();
    const Object& object = GetObject();
    return {object.PointToWorld({area.x, area.y, 0}), object.PointToWorld({area.x, area.Top(), 0}),
            object.PointToWorld({area.Right(), area.Top(), 0}),
            object.PointToWorld({area.Right(), area.y, 0})};
}

void RectPlacement::SetPivot(Vector2 value) {
    TakeObjectPosition();
    // Between anchors that lie apart, the point that the position counts from moves with the pivot.
    if (!onScreen) position += ParentArea().Size() * (anchorMaximum - anchorMinimum) * (pivot - value);
    pivot = value;
    Place();
}

void RectPlacement::SetAnchors(Vector2 minimum, Vector2 maximum) {
    TakeObjectPosition();
    anchorMinimum = minimum;
    anchorMaximum = maximum;
    Place();
}

void RectPlacement::SetSizeDelta(Vector2 value) {
    if (value == size && placed) return;
    TakeObjectPosition();
    size = value;
    Place();
}

Vector2 RectPlacement::AnchoredPosition() const {
    TakeObjectPosition();
    return position;
}

void RectPlacement::SetAnchoredPosition(Vector2 value) {
    TakeObjectPosition();
    if (value == position && placed) return;
    position = value;
    Place();
}

void RectPlacement::SetWidth(float value) {
    SetSize({value, Height()});
}
void RectPlacement::SetHeight(float value) {
    SetSize({Width(), value});
}
void RectPlacement::SetSize(Vector2 value) {
    SetSizeDelta(size + value - Size());
}

void RectPlacement::FillParent() {
    anchorMinimum = {0, 0};
    anchorMaximum = {1, 1};
    size = {0, 0};
    position = {0, 0};
    placed = false;
    Place();
}

void RectPlacement::SetDock(Dock dock, const Sides& inset) {
    if (dock == Dock::None) return;
    const auto hang = [](Hold hold, float low, float high, float& minimum, float& maximum, float& pivot,
                         float& size, float& position) {
        if (hold == Hold::Span) {
            minimum = 0;
            maximum = 1;
            size = -low - high;
            position = low + size * pivot;
        } else {
            minimum = maximum = pivot = float(hold) / 2;
            position = low * (1 - pivot) - high * pivot;
        }
    };
    const Holds& hold = holds[int(dock) - 1];
    hang(hold.x, inset.left, inset.right, anchorMinimum.x, anchorMaximum.x, pivot.x, size.x, position.x);
    hang(hold.y, inset.bottom, inset.top, anchorMinimum.y, anchorMaximum.y, pivot.y, size.y, position.y);
    placed = false;
    Place();
}

bool RectPlacement::ScreenToLocal(Vector2 pixels, Vector2& local) const {
    // The player looks along the z axis.
    const Object& object = GetObject();
    const Vector3 normal = object.Forward();
    if (std::abs(normal.z) < 1e-5f) return false;
    const Vector3 origin = object.Position();
    const float depth =
        ((origin.x - pixels.x) * normal.x + (origin.y - pixels.y) * normal.y) / normal.z + origin.z;
    const Vector3 found = object.PointToLocal({pixels.x, pixels.y, depth});
    local = {found.x, found.y};
    return true;
}

bool RectPlacement::ContainsScreenPoint(Vector2 pixels) const {
    Vector2 local;
    return ScreenToLocal(pixels, local) && Area().Contains(local);
}

void RectPlacement::VisitFields(FieldVisitor& visit) {
    TakeObjectPosition();
    visit(FIELD(anchorMinimum));
    visit(FIELD(anchorMaximum));
    visit(FIELD(pivot));
    visit(FIELD(position));
    visit(FIELD(size));
    if (!visit.IsReadingFile()) return;
    Dock dock = Dock::None;
    Sides inset{NAN};
    visit("dock", dock);
    visit("inset", inset);
    const bool hasInset = !std::isnan(inset.left);
    SetDock(hasInset && dock == Dock::None ? Dock::Fill : dock, hasInset ? inset : Sides());
}

void RectPlacement::OnAdded() {
    // The object stays where code has put it.
    const Vector2 before = GetObject().LocalPosition().XY();
    Place();
    SetAnchoredPosition(position + before - placedAt);
}

void RectPlacement::OnParentChanged() {
    Place();
}

void RectPlacement::OnValidate() {
    placed = false;
    Place();
}

void RectPlacement::TakeObjectPosition() const {
    if (!placed) return;
    const Vector2 now = GetObject().LocalPosition().XY();
    if (now == placedAt) return;
    position += now - placedAt;
    placedAt = now;
}

void RectPlacement::Place() {
    if (onScreen) return;
    TakeObjectPosition();
    // What isn't a number would spread to all that is laid out after it.
    for (float* const value : {&size.x, &size.y, &position.x, &position.y}) {
        if (!std::isfinite(*value)) *value = 0;
    }
    const Rect outer = ParentArea();
    const Vector2 low = Vector2{outer.x, outer.y} + outer.Size() * anchorMinimum;
    const Vector2 high = Vector2{outer.x, outer.y} + outer.Size() * anchorMaximum;
    const Vector2 newSize = high - low + size;
    const Rect newArea{-pivot.x * newSize.x, -pivot.y * newSize.y, newSize.x, newSize.y};
    const bool areaChanged = !placed || newArea != placedArea;
    placedArea = newArea;
    placedAt = Between(low, high, pivot) + position;

    Object& object = GetObject();
    object.SetLocalPosition({placedAt.x, placedAt.y, object.LocalPosition().z});
    placed = true;
    if (!areaChanged) return;
    // What is drawn there shows the size too.
    object.MarkMoved();
    PlaceChildren();
}

void RectPlacement::PlaceChildren() {
    for (const Ref<Object>& child : GetObject().Children()) {
        if (RectPlacement* below = FindOn(*child.Kept())) below->Place();
    }
}

void RectPlacement::PlaceOnScreen(Vector2 pixels, float scale) {
    const Vector2 newSize = pixels / scale;
    const Rect newArea{-pivot.x * newSize.x, -pivot.y * newSize.y, newSize.x, newSize.y};
    const bool areaChanged = !placed || newArea != placedArea;
    onScreen = true;
    placed = true;
    size = newSize;
    placedArea = newArea;

    Object& object = GetObject();
    object.SetLocalPosition({pixels.x * pivot.x, pixels.y * pivot.y, 0});
    object.SetLocalScale({scale, scale, scale});
    if (areaChanged) PlaceChildren();
}

void RectPlacement::PlaceInParent() {
    onScreen = false;
    Place();
}

}  // namespace game

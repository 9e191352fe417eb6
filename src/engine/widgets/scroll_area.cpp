#include "engine/widgets/scroll_area.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/loop.h"

namespace game {

REGISTER_CLASS(ScrollArea);

namespace {

// What is left of the speed after one second.
constexpr float glide = 0.1f;
// Seconds in which a content that was dragged too far comes back, about.
constexpr float springSeconds = 0.1f;
constexpr float slowest = 1;
constexpr float wheelStep = 120;
constexpr float shortestBar = 0.05f;

}  // namespace

void ScrollArea::SetContent(const Ref<RectPlacement>& value) {
    content = value;
    speed = {};
}

Rect ScrollArea::ContentArea() const {
    const RectPlacement& own = RectPlacement::Of(*this);
    const std::array<Vector3, 4> corners = content->WorldCorners();
    const Vector2 low = own.GetObject().PointToLocal(corners[0]).XY();
    const Vector2 high = own.GetObject().PointToLocal(corners[2]).XY();
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

float ScrollArea::HorizontalPosition() const {
    if (!content) return 0;
    const Rect view = RectPlacement::Of(*this).Area(), shown = ContentArea();
    const float room = shown.width - view.width;
    return room > 0.01f ? Clamp01((view.x - shown.x) / room) : 0;
}

float ScrollArea::VerticalPosition() const {
    if (!content) return 1;
    const Rect view = RectPlacement::Of(*this).Area(), shown = ContentArea();
    const float room = shown.height - view.height;
    return room > 0.01f ? Clamp01((view.y - shown.y) / room) : 1;
}

void ScrollArea::SetVerticalPosition(float value) {
    if (!content) return;
    const Rect view = RectPlacement::Of(*this).Area(), shown = ContentArea();
    const float room = shown.height - view.height;
    speed.y = 0;
    if (room <= 0) value = content->Pivot().y > 0 ? 1 : 0;
    Move({0, view.y - Clamp01(value) * room - shown.y});
}

float ScrollArea::HeightAbove() const {
    return content ? ContentArea().Top() - RectPlacement::Of(*this).Area().Top() : 0;
}

float ScrollArea::HeightBelow() const {
    return content ? RectPlacement::Of(*this).Area().y - ContentArea().y : 0;
}

void ScrollArea::Move(Vector2 step) {
    if (step == Vector2{}) return;
    Object& object = content->GetObject();
    const Vector3 at =
        GetObject().PointToWorld({step.x, step.y, 0}) - GetObject().Position() + object.Position();
    object.SetPosition(at);
}

Vector2 ScrollArea::Overshoot() const {
    const Rect view = RectPlacement::Of(*this).Area(), shown = ContentArea();
    const auto along = [](float viewLow, float viewSize, float low, float size, bool startsHigh) {
        const float lowGap = low - viewLow, highGap = viewLow + viewSize - low - size;
        if (size <= viewSize) return startsHigh ? highGap : -lowGap;
        return lowGap > 0 ? -lowGap : highGap > 0 ? highGap : 0.0f;
    };
    return {horizontal ? along(view.x, view.width, shown.x, shown.width, false) : 0,
            vertical ? along(view.y, view.height, shown.y, shown.height, content->Pivot().y > 0) : 0};
}

void ScrollArea::OnPointerDown(const PointerEvent& event) {
    speed = {};
}

void ScrollArea::OnDragBegin(const PointerEvent& event) {
    dragging = true;
    speed = {};
}

void ScrollArea::OnDrag(const PointerEvent& event) {
    if (!content || !dragging) return;
    const RectPlacement& own = RectPlacement::Of(*this);
    Vector2 now, before;
    if (!own.ScreenToLocal(event.position, now) ||
        !own.ScreenToLocal(event.position - event.movement, before))
        return;
    Vector2 step = now - before;
    if (!horizontal) step.x = 0;
    if (!vertical) step.y = 0;
    // Beyond the end the content follows less and less.
    const Vector2 over = Overshoot();
    const Vector2 size = own.Size();
    if (over.x * step.x < 0) step.x *= Clamp01(1 - std::abs(over.x) / size.x * 2) * 0.5f;
    if (over.y * step.y < 0) step.y *= Clamp01(1 - std::abs(over.y) / size.y * 2) * 0.5f;
    Move(step);
    dragged += step;
}

void ScrollArea::OnDragEnd(const PointerEvent& event) {
    dragging = false;
}

void ScrollArea::OnWheel(const PointerEvent& event, float steps) {
    if (!content) return;
    speed = {};
    Vector2 step{vertical ? 0 : steps * wheelStep, vertical ? -steps * wheelStep : 0};
    Move(step);
    Move(Overshoot());
}

void ScrollArea::OnLateFrame() {
    if (!content) return;
    const float seconds = Time::UnscaledDelta();
    if (dragging) {
        // The speed of the last moments, so that a finger that stops first leaves the content where it is.
        if (seconds > 0) speed = Vector2::Lerp(speed, dragged / seconds, std::min(seconds * 10, 1.0f));
        dragged = {};
    } else {
        const Vector2 over = Overshoot();
        const float back = 1 - std::exp(-seconds / springSeconds);
        if (over.x != 0) speed.x = 0;
        if (over.y != 0) speed.y = 0;
        const auto settle = [&](float gap) { return std::abs(gap) < 0.5f ? gap : gap * back; };
        speed *= std::pow(glide, seconds);
        if (speed.Length() < slowest) speed = {};
        Move(speed * seconds + Vector2{settle(over.x), settle(over.y)});
    }
    ShowBar();

    // What is hidden on both sides: at its end a content may change without its position.
    const Vector2 now{HeightAbove(), HeightBelow()};
    const Vector2 position = Position();
    if (!hasTold) told = position, toldHidden = now;
    hasTold = true;
    if ((position - told).LengthSquared() < 1e-10f && (now - toldHidden).LengthSquared() < 1e-4f) return;
    told = position;
    toldHidden = now;
    PositionChanged(position);
}

void ScrollArea::ShowBar() {
    if (!verticalBar) return;
    const float seen = RectPlacement::Of(*this).Height(), whole = ContentArea().height;
    const bool needed = whole > seen + 0.5f;
    if (verticalBar->GetObject().IsActiveSelf() != needed) verticalBar->GetObject().SetActive(needed);
    if (!needed) return;
    const float length = std::max(seen / whole, shortestBar);
    const float low = (1 - length) * VerticalPosition();
    const Vector2 minimum{verticalBar->AnchorMinimum().x, low},
        maximum{verticalBar->AnchorMaximum().x, low + length};
    if (verticalBar->AnchorMinimum() != minimum || verticalBar->AnchorMaximum() != maximum)
        verticalBar->SetAnchors(minimum, maximum);
}

bool ScrollArea::Arrange() {
    if (growsTo <= 0 || !content) return false;
    RectPlacement& own = RectPlacement::Of(*this);
    const float height = content->GetObject().IsActiveSelf() ? std::min(content->Height(), growsTo) : 0;
    if (own.Height() == height) return false;
    own.SetHeight(height);
    return true;
}

void ScrollArea::OnDisabled() {
    Leave();
    dragging = false;
    speed = dragged = {};
}

void ScrollArea::VisitFields(FieldVisitor& visit) {
    visit(FIELD(content));
    visit(FIELD(horizontal));
    visit(FIELD(vertical));
    visit(FIELD(growsTo));
    visit(FIELD(verticalBar));
}

}  // namespace game

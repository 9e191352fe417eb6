#include "engine/widgets/layout_group.h"

#include <algorithm>
#include <cmath>

#include "engine/widgets/canvas_list.h"

namespace game {

REGISTER_CLASS(VerticalLayout);
REGISTER_CLASS(HorizontalLayout);
REGISTER_CLASS(GridLayout);

namespace {

// Puts a rectangle's lower left corner, counted from its parent's. Along an axis that its anchors span it is
// held already.
bool Put(RectPlacement& child, const Rect& outer, Vector2 corner) {
    const Vector2 minimum = child.AnchorMinimum(), maximum = child.AnchorMaximum();
    const Vector2 before = child.AnchoredPosition();
    Vector2 wanted = before;
    if (minimum.x == maximum.x) {
        wanted.x = corner.x + child.Width() * child.Pivot().x - outer.width * minimum.x;
    }
    if (minimum.y == maximum.y) {
        wanted.y = corner.y + child.Height() * child.Pivot().y - outer.height * minimum.y;
    }
    if ((wanted - before).LengthSquared() < 1e-6f) return false;
    child.SetAnchoredPosition(wanted);
    return true;
}

void ArrangeBelow(Object& object) {
    for (size_t i = 0; i < object.Children().size(); ++i) ArrangeBelow(*object.Children()[i]);
    for (const Ref<LayoutPart>& part : object.FindAll<LayoutPart>()) {
        if (dynamic_cast<Component&>(*part).IsEnabled()) part->Arrange();
    }
}

}  // namespace

void LayoutPart::Join() {
    CanvasList::Get().parts.Add(*this, place);
}
void LayoutPart::Leave() {
    CanvasList::Get().parts.Remove(place);
}

void LayoutPart::Rebuild(RectPlacement& placement) {
    // Children come first, so that groups see their final sizes; the second round is for widths that came
    // from above.
    for (int round = 0; round < 2; ++round) ArrangeBelow(placement.GetObject());
}

void Padding::VisitFields(FieldVisitor& visit) {
    visit(FIELD(left));
    visit(FIELD(right));
    visit(FIELD(top));
    visit(FIELD(bottom));
}

void LayoutGroup::VisitFields(FieldVisitor& visit) {
    visit(FIELD(padding));
    visit(FIELD(alignment));
}

std::vector<RectPlacement*>& LayoutGroup::PlacedChildren(Vector2 direction) {
    children.clear();
    for (const Ref<Object>& child : GetObject().Children()) {
        if (!child.Kept()->IsActiveSelf()) continue;
        RectPlacement* placement = RectPlacement::FindOn(*child.Kept());
        if (!placement) continue;
        const Vector2 span = placement->AnchorMaximum() - placement->AnchorMinimum();
        if (span.x * direction.x + span.y * direction.y == 0) children.push_back(placement);
    }
    return children;
}

bool VerticalLayout::Arrange() {
    RectPlacement& own = RectPlacement::Of(*this);
    const std::vector<RectPlacement*>& children = PlacedChildren({0, 1});
    float content = spacing * float(std::max<int>(int(children.size()) - 1, 0));
    for (const RectPlacement* child : children) content += child->Height();

    bool changed = false;
    const float wanted = content + float(padding.top + padding.bottom);
    if (fitHeight && own.Height() != wanted) {
        own.SetHeight(wanted);
        changed = true;
    }
    const Rect area = own.Area();
    const Vector2 shares = AlignmentShares(alignment);
    const float freeHeight = area.height - wanted;
    const float freeWidth = area.width - float(padding.left + padding.right);
    float top = area.height - float(padding.top) - freeHeight * (1 - shares.y);
    for (RectPlacement* child : children) {
        const float left = float(padding.left) + (freeWidth - child->Width()) * shares.x;
        changed |= Put(*child, area, {left, top - child->Height()});
        top -= child->Height() + spacing;
    }
    return changed;
}

void VerticalLayout::VisitFields(FieldVisitor& visit) {
    LayoutGroup::VisitFields(visit);
    visit(FIELD(spacing));
    visit(FIELD(fitHeight));
}

bool HorizontalLayout::Arrange() {
    RectPlacement& own = RectPlacement::Of(*this);
    const std::vector<RectPlacement*>& children = PlacedChildren({1, 0});
    float content = spacing * float(std::max<int>(int(children.size()) - 1, 0));
    for (const RectPlacement* child : children) content += child->Width();

    bool changed = false;
    const float wanted = content + float(padding.left + padding.right);
    if (fitWidth && own.Width() != wanted) {
        own.SetWidth(wanted);
        changed = true;
    }
    const Rect area = own.Area();
    const Vector2 shares = AlignmentShares(alignment);
    const float freeHeight = area.height - float(padding.top + padding.bottom);
    float left = float(padding.left) + (area.width - wanted) * shares.x;
    for (RectPlacement* child : children) {
        const float bottom = float(padding.bottom) + (freeHeight - child->Height()) * shares.y;
        changed |= Put(*child, area, {left, bottom});
        left += child->Width() + spacing;
    }
    return changed;
}

void HorizontalLayout::VisitFields(FieldVisitor& visit) {
    LayoutGroup::VisitFields(visit);
    visit(FIELD(spacing));
    visit(FIELD(fitWidth));
}

int GridLayout::ColumnsFor(float width) const {
    if (columns > 0) return columns;
    const float step = cellSize.x + spacing.x;
    const float room = width - float(padding.left + padding.right) + spacing.x;
    return step > 0 ? std::max(ToInt((room + 0.5f) / step), 1) : 1;
}

int GridLayout::FitLines(float height) {
    const float line = cellSize.y + spacing.y;
    if (line <= 0 || height <= 0) return 0;
    padding.top = int(spacing.y / 2 + std::fmod(height, line) / 2);
    return int(height / line);
}

bool GridLayout::Arrange() {
    RectPlacement& own = RectPlacement::Of(*this);
    const std::vector<RectPlacement*>& children = PlacedChildren({0, 0});
    const int count = int(children.size());
    const int across = ColumnsFor(own.Width());
    const int rows = (count + across - 1) / across;
    Vector2 cell = cellSize;
    if (fillWidth) {
        const float room = own.Width() - float(padding.left + padding.right) + spacing.x;
        cell.x = std::max(room / float(across) - spacing.x, 0.0f);
    }
    const Vector2 step = cell + spacing;
    const int used = std::min(count, across);
    const Vector2 content{step.x * float(used) - (used > 0 ? spacing.x : 0),
                          step.y * float(rows) - (rows > 0 ? spacing.y : 0)};

    bool changed = false;
    const float wanted = content.y + float(padding.top + padding.bottom);
    if (fitHeight && own.Height() != wanted) {
        own.SetHeight(wanted);
        changed = true;
    }
    const Rect area = own.Area();
    const Vector2 shares = AlignmentShares(alignment);
    const float left =
        float(padding.left) + (area.width - float(padding.left + padding.right) - content.x) * shares.x;
    const float top = area.height - float(padding.top) - (area.height - wanted) * (1 - shares.y);
    for (int i = 0; i < count; ++i) {
        RectPlacement& child = *children[i];
        if (child.AnchorMinimum() != child.AnchorMaximum()) {
            child.SetAnchors({0, 1}, {0, 1});
            changed = true;
        }
        if (child.Size() != cell) {
            child.SetSize(cell);
            changed = true;
        }
        const Vector2 corner{left + step.x * float(i % across),
                             top - step.y * float(i / across) - cellSize.y};
        changed |= Put(child, area, corner);
    }
    return changed;
}

void GridLayout::VisitFields(FieldVisitor& visit) {
    LayoutGroup::VisitFields(visit);
    visit(FIELD(cellSize));
    visit(FIELD(spacing));
    visit(FIELD(columns));
    visit(FIELD(fillWidth));
    visit(FIELD(fitHeight));
}

}  // namespace game

#include "ui/lists/cell_grid.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/world/component_extensions.h"
#include "engine/widgets/safe_area.h"

namespace game {

// A cell's size on a screen without an inset.
static constexpr Vector2 wholeCell{335, 220};

void CellGrid::Init(const Object& list) {
    area = GetRequiredComponent<ScrollArea>(list);
    layout = GetRequiredComponent<GridLayout>(Content());
    for (const Ref<LayoutGroup>& group : Content().FindAll<LayoutGroup>()) group->SetEnabled(false);
    ownSize = layout->CellSize();
    FitWidth();
    if (const Ref<SafeArea> around = list.FindInParents<SafeArea>()) safeArea = &RectPlacement::Of(*around);
}

bool CellGrid::FitWidth() {
    const float width = area->Content()->Width();
    if (std::exchange(fittedWidth, width) == width) return false;
    if (layout->Columns() > 0) {
        columns = layout->Columns();
        return false;
    }
    layout->SetCellSize(ownSize);
    columns = layout->ColumnsFor(width);
    // What is left beside them makes them wider.
    const float free = width - float(layout->GetPadding().left + layout->GetPadding().right) -
                       float(columns - 1) * layout->Spacing().x;
    layout->SetCellSize({free / float(columns), ownSize.y});
    return true;
}

bool CellGrid::FitSafeArea() {
    const float inset = safeArea ? safeArea->AnchorMinimum().x : 0;
    if (inset == safeAreaInset) return false;
    safeAreaInset = inset;
    ownSize = wholeCell * (1 - inset);
    layout->SetCellSize(ownSize);
    fittedWidth = -1;
    return true;
}

void CellGrid::ScrollToStart() {
    area->SetVerticalPosition(1);
}

void CellGrid::SetCount(int count) {
    const int lines = std::max((count + columns - 1) / columns, 1);
    const float height = layout->CellSize().y * float(lines) + layout->Spacing().y * float(lines - 1) +
                         float(layout->GetPadding().top + layout->GetPadding().bottom);
    if (area->Content()->Height() != height) area->Content()->SetHeight(height);
}

int CellGrid::CellsInSight() const {
    const float step = layout->CellSize().y + layout->Spacing().y;
    return step > 0 ? columns * (ToInt(std::ceil(RectPlacement::Of(*area).Height() / step)) + 1) : 0;
}

int CellGrid::FirstIndex() const {
    const float spacing = layout->Spacing().y, step = layout->CellSize().y + spacing;
    return step > 0 ? columns * std::max(ToInt((area->HeightAbove() - spacing) / step), 0) : 0;
}

void CellGrid::Place(Object& cell, int index) const {
    const Vector2 size = layout->CellSize(), step = size + layout->Spacing();
    const Padding& padding = layout->GetPadding();
    RectPlacement& placement = RectPlacement::Of(cell);
    placement.SetAnchors({0, 1}, {0, 1});
    placement.SetSize(size);
    placement.SetAnchoredPosition({float(padding.left) + size.x / 2 + step.x * float(index % columns),
                                   -float(padding.top) - size.y / 2 - step.y * float(index / columns)});
}

}  // namespace game

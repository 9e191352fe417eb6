#include "ui/lists/row_column.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "core/world/component_extensions.h"

namespace game {

void RowColumn::Init(const Object& list, const Object& rowTemplate, bool inverse) {
    isInverse = inverse;
    area = GetRequiredComponent<ScrollArea>(list);
    const Ref<VerticalLayout> layout = GetRequiredComponent<VerticalLayout>(Content());
    fixedChildCount = Content().ChildCount();
    for (const Ref<Object>& child : Content().Children()) child->SetActive(false);
    // The springs take its place. The first one has nothing to keep its distance from.
    spacing = layout->Spacing();
    Padding padding = layout->GetPadding();
    padding.top = padding.bottom = 0;
    (isInverse ? padding.bottom : padding.top) = -int(spacing);
    layout->SetPadding(padding);
    templateHeight = RectPlacement::FindOn(rowTemplate)->Height() + spacing;
    rowsVary = bool(rowTemplate.Find<LayoutPart>());
}

void RowColumn::AddSprings() {
    topSpring = AddSpring("TopSpring", Content());
    topSpring->GetObject().SetSiblingIndex(fixedChildCount);
    bottomSpring = AddSpring("BottomSpring", Content());
}

Ref<RectPlacement> RowColumn::AddSpring(const char* name, Object& content) {
    const Ref<RectPlacement> spring = Object::MakeWith<RectPlacement>(name, Ref<Object>(&content));
    spring->SetSizeDelta({1, 0});
    return spring;
}

void RowColumn::ScrollToStart() {
    area->SetVerticalPosition(isInverse ? 0 : 1);
}

int RowColumn::FirstIndex() const {
    // Two rows more than would be needed, against gaps in a quick movement.
    constexpr int spare = 2;
    float hidden = Hidden();
    int seen = 0;
    while (seen < int(heights.size()) && hidden >= heights[seen]) hidden -= heights[seen++];
    return std::max(seen - spare, 0);
}

void RowColumn::MoveRow(Object& row, bool toTop) {
    const int spring = (toTop ? topSpring : bottomSpring)->GetObject().SiblingIndex();
    row.SetSiblingIndex(toTop ? spring + 1 : spring - 1);
}

float RowColumn::HeightOf(size_t first, size_t end) const {
    return std::accumulate(heights.begin() + first, heights.begin() + end, 0.0f);
}

void RowColumn::Replace(int index, int removed, int added) {
    const float before = HeightOf(0, size_t(index)), gone = HeightOf(size_t(index), size_t(index + removed));
    const auto at = heights.begin() + index;
    heights.insert(heights.erase(at, at + removed), size_t(added), templateHeight);
    // Whoever looks at the start sees what is new there.
    if (before + gone + templateHeight <= Hidden()) Shift(templateHeight * float(added) - gone);
}

void RowColumn::Measure(int index, Object& row) {
    if (!rowsVary) return;
    RectPlacement& placement = RectPlacement::Of(row);
    LayoutPart::Rebuild(placement);
    const float change = placement.Height() + spacing - heights[index];
    if (std::abs(change) < 0.01f) return;
    const bool isBeforeSeen = HeightOf(0, size_t(index) + 1) <= Hidden();
    heights[index] += change;
    if (isBeforeSeen) Shift(change);
}

void RowColumn::Shift(float height) {
    RectPlacement& content = *area->Content();
    content.SetAnchoredPosition(content.AnchoredPosition() + Vector2{0, isInverse ? -height : height});
}

void RowColumn::SetHidden(int before, int behind) {
    const auto setHeight = [](RectPlacement& spring, float height) {
        if (spring.SizeDelta().y != height) spring.SetSizeDelta({1, height});
    };
    setHeight(isInverse ? *bottomSpring : *topSpring, HeightOf(0, size_t(before)));
    setHeight(isInverse ? *topSpring : *bottomSpring,
              HeightOf(heights.size() - size_t(behind), heights.size()));
}

}  // namespace game

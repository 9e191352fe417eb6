#include "ui/lists/row_column.h"

#include <algorithm>

#include "core/world/component_extensions.h"

namespace game {

void RowColumn::Init(const Object& list, const Object& rowTemplate, bool inverse) {
    isInverse = inverse;
    area = GetRequiredComponent<ScrollArea>(list);
    const Ref<VerticalLayout> layout = GetRequiredComponent<VerticalLayout>(Content());
    fixedChildCount = Content().ChildCount();
    for (const Ref<Object>& child : Content().Children()) child->SetActive(false);
    // The springs take its place. The first one has nothing to keep its distance from.
    Padding padding = layout->GetPadding();
    padding.top = padding.bottom = 0;
    (isInverse ? padding.bottom : padding.top) = -int(layout->Spacing());
    layout->SetPadding(padding);
    rowHeight = RectPlacement::FindOn(rowTemplate)->Height() + layout->Spacing();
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
    const float hidden = isInverse ? area->HeightBelow() : area->HeightAbove();
    return rowHeight > 0 ? std::max(ToInt(hidden / rowHeight - 2), 0) : 0;
}

void RowColumn::MoveRow(Object& row, bool toTop) {
    const int spring = (toTop ? topSpring : bottomSpring)->GetObject().SiblingIndex();
    row.SetSiblingIndex(toTop ? spring + 1 : spring - 1);
}

void RowColumn::SetHidden(int before, int behind) {
    const auto setHeight = [](RectPlacement& spring, float height) {
        if (spring.SizeDelta().y != height) spring.SetSizeDelta({1, height});
    };
    setHeight(isInverse ? *bottomSpring : *topSpring, rowHeight * float(before));
    setHeight(isInverse ? *topSpring : *bottomSpring, rowHeight * float(behind));
}

}  // namespace game

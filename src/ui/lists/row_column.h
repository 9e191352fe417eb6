#pragma once

#include "engine/widgets/layout_group.h"
#include "engine/widgets/scroll_area.h"

namespace game {

// The content of a scroll list of which only some rows exist. Two empty objects, the springs, have the height
// of all rows before and behind them, so that the scroll area moves as if all were there.
class RowColumn {
public:
    // Hides what the list's content holds. RequiredComponentException without a scroll area on the list, or a
    // vertical layout on its content. An inverse list begins at the bottom.
    void Init(const Object& list, const Object& rowTemplate, bool isInverse);
    // Once the rows have been made.
    void AddSprings();

    const Ref<ScrollArea>& Area() const { return area; }
    Object& Content() const { return area->Content()->GetObject(); }
    void ScrollToStart();
    // Of the row with which the views should begin: somewhat above what is seen.
    int FirstIndex() const;
    void MoveRow(Object& row, bool toTop);
    // That many rows stand before the first view and behind the last one.
    void SetHidden(int before, int behind);

private:
    static Ref<RectPlacement> AddSpring(const char* name, Object& content);

    Ref<ScrollArea> area;
    Ref<RectPlacement> topSpring;
    Ref<RectPlacement> bottomSpring;
    int fixedChildCount = 0;
    // With the space between two rows.
    float rowHeight = 0;
    bool isInverse = false;
};

}  // namespace game

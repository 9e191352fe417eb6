#pragma once

#include <vector>

#include "engine/widgets/layout_group.h"
#include "engine/widgets/scroll_area.h"

namespace game {

// The content of a scroll list of which only some rows exist. Two empty objects, the springs, have the height
// of all rows before and behind them, so that the scroll area moves as if all were there.
//
// Rows are as high as the template until they have been seen; then the column knows better. What the player
// looks at stays in place meanwhile.
class RowColumn {
public:
    // Hides what the list's content holds. RequiredComponentException without a scroll area on the list, or a
    // vertical layout on its content. An inverse list begins at the bottom.
    void Init(const Object& list, const Object& rowTemplate, bool isInverse);
    // To be called once the rows have been made.
    void AddSprings();

    const Ref<ScrollArea>& Area() const { return area; }
    Object& Content() const { return area->Content()->GetObject(); }
    void ScrollToStart();
    // The index of the row with which the views should begin: somewhat above what is seen.
    int FirstIndex() const;
    void MoveRow(Object& row, bool toTop);

    // Tells that so many rows at an index were replaced by others.
    void Replace(int index, int removed, int added);
    // Tells that the row of that index has been drawn.
    void Measure(int index, Object& row);
    // Tells how many rows stand before the first view and behind the last one.
    void SetHidden(int before, int behind);

private:
    static Ref<RectPlacement> AddSpring(const char* name, Object& content);
    float HeightOf(size_t first, size_t end) const;
    // Hides so much more of what lies before the rows that are seen.
    void Shift(float height);
    // How much of the content lies before what is seen.
    float Hidden() const { return isInverse ? area->HeightBelow() : area->HeightAbove(); }

    Ref<ScrollArea> area;
    Ref<RectPlacement> topSpring;
    Ref<RectPlacement> bottomSpring;
    int fixedChildCount = 0;
    // With the space between two rows, as all heights here.
    float templateHeight = 0;
    float spacing = 0;
    // Whether rows fit themselves to what they show.
    bool rowsVary = false;
    std::vector<float> heights;
    bool isInverse = false;
};

}  // namespace game

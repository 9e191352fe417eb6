#pragma once

#include "engine/widgets/layout_group.h"
#include "engine/widgets/scroll_area.h"

namespace game {

// The content of a scroll list whose cells stand where the numbers of its grid layout put them. The layout
// itself is switched off, so that only cells that have changed are placed.
class CellGrid {
public:
    // RequiredComponentException without a scroll area on the list, or a grid layout on its content.
    void Init(const Object& list);
    // Gives the grid as many columns as the width has room for now, and cells as wide as that lets them,
    // unless the layout says how many there are. False when nothing has changed.
    bool FitWidth();
    // Makes the cells smaller by the share that the safe area takes off on the left. False when nothing has
    // changed.
    bool FitSafeArea();

    const Ref<ScrollArea>& Area() const { return area; }
    Object& Content() const { return area->Content()->GetObject(); }
    void ScrollToStart();
    // Makes the content as high as that many cells need.
    void SetCount(int count);
    // The most cells that are in sight while the player scrolls.
    int CellsInSight() const;
    // The index of the first cell in the first line that is seen.
    int FirstIndex() const;
    void Place(Object& cell, int index) const;

private:
    Ref<ScrollArea> area;
    Ref<GridLayout> layout;
    // The safe area around the screen; missing when there is none.
    Ref<RectPlacement> safeArea;
    float safeAreaInset = -1;
    // The size of a cell before it was made wider.
    Vector2 ownSize;
    float fittedWidth = -1;
    int columns = 1;
};

}  // namespace game

#pragma once

#include "engine/widgets/alignment.h"
#include "engine/widgets/layout_part.h"
#include "engine/widgets/rect_placement.h"

namespace game {

// Free space along the inner edges, in whole canvas units.
struct Padding {
    int left = 0;
    int right = 0;
    int top = 0;
    int bottom = 0;
    void VisitFields(FieldVisitor& visit);
};

// Places the active children of its object in child order; inactive ones take no space, and neither do those
// whose anchors span the group along its direction, such as a background. Switched off it only holds its
// values, for code that places the children itself.
class LayoutGroup : public Component, public LayoutPart {
public:
    const Padding& GetPadding() const { return padding; }
    void SetPadding(const Padding& value) { padding = value; }

    void VisitFields(FieldVisitor& visit) override;
    void OnEnabled() override { Join(); }
    void OnDisabled() override { Leave(); }

protected:
    // The children that are placed, in child order.
    std::vector<RectPlacement*>& PlacedChildren(Vector2 direction);

    Padding padding;
    Alignment alignment = Alignment::TopLeft;

private:
    std::vector<RectPlacement*> children;
};

// Places children one below the other, each with its own height. A child whose anchors span the width keeps
// doing so.
class VerticalLayout : public LayoutGroup {
public:
    float Spacing() const { return spacing; }
    void SetSpacing(float value) { spacing = value; }
    // Makes the group's own rectangle as high as its content.
    void SetFitsHeight(bool value) { fitHeight = value; }

    bool Arrange() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    float spacing = 0;
    bool fitHeight = false;
};

// Places children one beside the other, each with its own width. A child whose anchors span the height keeps
// doing so.
class HorizontalLayout : public LayoutGroup {
public:
    float Spacing() const { return spacing; }
    void SetSpacing(float value) { spacing = value; }

    bool Arrange() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    float spacing = 0;
    bool fitWidth = false;
};

// Places children row by row in cells of one size.
class GridLayout : public LayoutGroup {
public:
    Vector2 CellSize() const { return cellSize; }
    void SetCellSize(Vector2 value) { cellSize = value; }
    Vector2 Spacing() const { return spacing; }
    void SetSpacing(Vector2 value) { spacing = value; }
    // The number of columns; 0 is as many as fit the width.
    int Columns() const { return columns; }
    // How many columns fit a width: at least one.
    int ColumnsFor(float width) const;
    // How many lines fit a height; what is left of it goes above and below them.
    int FitLines(float height);
    void SetColumns(int value) { columns = value; }
    // Makes the group's own rectangle as high as its content.
    void SetFitsHeight(bool value) { fitHeight = value; }

    bool Arrange() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    int columns = 1;
    // What is left beside the columns makes them wider.
    bool fillWidth = false;
    bool fitHeight = false;
};

}  // namespace game

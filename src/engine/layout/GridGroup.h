// Places children in cells of one size, row by row from the upper left corner. Without a number of columns there are as
// many as fit.
//
//     <GridGroup columns="3" cellSize="180 210" spacing="12 12"/>
#pragma once
#include "engine/layout/LayoutGroup.h"

class GridGroup : public LayoutGroup {
public:
    void SetColumns(int to) { Set(columns, to); }
    void SetCellSize(Vector2 to) { Set(cellSize, to); }
    void SetSpacing(Vector2 to) { Set(spacing, to); }

    LayoutSizes Sizes(Axis axis) const override;
    void ArrangeChildren(Axis axis) override;
    bool ArrangeAlone(SceneObject&, Axis) override { return true; } // all cells are alike
    bool SizesChildren(Axis) const override { return true; }

private:
    friend struct Describe<GridGroup>;
    int ChildCount() const;
    int ColumnsShown() const;
    // What so many cells take along an axis, with the spacing between them.
    float Length(Axis axis, int cells) const;

    int columns = 0;
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    bool alignsLastRow = false; // a short last row is aligned by itself, not below the first cells of the others
};

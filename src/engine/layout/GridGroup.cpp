/*
 * Works out a grid from the number of children that ForEachChild visits, the cell size and the
 * spacing. Sizes() tells what the grid wants, ArrangeChildren() places the cells, and both rely on
 * ColumnsShown(), which may read the current width; heights are therefore right only after the
 * width is settled.
 */
#include "engine/layout/GridGroup.h"

#include "engine/layout/LayoutGroupFields.h"

template <> struct Describe<GridGroup> {
    using Base = LayoutGroup;
    static constexpr std::string_view name = "GridGroup";
    static constexpr FieldList fields{
        Member<&GridGroup::columns>,
        Member<&GridGroup::cellSize>,
        Member<&GridGroup::spacing>,
        Member<&GridGroup::alignsLastRow>,
    };
};
template struct Registered<GridGroup>;

int GridGroup::ChildCount() const {
    int count = 0;
    ForEachChild([&](SceneObject&) { ++count; });
    return count;
}

int GridGroup::ColumnsShown() const {
    if (columns > 0) return columns;
    // One spacing is added because n cells have only n - 1 gaps: 320 wide with cells of 100 and
    // spacing 10 gives 330 / 110, three columns.
    float const room = Transform().Size().x - PaddingAlong(Axis::Horizontal) + spacing.x;
    // A hair more, so that a width made for n cells holds n cells.
    return std::max(1, static_cast<int>((room + 0.01f) / std::max(cellSize.x + spacing.x, 1.f)));
}

float GridGroup::Length(Axis axis, int cells) const {
    // Without this, no cells would take minus one spacing.
    if (cells == 0) return 0;
    return static_cast<float>(cells) * (Along(axis, cellSize) + Along(axis, spacing)) - Along(axis, spacing);
}

LayoutSizes GridGroup::Sizes(Axis axis) const {
    int const count = ChildCount();
    if (axis == Axis::Vertical) {
        // Rounds up: 7 children in 3 columns need 3 rows.
        int const rows = (count + ColumnsShown() - 1) / ColumnsShown();
        float const height = Length(axis, rows) + PaddingAlong(axis);
        return {height, height, 0};
    }
    // With free columns the grid would like to be about square, 3 columns for 7 children, but can
    // shrink to a single one.
    int const most = columns > 0 ? columns : static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count))));
    int const least = columns > 0 ? columns : std::min(count, 1);
    return {Length(axis, least) + PaddingAlong(axis), Length(axis, most) + PaddingAlong(axis), 0};
}

void GridGroup::ArrangeChildren(Axis axis) {
    int const across = ColumnsShown();
    int const count = ChildCount();
    int const cells = axis == Axis::Horizontal ? std::min(across, count) : (count + across - 1) / across;
    float const room = Along(axis, Transform().Size()) - PaddingAlong(axis);
    // Room left over is shared out by the alignment; fewer children than columns are aligned as a
    // block of their own width.
    float const first = PaddingBefore(axis) + (room - Length(axis, cells)) * AlignmentAlong(axis);
    int index = 0;
    ForEachChild([&](SceneObject& child) {
        int const cell = axis == Axis::Horizontal ? index % across : index / across;
        float const step = Along(axis, cellSize) + Along(axis, spacing);
        // With 7 children in 3 columns only index 6 qualifies, and centring moves it by (3 - 1) *
        // 0.5, one step. A full last row leaves no remainder, so no index qualifies.
        bool const inShortRow = alignsLastRow && axis == Axis::Horizontal && index >= count - count % across;
        float const indent = inShortRow ? static_cast<float>(cells - count % across) * AlignmentAlong(axis) : 0;
        Layout::Place(child, axis, first + (indent + static_cast<float>(cell)) * step, Along(axis, cellSize));
        ++index;
    });
}

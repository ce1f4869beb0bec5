/*
 * Turns the grid indices of a path into nodes that are placed on the page and linked in path
 * order.
 */
#include "events/collection/screens/SplinePointGrid.h"

#include "events/collection/screens/CatMullRom.h"
#include "ui/ScreenKit.h"

template <> struct Describe<SplinePointGrid> {
    using Self = SplinePointGrid;
    static constexpr std::string_view name = "SplinePointGrid";
    static constexpr FieldList fields{
        Member<&Self::splinePointInstantiator>,
        Member<&Self::foreground>,
    };
};
template struct Registered<SplinePointGrid>;

// The returned list belongs to the grid; another call destroys its nodes and fills it afresh.
std::vector<Ref<CatMullRom>> const& SplinePointGrid::GetSplinePoints(Utilities::Prefab const& nodeTemplate) {
    splinePointInstantiator->DestroyAllObjects();
    splinePoints.clear();
    for (int const index : pathIndices) {
        Ref const node(splinePointInstantiator->InstantiateOneOfMany<CatMullRom>(nodeTemplate, 0));
        node->Transform().SetLocalPosition(GridPoint(index));
        if (!splinePoints.empty()) splinePoints.back()->SetNext(*node);
        splinePoints.push_back(node);
    }
    return splinePoints;
}

// Indices outside the grid are clamped to 0 or 99. Index 37 is row 3, column 7, so it lies at 7/9
// of the width and 3/9 of the height. Dividing by one less than the count puts the outer places on
// the page's edges.
Vector2 SplinePointGrid::GridPoint(int index) const {
    auto const [row, column] = std::div(std::clamp(index, 0, ROWS * COLUMNS - 1), COLUMNS);
    Rect const& page = Transform().Rectangle();
    return page.Min() +
           page.Size() * Vector2{static_cast<float>(column) / (COLUMNS - 1), static_cast<float>(row) / (ROWS - 1)};
}

// Ten by ten places, spread over one page of a path and counted row by row from the lower left. The data says on which
// of them the nodes stand.
#pragma once
#include "ui/instantiators/MultiPrefabInstantiator.h"

class CatMullRom;

class SplinePointGrid : public Component {
public:
    static constexpr int ROWS = 10;
    static constexpr int COLUMNS = 10;

    void SetPath(std::vector<int> indices) { pathIndices = std::move(indices); }
    // Makes, places and links the nodes.
    std::vector<Ref<CatMullRom>> const& GetSplinePoints(Utilities::Prefab const& nodeTemplate);
    Vector2 GridPoint(int index) const;
    // For what must lie above all ribbons of the page.
    SceneObject& Foreground() const { return *foreground; }

private:
    friend struct Describe<SplinePointGrid>;

    Ref<Utilities::MultiPrefabInstantiator> splinePointInstantiator;
    Ref<SceneObject> foreground;
    std::vector<int> pathIndices;
    std::vector<Ref<CatMullRom>> splinePoints;
};

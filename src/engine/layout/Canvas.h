// The surface that graphics are drawn on. A canvas at the top of a tree fills the screen, 640 × 1136 units scaled to
// the window; one further down can lift its part of the tree above the rest by an order of its own, also for a while:
//
//     Canvas& lifted = button.GetOrAdd<Canvas>();
//     lifted.SetOverrideSorting(true);
//     lifted.SetSortingOrder(90);
#pragma once
#include <vector>

#include "engine/objects/Component.h"
#include "engine/values/Geometry.h"

template <class T> struct Describe;

class Canvas : public Component {
public:
    // Canvases with a higher order are drawn later and tapped first; among equals the hierarchy decides.
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int to);
    // A canvas inside another one sorts by itself only when it overrides the other's order.
    bool OverrideSorting() const { return overrideSorting; }
    void SetOverrideSorting(bool on);
    bool SortsItself() const { return overrideSorting || IsRoot(); }

    // Whether its graphics can be tapped at all.
    bool Tappable() const { return tappable; }
    void SetTappable(bool on) { tappable = on; }

    bool IsRoot() const;
    Canvas& Root();
    // The nearest canvas on or above an object, or none.
    static Canvas* Of(SceneObject const& object);

    // Those that sort themselves, back to front. Each draws its own tree, except for the parts that hang below another
    // one of them.
    static std::vector<Canvas*> const& Layers();
    static bool IsLayer(SceneObject const& object);

    // Pixels that one canvas unit takes.
    float ScaleFactor() const;

    // Takes the size and scale that the screen and the scaler ask for; nothing on a canvas inside another one.
    void FitToScreen();

    void OnEnable() override;
    void OnDisable() override;
    void OnParentChanged() override;
    void FieldsChanged() override;

private:
    friend struct Describe<Canvas>;

    int sortingOrder = 0;
    bool overrideSorting = false;
    bool tappable = true;
};

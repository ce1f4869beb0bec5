// A component that sets sizes and places: of its own object, or of the children. Widths are settled everywhere before
// heights are asked for, since a text is as high as its lines need.
#pragma once
#include "engine/layout/ILayoutElement.h"

class SceneObject;

class ILayoutArranger {
public:
    virtual ~ILayoutArranger() = default;
    virtual void ArrangeSelf(Axis) {}
    virtual void ArrangeChildren(Axis) {}
    // A child wants another size than before. True when only that child had to be placed again.
    virtual bool ArrangeAlone(SceneObject&, Axis) { return false; }
    // Whether the own size follows what the content wants.
    virtual bool FollowsContent(Axis) const { return false; }
    // Whether children get their size along this axis from here, too.
    virtual bool SizesChildren(Axis) const { return false; }
    // Whether the children have their places from here.
    virtual bool PlacesChildren() const { return false; }
};

// Shows what is below it only where the graphic beside it has colour: a picture in a round frame.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;

class ShapeMask : public Component {
public:
    // Whether the shape itself is seen, too.
    bool ShowsGraphic() const { return showGraphic; }
    void SetShowGraphic(bool on) { showGraphic = on; }

private:
    friend struct Describe<ShapeMask>;
    bool showGraphic = true;
};

// The buttons at one side of the home panel, one below the other. Four fit; if there are more, all get smaller.
#pragma once
#include "engine/layout/LineGroup.h"

class ButtonColumn : public VerticalGroup {
public:
    void ArrangeChildren(Axis axis) override;
};

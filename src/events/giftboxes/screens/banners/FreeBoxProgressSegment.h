// One step of the streak of free boxes.
#pragma once
#include "engine/graphics/Image.h"

class Animator;

class FreeBoxProgressSegment : public Component {
public:
    // All segments turn golden when the next box is the better one; the one that is due pulses.
    void UpdateFill(bool isFinal, bool isEmpty, bool animate);

private:
    friend struct Describe<FreeBoxProgressSegment>;

    Color emptyFillColor;
    Ref<Image> normalFill;
    Ref<Image> finalFill;
    Ref<Animator> fillAnimator;
};

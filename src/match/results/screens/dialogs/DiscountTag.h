// A label that says "25% off".
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Text;

class DiscountTag : public Component {
public:
    // The discount is a fraction.
    void Initialize(float discountPercent, bool resizeToParent = false);
    void ResizeToParent();

private:
    friend struct Describe<DiscountTag>;
    Ref<Text> discountText;
};

// The one on the replay's price, which beats once the player can use it.
class ReplayDiscountTag : public DiscountTag {
public:
    void StartIdleAnimation();
};

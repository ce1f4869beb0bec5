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

// The places that a flying tag passes, in their order.
class DiscountTagAnimationKeyFrames : public Component {
public:
    std::vector<Ref<SceneObject>> const& KeyFramesOrdered() const { return keyFramesOrdered; }
    RectTransform& KeyFramesLayoutRect() const { return Transform(); }

private:
    friend struct Describe<DiscountTagAnimationKeyFrames>;
    std::vector<Ref<SceneObject>> keyFramesOrdered;
};

// The one on the replay's price, which beats once the player can use it.
class ReplayDiscountTag : public DiscountTag {
public:
    void StartIdleAnimation();
};

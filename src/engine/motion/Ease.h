// How a movement speeds up and slows down between its start at 0 and its end at 1.
#pragma once
#include <string_view>
#include <utility>

#include "engine/values/Describe.h"

// clang-format off
enum class Ease {
    Linear,
    // From here to InOutElastic the order counts: Eased numbers the values from InQuad in threes,
    // so each family must stay In, Out, InOut with nothing in between. InOutQuart has place 8: 8 %
    // 3 = 2 means in-out, and two steps back is InQuart.
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InSine, OutSine, InOutSine,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBounce, OutBounce, InOutBounce,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    // Outside the threes, so Eased has to handle it before it counts.
    Spring,
    // The one drawn by hand that is given with it.
    Curve,
};

// Clamps t, but the result may leave 0 to 1 with the back, elastic and spring eases. Ease::Curve
// gives t unchanged; TweenRun::Show asks the curve itself instead.
float Eased(Ease ease, float t);

template <> struct Names<Ease> {
    static constexpr std::pair<Ease, std::string_view> entries[]{
        {Ease::Linear, "Linear"},
        {Ease::InQuad, "InQuad"}, {Ease::OutQuad, "OutQuad"}, {Ease::InOutQuad, "InOutQuad"},
        {Ease::InCubic, "InCubic"}, {Ease::OutCubic, "OutCubic"}, {Ease::InOutCubic, "InOutCubic"},
        {Ease::InQuart, "InQuart"}, {Ease::OutQuart, "OutQuart"}, {Ease::InOutQuart, "InOutQuart"},
        {Ease::InQuint, "InQuint"}, {Ease::OutQuint, "OutQuint"}, {Ease::InOutQuint, "InOutQuint"},
        {Ease::InSine, "InSine"}, {Ease::OutSine, "OutSine"}, {Ease::InOutSine, "InOutSine"},
        {Ease::InExpo, "InExpo"}, {Ease::OutExpo, "OutExpo"}, {Ease::InOutExpo, "InOutExpo"},
        {Ease::InCirc, "InCirc"}, {Ease::OutCirc, "OutCirc"}, {Ease::InOutCirc, "InOutCirc"},
        {Ease::InBounce, "InBounce"}, {Ease::OutBounce, "OutBounce"}, {Ease::InOutBounce, "InOutBounce"},
        {Ease::InBack, "InBack"}, {Ease::OutBack, "OutBack"}, {Ease::InOutBack, "InOutBack"},
        {Ease::InElastic, "InElastic"}, {Ease::OutElastic, "OutElastic"}, {Ease::InOutElastic, "InOutElastic"},
        {Ease::Spring, "Spring"}, {Ease::Curve, "Curve"},
    };
};

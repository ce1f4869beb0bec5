/*
 * Maps progress from 0 to 1 to eased progress. Eased clamps, answers the three eases without
 * variants, then works out family and variant from the order of the enum, so that In needs just
 * one formula for each family.
 */
#include "engine/motion/Ease.h"

static constexpr float pi = std::numbers::pi_v<float>;

// Each family is given by its way in; out is the same backwards, in-out one half of each.

static float Bounce(float t) {
    // The parabolas describe the bounce out, so they are read backwards: t = 1 gives left = 0 and
    // the result 1.
    float const left = 1 - t;
    if (left < 1 / 2.75f) return 1 - 7.5625f * left * left;
    if (left < 2 / 2.75f) return 1 - (7.5625f * (left - 1.5f / 2.75f) * (left - 1.5f / 2.75f) + 0.75f);
    if (left < 2.5f / 2.75f) return 1 - (7.5625f * (left - 2.25f / 2.75f) * (left - 2.25f / 2.75f) + 0.9375f);
    return 1 - (7.5625f * (left - 2.625f / 2.75f) * (left - 2.625f / 2.75f) + 0.984375f);
}

static float Back(float t, float overshoot) { return t * t * ((overshoot + 1) * t - overshoot); }

static float Elastic(float t) {
    // The formula would miss 0 by about 0.0005 at the start, so the ends are given exactly.
    if (t <= 0 || t >= 1) return t;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - 0.075f) * 2 * pi / 0.3f);
}

static float Spring(float t) {
    float const swing = std::sin(t * pi * (0.2f + 2.5f * t * t * t)) * std::pow(1 - t, 2.2f) + t;
    return swing * (1 + 1.2f * (1 - t));
}

static float In(Ease family, float t) {
    switch (family) {
    case Ease::InQuad: return t * t;
    case Ease::InCubic: return t * t * t;
    case Ease::InQuart: return t * t * t * t;
    case Ease::InQuint: return t * t * t * t * t;
    case Ease::InSine: return 1 - std::cos(t * pi / 2);
    case Ease::InExpo: return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    case Ease::InCirc: return 1 - std::sqrt(1 - t * t);
    case Ease::InBounce: return Bounce(t);
    case Ease::InBack: return Back(t, 1.70158f);
    case Ease::InElastic: return Elastic(t);
    default: return t;
    }
}

float Eased(Ease ease, float t) {
    t = std::clamp(t, 0.f, 1.f);
    if (ease == Ease::Linear || ease == Ease::Curve) return t;
    if (ease == Ease::Spring) return Spring(t);
    // OutCubic has place 4: 4 % 3 = 1 means out, and one step back is InCubic.
    int const place = static_cast<int>(ease) - static_cast<int>(Ease::InQuad);
    auto const family = static_cast<Ease>(static_cast<int>(ease) - place % 3);
    switch (place % 3) {
    case 0: return In(family, t);
    case 1: return 1 - In(family, 1 - t);
    // InOutQuad at 0.75 is 1 - In(0.5) / 2 = 0.875.
    default: return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
    }
}

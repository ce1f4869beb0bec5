/*
 * Evaluates the points as a cubic Hermite spline, and one point alone gives a constant.
 */
#include "engine/motion/Curve.h"

float Curve::operator()(float time) const {
    if (points.empty()) return 0;
    if (time <= points.front().at) return points.front().value;
    auto const next = std::find_if(points.begin(), points.end(), [&](CurvePoint const& p) { return p.at > time; });
    if (next == points.end()) return points.back().value;
    CurvePoint const& from = *(next - 1);
    // Above zero even where two points share a time: next lies after time, from does not.
    float const length = next->at - from.at;
    float const t = (time - from.at) / length;
    float const t2 = t * t;
    float const t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.out +
           (3 * t2 - 2 * t3) * next->value + (t3 - t2) * length * next->in;
}

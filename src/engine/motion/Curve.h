// A curve drawn by hand: smooth between its points, level before the first and after the last.
#pragma once
#include <vector>

#include "engine/values/Describe.h"

struct CurvePoint {
    float at = 0;
    float value = 0;
    // How steep the curve arrives and leaves.
    float in = 0;
    float out = 0;
};
template <> struct Describe<CurvePoint> {
    static constexpr std::string_view name = "CurvePoint";
    static constexpr FieldList fields{Member<&CurvePoint::at>, Member<&CurvePoint::value>, Member<&CurvePoint::in>,
                                      Member<&CurvePoint::out>};
};

struct Curve {
    std::vector<CurvePoint> points; // in the order of time

    float operator()(float time) const;
    float Length() const { return points.empty() ? 0 : points.back().at; }
};
template <> struct Describe<Curve> {
    static constexpr std::string_view name = "Curve";
    static constexpr FieldList fields{Field{"point", &Curve::points}};
};

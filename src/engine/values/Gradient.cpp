/*
 * Finds the keys on both sides of a time and blends them, separately for colours and alphas.
 */
#include "engine/values/Gradient.h"

#include "engine/values/Geometry.h"

static Color ValueOf(Gradient::ColorKey const& key) { return key.color; }
static float ValueOf(Gradient::AlphaKey const& key) { return key.alpha; }

template <class Key, class Value> static Value Blended(std::vector<Key> const& keys, float time, Value otherwise) {
    if (keys.empty()) return otherwise;
    auto const next = std::find_if(keys.begin(), keys.end(), [&](Key const& key) { return key.time >= time; });
    if (next == keys.begin()) return ValueOf(keys.front());
    if (next == keys.end()) return ValueOf(keys.back());
    // Sorted keys make this one earlier than time and next not, so the divisor is above zero: keys
    // at 0 and 0.5 give 0.5 for time 0.25.
    Key const& before = next[-1];
    return Lerp(ValueOf(before), ValueOf(*next), (time - before.time) / (next->time - before.time));
}

Color Gradient::At(float time) const { return Blended(colors, time, Color()).WithAlpha(Blended(alphas, time, 1.0f)); }

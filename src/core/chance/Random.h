// A source of chance. The same seed gives the same draws on every device, for good: what a gift box holds is drawn from
// one seeded with its match. Tests may override `NextDouble`, from which the other draws are made.
#pragma once
#include <cstdint>
#include <random>

class Random {
public:
    explicit Random(int seed)
        : generator(static_cast<std::uint32_t>(seed)) {}
    virtual ~Random() = default;

    // From 0 to just below 1.
    virtual double NextDouble() { return generator() * 0x1p-32; }

    // From 0 to just below `bound`, which may be 0 but not less.
    int Next(int bound) { return Next(0, bound); }
    // From `min` to just below `max`; `min` when both are the same. Raises OutOfRange when `max` is less.
    int Next(int min, int max);

private:
    std::mt19937 generator;
};

namespace RandomExtensions {

// Both ends can come; each is half as likely as what lies between.
std::int64_t Next(Random& random, std::int64_t minInclusive, std::int64_t maxInclusive);
double NextDouble(Random& random, double min, double max);
}

namespace Torvick {

// The source that all rules share unless they keep a seeded one. Main thread only. Tests seed it:
// `Torvick::Rand() = Random(7)`.
Random& Rand();
}

// The chance behind what is only seen and heard: how icons fly, how an opponent hesitates. It is apart so that no
// effect changes what the rules draw next.
Random& EffectRand();

namespace DataStructureTools {

// From 0 to 65535, out of the clock.
int GetRandomSeed();
}

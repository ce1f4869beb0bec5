/*
 * Makes whole-number and ranged draws out of NextDouble alone, and holds the two shared sources,
 * each seeded from the clock at its first use.
 */
#include "core/chance/Random.h"

#include "core/numbers/Numbers.h"
#include "core/time/DeviceClock.h"

int Random::Next(int min, int max) {
    if (max < min) throw OutOfRange("A draw needs a greatest value that is not below the least.");
    // As doubles, because the width can exceed an int: from -2000000000 to 2000000000 it is
    // 4000000000.
    double const width = static_cast<double>(max) - min;
    return static_cast<int>(min + static_cast<std::int64_t>(NextDouble() * width));
}

std::int64_t RandomExtensions::Next(Random& random, std::int64_t minInclusive, std::int64_t maxInclusive) {
    // Unsigned: the whole range of the type is wider than its largest value, and the sum wraps back into it.
    auto const least = static_cast<std::uint64_t>(minInclusive);
    std::uint64_t const width = static_cast<std::uint64_t>(maxInclusive) - least;
    double const step = RoundHalfToEven(random.NextDouble() * static_cast<double>(width));
    // A very large width can round up when it becomes a double, so the step is held to the width.
    return static_cast<std::int64_t>(least + std::min(ToInteger<std::uint64_t>(step), width));
}

double RandomExtensions::NextDouble(Random& random, double min, double max) {
    return min + (max - min) * random.NextDouble();
}

Random& Torvick::Rand() {
    static Random random(DataStructureTools::GetRandomSeed());
    return random;
}

Random& EffectRand() {
    // One more, so that both sources don't run in step when they are seeded in the same tick.
    static Random random(DataStructureTools::GetRandomSeed() + 1);
    return random;
}

int DataStructureTools::GetRandomSeed() { return static_cast<int>(DeviceClock::Now().Ticks() & 0xFFFF); }

// Chance that brings what the test says, again and again.
#pragma once
#include "core/chance/Random.h"

#include <vector>

class FakeRandom : public Random {
public:
    explicit FakeRandom(std::vector<double> wanted)
        : Random(0)
        , draws(std::move(wanted)) {}
    double NextDouble() override { return draws[taken++ % draws.size()]; }
    std::size_t Taken() const { return taken; }

private:
    std::vector<double> draws;
    std::size_t taken = 0;
};

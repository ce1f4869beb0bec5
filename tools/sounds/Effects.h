// Short sounds, each a stack of layers that sox plays together.
//
//   tap -9                                        its name, and how loud its loudest moment is in decibels
//     synth 0.06 sine 880:560 fade l 0 0.06 0.05  one layer in sox's own words, from nothing
//     then reverb 20                              what is done to all of them together
#pragma once
#include "craft/Failure.h"
#include <string>
#include <vector>

struct Effect {
    std::string Name;
    std::string Level;
    Place Origin;
    std::vector<std::vector<std::string>> Layers;
    std::vector<std::string> Finish;

    std::string Recipe() const;
    void Make(std::string const& file) const;
};

std::vector<Effect> ReadEffects(std::string const& path);

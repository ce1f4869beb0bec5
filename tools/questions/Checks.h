// What can be told of a bank without knowing the answers: repeats, give-aways, texts that are too long, gaps, and
// tricks that would beat guessing.
#pragma once
#include "Bank.h"

void Check(Bank const& bank, std::vector<Failure>& mistakes);

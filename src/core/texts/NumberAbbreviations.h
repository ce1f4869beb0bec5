// How large amounts are shortened on screen: 1.23M, or 12.3CR in India.
#pragma once
#include "core/collections/Tuples.h"

#include <vector>

namespace TextFormatter {

// From the largest threshold down, each with its letters.
std::vector<Utilities::Pair<std::int64_t, std::string>> GetNumberAbbreviationsTable();
}

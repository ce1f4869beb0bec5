// Names that nobody else has: 128 random bits.
#pragma once
#include <string>

namespace Guid {
// "3f2b8c1e-9d47-4a6b-8e15-7c0d2f94ab36"
std::string New();

// The one that means "none".
inline constexpr char const* Empty = "00000000-0000-0000-0000-000000000000";
}

// Names that nobody else has: 128 random bits.
#pragma once
#include <functional>
#include <string>

namespace Guid {
// "3f2b8c1e-9d47-4a6b-8e15-7c0d2f94ab36"
std::string New();
// For tools whose runs must repeat; without one, chance is back. It is asked on any thread, and set while none runs.
void SetSource(std::function<std::string(std::size_t count)> bytes);

// The one that means "none".
inline constexpr char const* Empty = "00000000-0000-0000-0000-000000000000";
}

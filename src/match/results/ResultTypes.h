// How a match ended for the player.
#pragma once
#include <cstdint>

enum class ResultTypes : std::int32_t { None, Won, Lost, Tie };

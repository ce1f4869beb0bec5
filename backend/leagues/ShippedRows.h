// The rows of a model as the game ships them. Services read these: the game's own stores belong to its main thread.
#pragma once
#include "engine/values/Json.h"

#include <string_view>
#include <vector>

// Read once, when they are first needed.
std::vector<Json> const& ShippedRows(std::string_view model);
Json const* ShippedRow(std::string_view model, std::string_view reference);

// 0 where the row leaves it out.
std::int64_t NumberIn(Json const& row, std::string_view field);

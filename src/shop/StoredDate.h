// Dates in the player's records of the shop. One that can't be read is reported once and counts as never.
#pragma once
#include "core/time/DateTime.h"

DateTime ReadStoredDate(std::string_view origin, std::string const& text);

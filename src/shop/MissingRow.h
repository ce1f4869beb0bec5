// Rows of the shop name each other. One that names a row which is not there is left out, and the log says so once.
#pragma once
#include <string_view>

void LogMissingRow(std::string_view model, std::string_view reference);

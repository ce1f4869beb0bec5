// Where the game keeps what belongs to this player on this device: preferences, the database, downloads, reports.
#pragma once
#include <filesystem>
#include <string_view>

namespace DataFolder {
// Made when it is not there yet.
std::filesystem::path const& Path();

// A file or folder directly inside. A name that would lead elsewhere ("../x", "a/b") is refused.
std::filesystem::path Place(std::string_view name);

// Tests have a folder of their own.
void Set(std::filesystem::path folder);
}

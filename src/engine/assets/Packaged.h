// The folder of everything made from assets/ when the game was built.
#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Packaged {
// build/packaged beside the program, or what QUIZORA_PACKAGED names.
std::filesystem::path const& Folder();

// By path; none when missing.
std::optional<std::string> Read(std::string_view path);
bool Has(std::string_view path);

// Files in memory that came later, by path. The game's own go first.
using Files = std::map<std::string, std::string, std::less<>>;
void Add(std::shared_ptr<Files const> files);
void Remove(std::shared_ptr<Files const> const& files);
}

// Files that matter: whatever happens while one is written, its place holds the whole old content or the whole new one.
// Failures are std::filesystem::filesystem_error.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace SafeFile {
// On disk when it returns. The player's files are his alone, those of the game are for everybody.
enum class Readers { Owner, Everybody };
void Write(std::filesystem::path const& file, std::string_view content, Readers readers = Readers::Owner);

// None when there is no such file. One that is longer than `most` bytes is refused.
std::optional<std::string> Read(std::filesystem::path const& file, std::size_t most = 256 << 20);
}

// Texts in encrypted files. The key comes with the game, so this keeps out curious eyes and no more: nothing secret
// belongs here.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Tarv::Core::FileEncryption {

void SaveEncrypted(std::string const& filePath, std::string_view data);
// None when there is no file. A damaged one is reported and reads as empty.
std::optional<std::string> LoadEncrypted(std::string const& filePath);

// The folder that belongs to the game alone.
std::string PrivatePersistentPath();

namespace AES {

// To and from Base64.
std::string Encrypt(std::string_view value);
std::string Decrypt(std::string_view value);
}
}

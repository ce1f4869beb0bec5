// Digests, encryption and the text forms of bytes. Bytes are kept in a std::string, as files and web requests give
// them.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Crypto {
// Digests as bytes; `Hex` writes them.
std::string Md5(std::string_view bytes);
std::string Sha1(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string HmacSha256(std::string_view key, std::string_view bytes);

// Two lower-case digits a byte.
std::string Hex(std::string_view bytes);

// The usual alphabet, filled up with "=". Line breaks and blanks are skipped; what is no Base64 gives none.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);
// With "-" and "_", and not filled up.
std::string ToBase64Url(std::string_view bytes);
std::optional<std::string> FromBase64Url(std::string_view text);

// AES in CBC mode with PKCS#7 padding: 128, 192 or 256 bits by the length of the key, and a vector of 16 bytes. None
// for what this key never encrypted.
std::string Encrypt(std::string_view plain, std::string_view key, std::string_view vector);
std::optional<std::string> Decrypt(std::string_view encrypted, std::string_view key, std::string_view vector);

std::string RandomBytes(std::size_t count);

// A key from a text, in the way files of old were encrypted (PBKDF1 with SHA-1, lengthened with a counter in front).
// Much too quick to guard passwords.
std::string DeriveKey(std::string_view password, std::string_view salt, int iterations, std::size_t length);
}

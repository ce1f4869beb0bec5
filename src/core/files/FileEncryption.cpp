/*
 * Turns texts into encrypted Base64 and back, and stores them through TarvFile. Both directions
 * use the same derived key and constants, so changing any of these makes files that are already
 * stored unreadable.
 */
#include "core/files/FileEncryption.h"

#include "core/Failures.h"
#include "core/diagnostics/Log.h"
#include "core/files/TarvFile.h"
#include "core/texts/StringExtensions.h"
#include "engine/assets/Packaged.h"
#include "engine/services/Crypto.h"
#include "engine/services/DataFolder.h"

namespace {

constexpr std::string_view salt = "q7vw2Hzb5ytpa9cd";
constexpr std::string_view vector = "w3fj8Kqd2hvmz5ue";
constexpr int iterations = 2;
constexpr std::size_t keyBytes = 256 / 8;

// Derived on the first call and then kept. When the packaged file is missing the initialiser
// throws, which leaves the static unset, so the next call tries again.
std::string const& Key() {
    static std::string const key = [] {
        auto const packaged = Packaged::Read("release/mystery");
        if (!packaged) throw InvalidOperation("The packaged file \"release/mystery\" is missing.");
        return Crypto::DeriveKey(StringExtensions::DecodeFromBase64(*packaged), salt, iterations, keyBytes);
    }();
    return key;
}
}

std::string Tarv::Core::FileEncryption::AES::Encrypt(std::string_view value) {
    return StringExtensions::EncodeToBase64(Crypto::Encrypt(value, Key(), vector));
}

std::string Tarv::Core::FileEncryption::AES::Decrypt(std::string_view value) {
    // Undoes Encrypt in reverse order: Base64 first, then the cipher.
    if (auto plain = Crypto::Decrypt(StringExtensions::DecodeFromBase64(value), Key(), vector))
        return *std::move(plain);
    Com::Tarv::Utilities::Log::Exception("FileEncryption", "An encrypted text is damaged and reads as empty");
    return "";
}

std::string Tarv::Core::FileEncryption::PrivatePersistentPath() { return DataFolder::Path().string(); }

void Tarv::Core::FileEncryption::SaveEncrypted(std::string const& filePath, std::string_view data) {
    // Base64 matters here: the device's text writer turns CR LF into LF, which would damage raw
    // encrypted bytes.
    TarvFile::WriteAllText(filePath, AES::Encrypt(data));
}

std::optional<std::string> Tarv::Core::FileEncryption::LoadEncrypted(std::string const& filePath) {
    auto const text = TarvFile::ReadAllText(filePath);
    if (!text) return std::nullopt;
    return AES::Decrypt(*text);
}

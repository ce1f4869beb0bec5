/*
 * Wraps OpenSSL's digests, AES, HMAC and random source for bytes held in strings. Encrypting and
 * decrypting share `RunCipher`, and the URL form of Base64 is rewritten into the usual one and
 * back. Input that can't be decoded or decrypted gives none, while a key or vector of the wrong
 * length throws.
 */
#include "engine/services/Crypto.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

namespace {

constexpr std::size_t blockSize = 16;

// OpenSSL takes unsigned bytes. This overload is for writing and the next for reading; a string
// that may be changed picks this one unless it is passed as a view.
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
unsigned char const* Bytes(std::string_view text) { return reinterpret_cast<unsigned char const*>(text.data()); }

std::string Digest(std::string_view bytes, EVP_MD const* kind) {
    // Exactly as long as the digest: 16 bytes for MD5, 20 for SHA-1, 32 for SHA-256.
    std::string digest(static_cast<std::size_t>(EVP_MD_get_size(kind)), '\0');
    if (!EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), nullptr, kind, nullptr))
        throw std::runtime_error("The digest is not available");
    return digest;
}

EVP_CIPHER const* CipherFor(std::string_view key, std::string_view vector) {
    // OpenSSL gets the vector as a bare pointer and reads 16 bytes, however long the text is.
    if (vector.size() != blockSize) throw std::invalid_argument("The vector must have 16 bytes");
    switch (key.size()) {
    case 16: return EVP_aes_128_cbc();
    case 24: return EVP_aes_192_cbc();
    case 32: return EVP_aes_256_cbc();
    default: throw std::invalid_argument("The key must have 16, 24 or 32 bytes");
    }
}

std::optional<std::string> RunCipher(std::string_view input, std::string_view key, std::string_view vector,
                                     bool encrypts) {
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> const cipher(EVP_CIPHER_CTX_new(),
                                                                                 EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes: 5 bytes become 16, and 16 become 32. One more block is therefore
    // enough.
    std::string output(input.size() + blockSize, '\0');
    int length = 0, rest = 0;
    // Each step needs the one before, and the first failure ends the chain. The final step writes
    // behind what the update wrote, and when decrypting it checks the padding.
    bool const isWhole =
        EVP_CipherInit_ex(cipher.get(), CipherFor(key, vector), nullptr, Bytes(key), Bytes(vector), encrypts) &&
        EVP_CipherUpdate(cipher.get(), Bytes(output), &length, Bytes(input), static_cast<int>(input.size())) &&
        EVP_CipherFinal_ex(cipher.get(), Bytes(output) + length, &rest);
    if (!isWhole) return std::nullopt;
    output.resize(static_cast<std::size_t>(length + rest));
    return output;
}

}

std::string Crypto::Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }
std::string Crypto::Sha1(std::string_view bytes) { return Digest(bytes, EVP_sha1()); }
std::string Crypto::Sha256(std::string_view bytes) { return Digest(bytes, EVP_sha256()); }

std::string Crypto::Hex(std::string_view bytes) {
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(2 * bytes.size());
    // Unsigned, because a negative char would index outside the digits. 175 gives 10 and 15, so
    // "af".
    for (unsigned char byte : bytes) text.append({digits[byte / 16], digits[byte % 16]});
    return text;
}

std::string Crypto::ToBase64(std::string_view bytes) {
    // Each 3 bytes begun take 4 letters: 4 bytes give 8 letters, so 9 places with the zero. The
    // resize below cuts that zero off again.
    std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0'); // One more for the zero that ends it.
    text.resize(static_cast<std::size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()))));
    return text;
}

std::optional<std::string> Crypto::FromBase64(std::string_view text) {
    std::string digits(text);
    std::erase_if(digits,
                  [](char letter) { return std::string_view(" \t\r\n").find(letter) != std::string_view::npos; });
    // "QQ==" has its last other letter at 1, so 4 - 2 = 2 are filling. With no other letter the
    // search result wraps to 0 and everything counts as filling: empty text passes with 0, "===="
    // is refused with 4.
    auto const filling = digits.size() - (digits.find_last_not_of('=') + 1);
    if (digits.size() % 4 != 0 || filling > 2 || digits.find('=') < digits.size() - filling) return std::nullopt;

    std::string bytes(digits.size() / 4 * 3, '\0');
    if (EVP_DecodeBlock(Bytes(bytes), Bytes(std::string_view(digits)), static_cast<int>(digits.size())) < 0)
        return std::nullopt;
    // OpenSSL decodes filling as zero bytes. "QQ==" gives 3 bytes, and taking 2 away leaves "A".
    bytes.resize(bytes.size() - filling);
    return bytes;
}

std::string Crypto::Encrypt(std::string_view plain, std::string_view key, std::string_view vector) {
    // `Encrypt` has no way to answer none, so a failure inside OpenSSL throws here.
    return RunCipher(plain, key, vector, true).value();
}

std::optional<std::string> Crypto::Decrypt(std::string_view encrypted, std::string_view key, std::string_view vector) {
    return RunCipher(encrypted, key, vector, false);
}

std::string Crypto::RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1) throw std::runtime_error("No random bytes to be had");
    return bytes;
}

std::string Crypto::DeriveKey(std::string_view password, std::string_view salt, int iterations, std::size_t length) {
    std::string base = Sha1(std::string(password).append(salt));
    // The first digest and the last one, which makes `key`, count as well: 100 iterations are 1 +
    // 98 + 1.
    for (int i = 2; i < iterations; ++i) base = Sha1(base);
    std::string key = Sha1(base);
    // The counter goes in front of `base`, not of the finished key. For 32 bytes, the first 20 are
    // followed by 20 from "1" and `base`, then cut to length. Another order would give other keys,
    // and what was encrypted before could not be read.
    for (int block = 1; key.size() < length; ++block) key += Sha1(std::to_string(block) + base);
    key.resize(length);
    return key;
}

std::string Crypto::HmacSha256(std::string_view key, std::string_view bytes) {
    std::string digest(32, '\0');
    if (!HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
              reinterpret_cast<unsigned char const*>(bytes.data()), bytes.size(),
              reinterpret_cast<unsigned char*>(digest.data()), nullptr))
        throw std::runtime_error("No signature can be made");
    return digest;
}

std::string Crypto::ToBase64Url(std::string_view bytes) {
    std::string text = ToBase64(bytes);
    std::erase(text, '=');
    std::ranges::replace(text, '+', '-');
    std::ranges::replace(text, '/', '_');
    return text;
}

std::optional<std::string> Crypto::FromBase64Url(std::string_view text) {
    std::string usual(text);
    std::ranges::replace(usual, '-', '+');
    std::ranges::replace(usual, '_', '/');
    // Two digits need (4 - 2) % 4 = 2 signs. The outer remainder turns 4 into 0 when the length
    // fits already. A length of 5 gets three, which `FromBase64` refuses.
    usual.append((4 - usual.size() % 4) % 4, '=');
    return FromBase64(usual);
}

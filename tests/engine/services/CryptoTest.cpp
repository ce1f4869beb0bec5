/*
 * Checks digests, Base64, encryption, key derivation and Guid::New, partly against fixed values
 * and partly by round trips. Byte strings travel as std::string, so values with a NUL inside are
 * built with an explicit length. Input that cannot be decoded or decrypted comes back as
 * std::nullopt, whereas a key of unusable length makes Encrypt throw.
 */
#include "engine/services/Crypto.h"
#include "engine/services/Guid.h"

namespace {

TEST(Crypto, KnownDigests) {
    EXPECT_EQ(Crypto::Hex(Crypto::Md5("")), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Crypto::Hex(Crypto::Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(Crypto::Hex(Crypto::Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST(Crypto, Base64BothWays) {
    // Inputs of 0 to 3 bytes cover each amount of padding. The last case needs its length of 3
    // because its first byte is a NUL; 00 FF FE splits into the six-bit values 0, 15, 63, 62,
    // which are A, P, / and +.
    std::pair<std::string, std::string> const cases[]{
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\0\xff\xfe", 3), "AP/+"},
    };
    for (auto const& [bytes, text] : cases) {
        EXPECT_EQ(Crypto::ToBase64(bytes), text);
        EXPECT_EQ(Crypto::FromBase64(text), bytes);
    }
    // Spaces and line breaks are skipped wherever they stand.
    EXPECT_EQ(Crypto::FromBase64(" Zm\r\n9v\n"), "foo");
    // Padding is required and has to be exact: missing, surplus, misplaced or followed by more
    // text, it makes the whole input invalid.
    for (auto* text : {"Zg", "Zg=", "Z===", "Zg==Zg==", "Z=g=", "Zm9*", "====", "="})
        EXPECT_EQ(Crypto::FromBase64(text), std::nullopt) << text;
}

TEST(Crypto, OnlyTheRightKeyOpens) {
    auto const vector = Crypto::RandomBytes(16);
    for (std::size_t length : {16, 24, 32}) {
        auto const key = Crypto::RandomBytes(length);
        for (std::string plain : {"", "sixteen letters!", "Zoë spielt gern"}) {
            auto const encrypted = Crypto::Encrypt(plain, key, vector);
            // Padding is always added, so 0 bytes become 16 and 16 become 32. The text with the ë
            // has 15 letters but 16 bytes in UTF-8, and so also takes 32.
            EXPECT_EQ(encrypted.size(), (plain.size() / 16 + 1) * 16);
            EXPECT_EQ(Crypto::Decrypt(encrypted, key, vector), plain);
            // A wrong key may give nullopt or other bytes; both pass, as long as the plain text
            // does not come out.
            EXPECT_NE(Crypto::Decrypt(encrypted, std::string(length, 'k'), vector), plain);
            // One byte less leaves a length that is no multiple of 16.
            EXPECT_EQ(Crypto::Decrypt(encrypted.substr(1), key, vector), std::nullopt);
        }
    }
    // Even an empty text encrypts to one block, so empty input cannot be a result of Encrypt.
    EXPECT_EQ(Crypto::Decrypt("", std::string(16, 'k'), vector), std::nullopt);
    EXPECT_THROW(Crypto::Encrypt("text", "short", vector), std::invalid_argument);
    // The first block of the standard's example for 128 bits.
    auto const known = Crypto::Encrypt("\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a",
                                       "\x2b\x7e\x15\x16\x28\xae\xd2\xa6\xab\xf7\x15\x88\x09\xcf\x4f\x3c",
                                       std::string("\0\1\2\3\4\5\6\7\x8\x9\xa\xb\xc\xd\xe\xf", 16));
    // 32 hex digits are the first 16 bytes. The text fills one block exactly, so a second block of
    // padding follows and is left out here.
    EXPECT_EQ(Crypto::Hex(known).substr(0, 32), "7649abac8119b246cee98e9b12e9197d");
}

TEST(Crypto, KeysOfOldFilesAreFoundAgain) {
    // The last argument is the number of bytes wanted: 32 give 64 hex digits, 50 give 100. The
    // expected values are fixed, so any change to the derivation shows here.
    EXPECT_EQ(Crypto::Hex(Crypto::DeriveKey("my key text é", "q7vw2Hzb5ytpa9cd", 2, 32)),
              "31fd84c7e6657b5fdff9bd829e5ce4c3d62693dec7c77add511848b6dd203bab");
    EXPECT_EQ(Crypto::Hex(Crypto::DeriveKey("my key text é", "q7vw2Hzb5ytpa9cd", 100, 50)),
              "c0e8205312cf9ff8c3af4c54e1bde3cf11f5e40fa2153d007ed4422f7934c5df932daf650121889db922bd3f8fef785f45c0");
}

TEST(Guid, EveryOneIsNewAndWellFormed) {
    // A set drops duplicates, so 100 entries at the end mean that no two were alike.
    std::set<std::string> seen;
    for (int i = 0; i < 100; ++i) seen.insert(Guid::New());
    EXPECT_EQ(seen.size(), 100u);
    // The expression has to match the whole text. Its dots accept any character, which is why the
    // digits are checked separately below; capitals are refused there.
    auto const form = testing::MatchesRegex("........-....-4...-[89ab]...-............");
    for (auto const& guid : seen) {
        EXPECT_THAT(guid, form);
        EXPECT_EQ(guid.find_first_not_of("0123456789abcdef-"), guid.npos);
    }
}

}

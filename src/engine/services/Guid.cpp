/*
 * Turns 16 bytes from a replaceable source into a version 4 UUID in text form.
 */
#include "engine/services/Guid.h"

#include "engine/services/Crypto.h"

static std::function<std::string(std::size_t)> source = Crypto::RandomBytes;

void Guid::SetSource(std::function<std::string(std::size_t)> bytes) {
    source = bytes ? std::move(bytes) : Crypto::RandomBytes;
}

std::string Guid::New() {
    std::string bytes = source(16);
    // Random ones say so in these six bits.
    bytes[6] = static_cast<char>((bytes[6] & 0x0f) | 0x40);
    bytes[8] = static_cast<char>((bytes[8] & 0x3f) | 0x80);
    std::string text = Crypto::Hex(bytes);
    // Each place counts the dashes put in before it, so the order must stay ascending: 32 digits
    // become 36 characters.
    for (std::size_t place : {8, 13, 18, 23}) text.insert(place, 1, '-');
    return text;
}

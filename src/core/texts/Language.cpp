#include "core/texts/Language.h"

namespace {

Language::Source& Supplied() {
    static Language::Source source;
    return source;
}
}

std::string Language::Translate(std::string_view key) {
    auto const& translate = Supplied().Translate;
    return translate ? translate(key) : "#N/A";
}

std::string Language::Key() {
    auto const& key = Supplied().Key;
    return key ? key() : "en";
}

std::string Language::Region() {
    auto const& region = Supplied().Region;
    return region ? region() : "";
}

void Language::Supply(Source source) { Supplied() = std::move(source); }

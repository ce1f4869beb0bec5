/*
 * Reads the text styles from the "textstyles" table on first use and finds them by name. All keeps
 * the list unchanged until the program ends, so the references that Get hands out stay valid. Get
 * falls back in steps: the named style, then "body", then a default one.
 */
#include "engine/text/TextStyle.h"

#include "engine/assets/Tables.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/Log.h"
#include "engine/text/Font.h"

template <> struct Describe<TextStyle> {
    static constexpr std::string_view name = "style";
    static constexpr FieldList fields{
        Field{"key", &TextStyle::name},  Member<&TextStyle::font, Existing<Font::Exists>>,
        Member<&TextStyle::size>,        Member<&TextStyle::color>,
        Member<&TextStyle::lineSpacing>, Member<&TextStyle::letterSpacing>,
        Member<&TextStyle::outline>,     Member<&TextStyle::outlineColor>,
        Member<&TextStyle::shadow>,      Member<&TextStyle::shadowColor>,
    };
};

std::vector<TextStyle> const& TextStyles::All() {
    static std::vector<TextStyle> const all = Tables::Read<TextStyle>("textstyles");
    return all;
}

bool TextStyles::Exists(std::string_view name) {
    return std::ranges::find(All(), name, &TextStyle::name) != All().end();
}

TextStyle const& TextStyles::Get(std::string_view name) {
    auto const found = std::ranges::find(All(), name, &TextStyle::name);
    if (found != All().end()) return *found;
    static std::set<std::string, std::less<>> missing;
    // The insertion succeeds just once for a name, so later requests for it stay silent.
    if (missing.emplace(name).second)
        CrashReporter::Report("TextStyle", "There is no text style \"" + std::string(name) + "\"");
    static TextStyle const plain;
    // A table without "body" ends the recursion here.
    return name == "body" ? plain : Get("body");
}

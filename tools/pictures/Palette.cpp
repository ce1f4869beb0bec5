/*
 * Turns colour text into a hex colour and an opacity. The constructor keeps values as raw text and
 * checks just their leading '#', so a malformed colour in the file comes to light when Find looks
 * it up.
 */
#include "Palette.h"

namespace {

Color FromHex(std::string const& text) {
    auto digits = text.substr(1);
    if (digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos) throw Failure("'" + text + "' is no colour");
    if (digits.size() == 3 || digits.size() == 4) {
        std::string twice;
        // Doubling the digits expands the short forms: #f80c becomes ff8800cc, whose last two
        // digits, 204 of 255, give an alpha of 0.8.
        for (char digit : digits) twice.append(2, digit);
        digits = twice;
    }
    if (digits.size() != 6 && digits.size() != 8) throw Failure("'" + text + "' is no colour");
    float alpha = digits.size() == 8 ? static_cast<float>(std::stoi(digits.substr(6), nullptr, 16)) / 255 : 1;
    return {"#" + digits.substr(0, 6), alpha};
}

}

Palette::Palette(XmlFile const& file) {
    for (auto& row : Row(file, file.Root()).Children()) {
        auto key = row.Text("key"), value = row.Text("value");
        row.Finish();
        if (!value.starts_with('#')) row.Refuse("value", "is no colour");
        if (!values.emplace(key, value).second) row.Refuse("key", "stands here twice");
    }
}

Color Palette::Find(std::string const& text) const {
    if (text.starts_with('#')) return FromHex(text);
    auto found = values.find(text);
    if (found == values.end()) throw Failure("'" + text + "' is neither a colour nor a key of the palette");
    return FromHex(found->second);
}

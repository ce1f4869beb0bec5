// Puts values into a text that a translator wrote: "{0} of {1}" with 3 and 15 is "3 of 15".
//
// "{0,5}" is at least five characters wide, "{0,-5}" too, with the blanks behind. A number may say how it is written:
// "{0:n0}" gives 1,234, "{0:d2}" gives 07 and "{0:0.0}" gives 2.5. "{{" and "}}" are single braces. A placeholder that
// no value answers to stays as it was written.
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "core/numbers/Numbers.h"

class FormatValue {
public:
    FormatValue(std::string_view text)
        : value(std::string(text)) {}
    FormatValue(std::string text)
        : value(std::move(text)) {}
    FormatValue(char const* text)
        : value(std::string(text)) {}
    FormatValue(float number)
        : value(number) {}
    FormatValue(double number)
        : value(number) {}
    template <std::integral Integer>
    requires(!std::same_as<Integer, bool>) FormatValue(Integer number)
        : value(Clamped<std::int64_t>(number)) {}

    std::string Text(std::string_view form = "") const;

private:
    std::variant<std::string, std::int64_t, float, double> value;
};

using FormatValues = std::vector<FormatValue>;

std::string Format(std::string_view text, FormatValues const& values);

/*
 * Builds the table anew at each call, so a change of region or language shows in the next one.
 */
#include "core/texts/NumberAbbreviations.h"

#include "core/texts/Language.h"

std::vector<Utilities::Pair<std::int64_t, std::string>> TextFormatter::GetNumberAbbreviationsTable() {
    // The largest product here is 10^18, which still fits 64 signed bits (about 9.2 * 10^18).
    constexpr std::int64_t million = 1'000'000, trillion = million * million;
    auto const letters = [](std::string const& name) { return Language::Translate("abbreviation_" + name); };
    // Here nothing stands between crore and trillion, so crore serves from 10 million up to 10^12.
    if (Language::Region() == "IN")
        return {{trillion * million, "E"},
                {trillion * 1000, "Q"},
                {trillion, "T"},
                {10 * million, letters("crore")},
                {100'000, letters("lakh")}};
    return {{trillion * million, letters("quintillion")},
            {trillion * 1000, letters("quadrillion")},
            {trillion, letters("trillion")},
            {million * 1000, letters("billion")},
            {million, letters("million")},
            {1000, letters("thousand")}};
}

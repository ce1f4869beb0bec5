#include "core/texts/NumberAbbreviations.h"

#include "core/texts/Language.h"

std::vector<Utilities::Pair<std::int64_t, std::string>> TextFormatter::GetNumberAbbreviationsTable() {
    constexpr std::int64_t million = 1'000'000, trillion = million * million;
    if (Language::Region() == "IN")
        return {
            {trillion * million, "E"}, {trillion * 1000, "Q"}, {trillion, "T"}, {10 * million, "CR"}, {100'000, "L"}};
    auto const letters = [](std::string const& name) { return Language::Translate("abbreviation_" + name); };
    return {{trillion * million, letters("quintillion")},
            {trillion * 1000, letters("quadrillion")},
            {trillion, letters("trillion")},
            {million * 1000, letters("billion")},
            {million, letters("million")},
            {1000, letters("thousand")}};
}

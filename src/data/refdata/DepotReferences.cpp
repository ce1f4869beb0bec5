/*
 * Builds the names of reference data from a model and the data version, with a language in front
 * for localized ones. A model whose underscored form is "question_packs" gives
 * "question_packs-55.0.0", and "de-question_packs-55.0.0" for "de".
 */
#include "data/refdata/DepotReferences.h"

#include "core/collections/ListExtensions.h"
#include "core/texts/StringExtensions.h"

#include <algorithm>

namespace Com::Tarv::RefData {
namespace {

constexpr std::string_view dataVersion = "55.0.0";

std::string Name(std::string_view language, std::string_view model) {
    return std::string(language) + "-" + DepotReferences::Plain(model);
}
}

std::string DepotReferences::Plain(std::string_view model) {
    return StringExtensions::Underscore(model) + "-" + std::string(dataVersion);
}

std::vector<std::string> DepotReferences::Localized(std::string_view model) {
    std::vector<std::string> names;
    // One name for each entry of Languages, in that order.
    for (auto language : Languages) names.push_back(Name(language, model));
    return names;
}

std::string DepotReferences::Localized(std::string_view model, std::string_view locale, std::string_view language) {
    // It belongs to a locale and is no language of its own.
    if (locale == "en_IN") return Name(locale, model);
    // A language outside the list falls back to "en", as does "en_IN" when it comes as the
    // language and not as the locale.
    bool const known = language != "en_IN" && ListExtensions::Contains(Languages, language);
    return Name(known ? language : "en", model);
}

}

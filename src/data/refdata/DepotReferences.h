// The names of depots: "gift_box-55.0.0", or "de-translation-55.0.0" for a model with a depot for each language.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Com::Tarv::RefData::DepotReferences {

std::string Plain(std::string_view model);
std::vector<std::string> Localized(std::string_view model);
// The one for a locale ("en_IN") and its language ("en"). Whoever has another language, or none yet, reads English.
std::string Localized(std::string_view model, std::string_view locale, std::string_view language);

// The languages that have depots of their own. "en_IN" is English as it is spoken in India.
inline constexpr std::string_view Languages[]{"de", "en_IN", "en", "es", "hi", "ru"};

}

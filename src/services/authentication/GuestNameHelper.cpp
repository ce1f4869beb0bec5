/*
 * Makes names of a translated word and a number, and carries the number over when the language
 * changes. GenerateRandomGuestName does the formatting for the others, which differ in where the
 * number comes from.
 */
#include "services/authentication/GuestNameHelper.h"

#include "core/chance/Random.h"
#include "data/settings/SettingsStore.h"
#include "services/authentication/AuthUserData.h"
#include "services/language/records/Translation.h"
#include "services/login/UserNameHelper.h"

namespace GuestNameHelper {

namespace UserNameHelper = Com::Tarv::Pelm::UserNameHelper;

int RandomIdDigitsCount() { return SettingsStore::GetInt(Model::Settings::GUEST_USER_DIGIT_COUNT); }

std::string GenerateRandomGuestName(std::string const& id) {
    return TranslationStore::Format(
        "guest_name", {id.empty() ? UserNameHelper::RandomId(RandomIdDigitsCount(), Torvick::Rand()) : id});
}

std::string UpdateGuestUserNameIfNecessary(std::string const& currentName) {
    // Keeps everything from the first digit on: "Guest 4821" gives "4821". Without a digit the id
    // is empty and a new number is drawn.
    auto const number = currentName.find_first_of("0123456789");
    return GenerateRandomGuestName(number == currentName.npos ? "" : currentName.substr(number));
}

std::string InPlayersLanguage(std::string const& name) {
    for (std::string_view const word : WORDS) {
        if (!name.starts_with(word)) continue;
        std::string const number = name.substr(word.size());
        // "Gast 12" is translated, but "Guest Bob" stays, as a person may have chosen it.
        if (!number.empty() && number.find_first_not_of("0123456789") == number.npos)
            return GenerateRandomGuestName(number);
    }
    return name;
}

std::string GetGuestName(std::string const& facebookId) {
    constexpr int furtherTries = 10;
    std::string name = GenerateRandomGuestName(UserNameHelper::IdFrom(facebookId, RandomIdDigitsCount()));
    // These tries pass no id, as the same id would give the same name again.
    for (int tries = 0; tries < furtherTries && name == AuthUserData::UserName(); ++tries)
        name = GenerateRandomGuestName();
    return name;
}

}

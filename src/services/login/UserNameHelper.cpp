/*
 * Builds guest names from a prefix and digits, which are taken from a Facebook id or drawn at
 * random.
 */
#include "services/login/UserNameHelper.h"

#include "core/chance/Random.h"
#include "core/numbers/Numbers.h"
#include "services/login/ApiClient.h"
#include "services/login/Auth.h"

namespace Com::Tarv::Pelm::UserNameHelper {

std::string RandomId(int digitCount, Random& random) {
    int lowest = 1;
    // For 3 digits lowest ends at 100, and the bounds are 100 and 999. With more than 9 digits the
    // upper bound would overflow an int.
    for (int digits = 1; digits < std::min(digitCount, 9); ++digits) lowest *= 10;
    return NumberText(random.Next(lowest, lowest * 10 - 1));
}

std::string IdFrom(std::string const& facebookId, int digitCount) {
    // With 3 digits "12345" gives "345", but "345" itself gives nothing.
    if (digitCount < 1 || std::ssize(facebookId) <= digitCount) return {};
    return facebookId.substr(facebookId.size() - static_cast<std::size_t>(digitCount));
}

std::string GenerateRandomGuestName(int digitCount, std::string const& prefix, std::string const& id) {
    return prefix + (id.empty() ? RandomId(digitCount, EffectRand()) : id);
}

std::string GetGuestName(int digitCount, std::string const& prefix, std::string const& facebookId) {
    // The id gets one try only, since it would give the same name again in every round of the
    // loop.
    std::string name = GenerateRandomGuestName(digitCount, prefix, IdFrom(facebookId, digitCount));
    while (name == Auth::UserName()) name = GenerateRandomGuestName(digitCount, prefix, "");
    return name;
}

void UpdatePelmUserName(std::string const& name, std::function<void(UpdateUserRequest const&)> success, OnError error) {
    if (ApiClient::Instance()) ApiClient::Instance()->UpdateUser(name, success, error);
}

}

/*
 * Looks up both accounts in one fetch and asks the selector only when both profiles are there.
 */
#include "services/login/linking/ConflictResolver.h"

namespace Com::Tarv::Pelm {

// The result points into the list and lives no longer than it does.
static Userprofiles::Profile const* GetUserProfileFromList(std::string const& userId,
                                                           std::vector<Userprofiles::Profile> const& profiles) {
    for (auto const& profile : profiles)
        if (auto const* id = profile.get_if(IProfileSelector::USER_ID_KEY); id && *id == userId) return &profile;
    return nullptr;
}

void ConflictResolver::ChoosePreferredUser(std::string const& firstUserId, std::string const& secondUserId,
                                           IProfileSelector::OnChosen callback) {
    // The ids, the callback and the selector are captured by value and the resolver itself is not,
    // so the answer may come after the resolver is gone.
    auto const choose = [=, selector = profileSelector](std::vector<Userprofiles::Profile> const& profiles) {
        auto const* first = GetUserProfileFromList(firstUserId, profiles);
        auto const* second = GetUserProfileFromList(secondUserId, profiles);
        if (first && second)
            selector->SelectUserProfile(*first, *second, callback);
        else if (first || second)
            callback(first ? firstUserId : secondUserId);
        else
            callback(std::nullopt);
    };
    // A failed fetch counts as no choice.
    userProfiles.GetUserProfilesWithFields({firstUserId, secondUserId}, profileSelector->FieldsToFetch(), choose,
                                           [callback] { callback(std::nullopt); });
}

}

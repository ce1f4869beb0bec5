// Fetches the profiles of two accounts that want one credential, and lets a selector choose.
#pragma once
#include "services/login/linking/IProfileSelector.h"

namespace Com::Tarv::Pelm {

class ConflictResolver {
public:
    ConflictResolver(Userprofiles::IUserProfiles& profiles, std::shared_ptr<IProfileSelector> selector)
        : userProfiles(profiles)
        , profileSelector(std::move(selector)) {}

    // An account without a profile loses without a question.
    void ChoosePreferredUser(std::string const& firstUserId, std::string const& secondUserId,
                             IProfileSelector::OnChosen callback);

private:
    Userprofiles::IUserProfiles& userProfiles;
    std::shared_ptr<IProfileSelector> profileSelector;
};

}

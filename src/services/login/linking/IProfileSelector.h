// Chooses which of two accounts keeps a credential, by their profiles.
#pragma once
#include "services/profiles/UserProfiles.h"

namespace Com::Tarv::Pelm {

class IProfileSelector {
public:
    using Profile = Userprofiles::Profile;
    // None: no choice was made.
    using OnChosen = std::function<void(std::optional<std::string> const& userId)>;

    static constexpr char const* USER_ID_KEY = "user_id";

    virtual ~IProfileSelector() = default;
    virtual std::vector<std::string> FieldsToFetch() const = 0;
    // The first is the signed-in player's.
    virtual void SelectUserProfile(Profile const& first, Profile const& second, OnChosen callback) = 0;
};

}

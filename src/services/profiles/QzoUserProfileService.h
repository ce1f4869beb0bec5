// The game's client of the profile service.
#pragma once
#include "services/profiles/UserProfiles.h"

namespace Services::UserProfile::QzoUserProfileService {

using Fields = Com::Tarv::Userprofiles::Profile;

Com::Tarv::Userprofiles::UserProfiles& UserProfileClient();
// Of the signed-in player. An answer that comes after he has left counts as a failure.
void FetchUserProfile(std::function<void(Fields const&)> onFetch, Callback onFailure = {});

}

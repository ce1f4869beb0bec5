// Named texts that the server keeps about each player, such as the offer that would suit him.
#pragma once
#include "core/Callback.h"
#include "core/collections/OrderedMap.h"

#include <string>

namespace Services::UserProfile::QzoUserProfileService {

using Fields = OrderedMap<std::string, std::string>;
// Of the signed-in player. Asked anew each time.
void FetchUserProfile(std::function<void(Fields const&)> onFetch, Callback onFailure = {});

}

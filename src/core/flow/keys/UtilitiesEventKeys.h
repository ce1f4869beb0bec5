// What the account layer tells: who signed in, under which name and picture, and that the clock was corrected.
#pragma once
#include "core/flow/EventKey.h"
#include "core/time/TimeSpan.h"

#include <memory>
#include <string>

namespace Com::Tarv::Pelm {
class IAuthProvider;
}

namespace UtilitiesEventKeys {

using Provider = std::shared_ptr<Com::Tarv::Pelm::IAuthProvider>;

inline constexpr EventKey<> AuthUpdate{"AuthUpdate"};
inline constexpr EventKey<> AuthTokenRepaired{"AuthTokenRepaired"};
inline constexpr EventKey<> SignInToOtherAccount{"SignInToOtherAccount"};
inline constexpr EventKey<> AvatarUpdate{"AvatarUpdate"};
inline constexpr EventKey<std::string> UserNameUpdate{"UserNameUpdate"};
inline constexpr EventKey<Provider> AuthSuccess{"AuthSuccess"};
inline constexpr EventKey<Provider> AuthFail{"AuthFail"};
inline constexpr EventKey<Provider> UnlinkSuccess{"UnlinkSuccess"};
inline constexpr EventKey<Provider> UnlinkFail{"UnlinkFail"};
// How far the server-corrected clock jumped.
inline constexpr EventKey<TimeSpan> ServerTimeStateChange{"ServerTimeStateChange"};
}

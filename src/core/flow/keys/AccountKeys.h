// Who plays, on which terms, and the letters and help they get.
#pragma once
#include "core/flow/EventKey.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "engine/objects/Ref.h"

#include <memory>

namespace Utilities::RatingPrompt {
// A declaration is enough here, because the key below holds the trigger through a shared_ptr. Code
// that builds or reads a trigger must include its definition itself.
struct RatingPromptTrigger;
}
namespace View {
class MailboxMessage;
}

namespace EventKeys {

using UtilitiesEventKeys::AuthTokenRepaired;
using UtilitiesEventKeys::AuthUpdate;
using UtilitiesEventKeys::AvatarUpdate;
using UtilitiesEventKeys::SignInToOtherAccount;
using UtilitiesEventKeys::UserNameUpdate;
// The five using lines above add a second name for the same key objects, so a handler may go by
// either name. AuthSuccess, AuthFail, UnlinkSuccess, UnlinkFail and ServerTimeStateChange are not
// taken over here and keep their UtilitiesEventKeys prefix.
inline constexpr EventKey<> OnReAuth{"OnReAuth"};
inline constexpr EventKey<> ResetUser{"ResetUser"};
inline constexpr EventKey<> AvatarReset{"AvatarReset"};
inline constexpr EventKey<> GuestAuthButton{"GuestAuthButton"};
inline constexpr EventKey<> FacebookAuthButton{"FacebookAuthButton"};
inline constexpr EventKey<> NativeAuthButton{"NativeAuthButton"};
inline constexpr EventKey<> AppleSigninAuthButton{"AppleSigninAuthButton"};
inline constexpr EventKey<> ShowPrivacyPolicy{"ShowPrivacyPolicy"};
inline constexpr EventKey<> ShowTermsOfService{"ShowTermsOfService"};
inline constexpr EventKey<> ShowAdPartners{"ShowAdPartners"};
inline constexpr EventKey<> ShowSupportFAQ{"ShowSupportFAQ"};
// The trigger is shared and not const, so what one holder of the pointer changes, the others see.
inline constexpr EventKey<std::shared_ptr<Utilities::RatingPrompt::RatingPromptTrigger>> RatingPromptQualified{
    "RatingPromptQualified"};
inline constexpr EventKey<> OpenAppStore{"OpenAppStore"};
inline constexpr EventKey<> ShowMailbox{"ShowMailbox"};
inline constexpr EventKey<> NewMail{"NewMail"};
inline constexpr EventKey<Ref<View::MailboxMessage>> MailOpened{"MailOpened"};
}

// The free gift box that is ready every few hours.
#pragma once
#include "core/time/DateTime.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class User;
}

namespace Model::MoneyPot {

inline constexpr char const* GIFTBOX_REFERENCE = "basic";

// Long ago for a new player, whose first box waits already.
DateTime ReadyTime();
void SetReadyTime(DateTime time);
TimeSpan TimeRemaining();
bool IsReady();
bool IsVisible();
int RewardAmount();

// From one box to the next: shorter for members, and for a new player's first boxes.
int IntervalInMinutesNotIncludingAnySpeedUps();
int IntervalInMinutes();
TimeSpan Interval();

// One of a new player's first boxes, the better one at the end of a streak, or the usual one.
std::string NextBoxReference();
// Gives that box and moves on to the next, in one transaction. Nothing while it is not ready.
std::optional<GrantedRewards> ClaimNext(User& user, std::string const& location);
// Gives any box as the free one, and starts the wait.
std::optional<GrantedRewards> Claim(User& user, std::string const& boxReference = GIFTBOX_REFERENCE,
                                    std::string const& location = "", std::string const& source = "free_giftbox");

// Older versions noted the last box instead of the next one.
DateTime DeprecatedLastClaimTime();

}

// The player's battle pass: the points on its two tracks, whether the premium one was bought, and what decides when its
// dialogs may open. It is a value: change it, then write it to the store.
#pragma once
#include "core/time/DateTime.h"
#include "events/EventFwd.h"
#include "events/battlepass/records/BattlePassEvent.h"
#include "events/battlepass/records/BattlePassPerks.h"
#include "rewards/tracks/PlayerRewardTrack.h"

namespace Model {

struct BattlePassEventDisplayModalPromptByPointsEarned;
struct GiftBox;
class User;

// What is stored of a pass beside its tracks.
struct PlayerBattlePassCounters {
    bool HasUnlockedPaidRewardTrack = false;
    DateTime LastPointEarnDate;                     // of points that counted towards a limit
    std::uint32_t PointsEarnedSinceLimitPeriod = 0; // in the period of that date
    std::uint32_t PointsEarnedSincePerkModalPrompt = 0;
    std::uint32_t PerkModalPromptCount = 0;
    std::uint32_t PointsEarnedSinceExtraPointModalPrompt = 0;
    std::uint32_t ExtraPointModalPromptCount = 0;
    DateTime LastPointLimitModalShownDate;
    std::uint32_t ConsecutiveDaysOfPointLimitModalsShown = 1;
    // Both counts belong to the 24 hours from that date.
    DateTime LastExtraBoxSlotModalShownDate;
    std::uint32_t NumTimesExtraBoxSlotModalShownToday = 0;
    std::uint32_t NumAttemptsToShowExtraBoxSlotModalToday = 0;
};

struct PlayerBattlePass : PlayerBattlePassCounters {
    using PointSource = Model::BattlePassEvent::PointSource;
    using Boxes = std::vector<std::shared_ptr<GiftBox const>>;

    BattlePassEventStore::Row BattlePassEvent;
    PlayerRewardTrack FreeRewardTrack;
    PlayerRewardTrack PaidRewardTrack; // it gains points, too, while it is locked

    std::shared_ptr<LiveDynamicEvent> DynamicEvent() const;
    bool IsActive() const;

    std::uint32_t MaxProgressMade() const;
    // Counted from 1, on either track.
    std::uint32_t HighestClaimableMilestoneForProgress(std::uint32_t progress) const;
    // The end of the bar that shows so many points.
    std::uint32_t NextProgressCeiling(std::uint32_t progressMade) const;
    bool HasNotClaimedAllRewards() const;
    bool HasUnclaimedRewards() const;

    // For winning a box among those of a stage.
    std::uint32_t PointsEarnableFromStageGiftBox(std::string const& giftBoxReference, Boxes const& giftBoxesOnStage,
                                                 User const& user) const;
    // Those of the tier, or of a perk that the player holds. None: no limit.
    BattlePassEventPointLimitsStore::Row PointLimits(User const& user) const;
    bool HasPointLimits(User const& user) const { return PointLimits(user) != nullptr; }
    // How many of these points tracks and limit still take.
    std::uint32_t PointsEarnableAfterLimit(std::uint32_t points, PointSource source, User const& user) const;
    // In the period that runs now.
    std::uint32_t PointsEarnedInPeriod(User const& user) const;
    bool IsLimitReached(User const& user) const;
    void AddPointsWithinPeriod(DateTime date, std::uint32_t pointsToAdd, PointSource source, User const& user);

    // Each dialog that offers the premium pass may open now and then. Who shows one says so.
    bool CanShowPointLimitModal() const;
    void PointLimitModalShown();
    bool CanShowPerksModal() const;
    void PerkModalShown();
    bool CanShowExtraPointModal() const;
    void ExtraPointModalShown();

    bool PremiumPurchaseIncludesExtraBoxSlotPerk() const;
    bool EligibleForExtraBoxSlotPerkModal() const;
    bool ExtraBoxSlotPerkModalBlockedByDailyLimit() const;
    bool ExtraBoxSlotPerkModalBlockedByConsecutiveMatchLimit() const;
    void ExtraBoxSlotPerkModalAttemptToShow();
    void ExtraBoxSlotPerkModalShown();

private:
    bool CanShowDisplayModalPromptByPointsEarnedModal(BattlePassEventDisplayModalPromptByPointsEarned const* settings,
                                                      std::uint32_t timesShown,
                                                      std::uint32_t pointsEarnedSinceLastShown) const;
};

}

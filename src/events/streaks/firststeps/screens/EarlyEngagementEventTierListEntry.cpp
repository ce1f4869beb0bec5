/*
 * Turns a ladder tier into a list row: it picks prize or start marker and the frame, and leaves
 * the rest to RewardTierListEntry.
 */
#include "events/streaks/firststeps/screens/EarlyEngagementEventTierListEntry.h"

#include "events/streaks/screens/ClaimedPrize.h"
#include "ui/ScreenKit.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<EarlyEngagementEventTierListEntry> {
    using Self = EarlyEngagementEventTierListEntry;
    using Base = RewardTierListEntry;
    static constexpr std::string_view name = "EarlyEngagementEventTierListEntry";
    static constexpr FieldList fields{Member<&Self::frames>, Member<&Self::prize>, Member<&Self::start>};
};
template struct Registered<EarlyEngagementEventTierListEntry>;

void EarlyEngagementEventTierListEntry::Initialize(EarlyEngagementEventLadder const& ladder,
                                                   EarlyEngagementEventLadderTier const& tier, Marks marks) {
    // Reward and event reference are stored before the base is initialized, because ReplaceByAlt
    // answers from them.
    reward = tier.MainReward();
    eventReference = ladder.Player().AssociatedEvent->Reference;
    // A tier without a main reward shows the start marker in place of the prize parts.
    for (auto const& part : prize) part->SetActive(reward.has_value());
    start->SetActive(!reward);
    // The first tiers from the top.
    constexpr char const* names[]{"gold", "silver", "bronze"};
    // Of 6 tiers, tier 5 gives 0 and gets gold, tier 3 gives 2 and gets bronze, and tier 2 gives 3
    // and has no frame.
    auto const fromTop = ladder.Tiers().size() - 1 - static_cast<std::size_t>(tier.TierIndex);
    // A tier without a reward is not marked as claimed, even when the player is past it.
    RewardTierListEntry::Initialize(tier.ProgressNeeded, reward, marks.Complete, marks.RewardClaimed && reward,
                                    marks.Highlighted, false,
                                    fromTop < std::size(names) ? frames->Get(names[fromTop]) : nullptr);
}

bool EarlyEngagementEventTierListEntry::ReplaceByAlt() const { return ShowsAlternateOf(reward, eventReference); }

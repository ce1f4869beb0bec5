/*
 * Shows one reward as earned, available or still to come, by comparing its place with the
 * player's. Cycles are compared first, and tiers matter only within the same cycle. The result
 * drives the check mark, fade, glow and text, and is kept for IsAvailableNow.
 */
#include "events/screens/page/EventRewardDisplayItem.h"

#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"

template <> struct Describe<EventRewardDisplayItem> {
    using Self = EventRewardDisplayItem;
    static constexpr std::string_view name = "EventRewardDisplayItem";
    static constexpr FieldList fields{
        Member<&Self::rewardContainer>, Member<&Self::claimDescription>, Member<&Self::checkMark>,
        Member<&Self::tintGroupRef>,    Member<&Self::backgroundImage>,  Member<&Self::glowingPanelFrameSprite>,
        Member<&Self::textColorOnGlow>, Member<&Self::starParticle>,
    };
};
template struct Registered<EventRewardDisplayItem>;

void EventRewardDisplayItem::Initialize(Data const& data) {
    ItemIconHelper::Instance().SetIcon(*rewardContainer,
                                       ItemIconHelper::GetEventRewardIconDescriptor(data.Reward, false));
    // Counts the cycles still to go: reward cycle 3 in event cycle 1 gives 2, and a negative
    // number means a past cycle.
    int const runsAhead = data.RewardCycle - data.EventCycle;
    // Within the same cycle, a reward at tier 4 is earned once the last active tier is 4, but not
    // at 3.
    bool const earned = runsAhead < 0 || (runsAhead == 0 && data.EventLastActiveRewardTierIdx >= data.RewardTierIdx);
    isAvailableNow = runsAhead == 0 && !earned;

    checkMark->SetActive(earned);
    tintGroupRef->SetAlpha(earned ? 0.5f : 1);
    starParticle->SetActive(isAvailableNow);
    backgroundImage->SetOverrideSprite(isAvailableNow ? glowingPanelFrameSprite : nullptr);
    if (isAvailableNow) claimDescription->SetTint(textColorOnGlow);
    // The order of the cases matters: zero is either earned or available, so the singular text is
    // left for exactly 1.
    char const* const key = earned           ? "event_end_modal.reward.earned"
                            : isAvailableNow ? "event_end_modal.reward.available"
                            : runsAhead > 1  ? "event_end_modal.reward.not_yet.plural"
                                             : "event_end_modal.reward.not_yet.singular";
    claimDescription->SetText(TranslationStore::Format(key, {runsAhead}));
}

/*
 * Turns one tier of the event into the values the general reward row needs, and then sizes the
 * question marks to the tier's target. The frame depends on the distance from the top, so it
 * shifts when an event has more or fewer tiers.
 */
#include "events/blaster/screens/TargetBlasterTierListEntry.h"

#include "events/LiveDynamicEvent.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TargetBlasterTierListEntry> {
    using Base = RewardTierListEntry;
    using Self = TargetBlasterTierListEntry;
    static constexpr std::string_view name = "TargetBlasterTierListEntry";
    static constexpr FieldList fields{Member<&Self::tierFrameSprites>, Member<&Self::questionMarks>,
                                      Member<&Self::widthOfMark>};
};
template struct Registered<TargetBlasterTierListEntry>;

void TargetBlasterTierListEntry::Initialize(LiveDynamicEvent const& event, int tierIndex, State const& state) {
    auto const& tiers = event.Row().TargetBlasterTiers;
    auto const& tier = tiers.at(tierIndex);
    constexpr std::array frames{"", "gold", "silver", "bronze"};
    // Of 5 tiers, index 4 gives 1 and gold, 3 silver, 2 bronze; index 1 gives 4, which is past the
    // array, and so no frame. Slot 0 is a filler, as a valid index gives at least 1.
    std::size_t const fromTop = tiers.size() - tierIndex;
    RewardTierListEntry::Initialize(tier.Target, tier.Reward, state.Complete, state.RewardClaimed, state.Highlighted,
                                    state.Pulses,
                                    fromTop < frames.size() ? tierFrameSprites->Get(frames[fromTop]) : nullptr);
    // A target of 5 with marks 40 wide makes the row 200 wide; its height stays.
    for (auto const& marks : questionMarks)
        marks->Transform().SetSize({widthOfMark * static_cast<float>(tier.Target), marks->Transform().Size().y});
}

/*
 * Fills the lobby's panel with the player's current tier and his avatar. The stage must belong to
 * a dynamic event, because the tier is read from that event.
 */
#include "events/blaster/screens/TargetBlasterStageViewInfo.h"

#include "events/LiveDynamicEvent.h"
#include "events/blaster/TargetBlasterHelper.h"
#include "events/blaster/screens/TargetBlasterTierListEntry.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TargetBlasterStageViewInfo> {
    static constexpr std::string_view name = "TargetBlasterStageViewInfo";
    static constexpr FieldList fields{Member<&TargetBlasterStageViewInfo::tier>,
                                      Member<&TargetBlasterStageViewInfo::avatar>};
};
template struct Registered<TargetBlasterStageViewInfo>;

void TargetBlasterStageViewInfo::Initialize(StageStore::Row const& stage) {
    StageViewInfoPrefab::Initialize(stage);
    auto const event = stage->RelatedStageEvent()->AsDynamicEvent();
    int const current = TargetBlasterHelper::GetCurrentTierIndex(*event, true);
    // A tier is claimed if it lies below the first unclaimed index: tier 2 is claimed when that
    // index is 3, but not when it is 2. Complete and Pulses keep their default of false.
    tier->Initialize(
        *event, current,
        {.RewardClaimed = current < TargetBlasterHelper::FirstUnclaimedRewardIndex(*event), .Highlighted = true});
    avatar->InitializeForLocalUser(false);
}

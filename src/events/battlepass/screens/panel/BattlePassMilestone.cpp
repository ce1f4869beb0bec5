/*
 * Lists the parts of a milestone row, its road and its two reward slots, for Describe and
 * Registered; the row has no behaviour of its own beyond handing these out.
 */
#include "events/battlepass/screens/panel/BattlePassMilestone.h"

#include "events/battlepass/screens/panel/BattlePassProgressTrack.h"
#include "events/battlepass/screens/panel/BattlePassProgressTrackReward.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::BattlePassMilestone> {
    using Self = View::BattlePassMilestone;
    static constexpr std::string_view name = "BattlePassMilestone";
    static constexpr FieldList fields{Member<&Self::track>, Member<&Self::freeReward>, Member<&Self::premiumReward>};
};
template struct Registered<View::BattlePassMilestone>;

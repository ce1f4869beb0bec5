/*
 * Fills one node of the track with a reward, its points and the connecting line.
 */
#include "lobby/rooms/screens/LockedStageRewardNode.h"

#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::LockedStageRewardNode> {
    using Self = View::LockedStageRewardNode;
    static constexpr std::string_view name = "LockedStageRewardNode";
    static constexpr FieldList fields{Member<&Self::itemAmountDisplay>, Member<&Self::pointsText>, Member<&Self::line>};
};
template struct Registered<View::LockedStageRewardNode>;

void View::LockedStageRewardNode::Show(Model::RewardTrackMilestone const& milestone, bool withLine) {
    // The milestone needs at least one reward, as the first is taken unchecked. An amount of 1
    // shows no number, while 2 does.
    itemAmountDisplay->Initialize(milestone.Reward.front(), {.HideAmountTextIfOneOrLess = true});
    pointsText->SetText(TextFormatter::Commas(milestone.Milestone));
    line->SetActive(withLine);
}

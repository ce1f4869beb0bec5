/*
 * Narrows lists of goals in three steps. The association part keeps the player's goals that belong
 * to one placement, the segment part collects the goals meant for this player, and the selection
 * part removes what is cooling down or clashes in category and then picks at random. The selection
 * filters shrink the list they are given, while the picking function works on its own copy.
 */
#include "lobby/goals/GoalPlacementLogic.h"

#include "core/chance/DataStructureTools.h"
#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "player/PlayerStats.h"

namespace Model {

using Association = PlayerGoalAssociationLogic;

Association::PlayerGoals Association::Own(PlayerGoals goals) const {
    std::erase_if(goals, [&](auto const& goal) { return goal->GoalPlacementReference != placement; });
    return goals;
}

Association::PlayerGoals Association::WhereActiveUnclaimed() const {
    return ListExtensions::Filter(WhereActive(), [](auto const& goal) { return !goal->RewardClaimed; });
}

Association::PlayerGoals Association::WhereActiveClaimed() const {
    return ListExtensions::Filter(WhereActive(), &PlayerGoal::RewardClaimed);
}

Association::PlayerGoals Association::WhereActiveUnseenProgress() const {
    return ListExtensions::Filter(WhereActive(), &PlayerGoal::HasUnseenProgress);
}

std::vector<GoalSegment const*> SegmentLogic::GetQualifyingSegments(GoalPlacement const& placement,
                                                                    PlayerStats const& stats) {
    auto const holds = [&](SegmentCriteria const& criteria) { return criteria.FulfillsCriteria(stats); };
    std::vector<GoalSegment const*> qualifying;
    // A segment without criteria qualifies as long as it is enabled, because `all_of` is true for
    // an empty list.
    for (auto const& segment : placement.Segments)
        if (segment.Enabled && std::ranges::all_of(segment.SegmentCriteria, holds)) qualifying.push_back(&segment);
    return qualifying;
}

std::vector<GoalStore::Row> SegmentLogic::GetApplicableGoalsOfHighestPrioritySegments(GoalPlacement const& placement,
                                                                                      User const& user,
                                                                                      PlayerStats const& stats) {
    auto const segments = ListExtensions::OrderedBy(GetQualifyingSegments(placement, stats),
                                                    [](auto const* segment) { return segment->Priority; });
    std::vector<GoalStore::Row> goals;
    for (auto const* segment : segments) {
        // The list is sorted, so the first different priority ends the search: of priorities 1, 1
        // and 2, the first two segments are used. Without any segment the loop never runs, so
        // `front()` is not reached.
        if (segment->Priority != segments.front()->Priority) break;
        // Segments of equal priority may share a goal; the last test lets it in once, so it gets
        // no better chance in the draw.
        for (auto const& goal : segment->AllAssociatedGoals())
            if (goal->IsApplicableToUserEventually(user) && goal->CanRewardBattlePassPoint() &&
                !ListExtensions::Contains(goals, goal))
                goals.push_back(goal);
    }
    return goals;
}

void SelectionLogic::FilterApplicableGoalsOnCooldown(GoalPlacement const& placement, Goals& goals) {
    auto const now = QzoSystemTime::Now();
    for (auto const& given : placement.AssociatedPlayerGoals().All())
        std::erase_if(goals, [&](auto const& goal) {
            // A goal with 24 cooldown hours that ended 10 hours ago is removed, as 10 < 24. For a
            // goal still running the difference is negative, so it is removed too. Below 1
            // cooldown hour, this filter lets a goal repeat at once.
            return goal->Reference == given->GoalReference && goal->CooldownHours >= 1 &&
                   TotalHours(now - given->ExpirationDate()) < goal->CooldownHours;
        });
}

void SelectionLogic::FilterApplicableGoalsOnCategory(Goals& goals, std::vector<Goal::GoalCategory> const& excluded) {
    std::erase_if(goals, [&](auto const& goal) { return ListExtensions::Contains(excluded, goal->Category); });
}

void SelectionLogic::FilterApplicableGoals(GoalPlacement const& placement, Goals& goals) {
    FilterApplicableGoalsOnCooldown(placement, goals);
    if (!GoalPlacementStore::DailyGoalIsRetentionGoals()) return;
    for (auto const& running : placement.AssociatedPlayerGoals().WhereActive())
        FilterApplicableGoalsOnCategory(goals, {running->GoalModel()->Category});
}

// Picks come from the end, so that a second goal of a kind is given only where nothing else is left.
static void LeaveRepeatsForLast(SelectionLogic::Goals& goals) {
    std::set<Goal::FulfillmentType> kinds;
    SelectionLogic::Goals firsts, repeats;
    // `insert` reports true for the first goal of a type. Types A, A, B give firsts A, B and
    // repeats A, so the picks are B, A and then the second A.
    for (auto const& goal : goals) (kinds.insert(goal->Type).second ? firsts : repeats).push_back(goal);
    goals = DataStructureTools::ConcatLists(repeats, firsts);
}

SelectionLogic::Goals SelectionLogic::FilterApplicableGoalsAndPick(GoalPlacement const& placement, Goals goals,
                                                                   int amount) {
    FilterApplicableGoals(placement, goals);
    // Shuffling must come before the split, which keeps the order inside both groups; it decides
    // which goal of a type counts as the first.
    ListExtensions::Shuffle(goals);
    LeaveRepeatsForLast(goals);
    Goals picked;
    // The result is shorter than `amount` when the candidates run out, and empty when `amount` is
    // zero or less.
    while (!goals.empty() && std::ssize(picked) < amount) {
        picked.push_back(goals.back());
        goals.pop_back();
        if (GoalPlacementStore::DailyGoalIsRetentionGoals())
            FilterApplicableGoalsOnCategory(goals, {picked.back()->Category});
    }
    return picked;
}

}

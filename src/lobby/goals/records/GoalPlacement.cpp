/*
 * Decides which goals a placement can offer and reports on those the player already has there.
 * Offers come from the placement's segments: SegmentLogic picks the goals of the leading segments
 * for this player, then SelectionLogic filters and picks from them. Questions about current goals
 * go through AssociatedPlayerGoals, which finds them by the placement's reference. The store
 * functions choose between placements, with an A/B test deciding which one is the daily.
 */
#include "lobby/goals/records/GoalPlacement.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "lobby/goals/GoalPlacementLogic.h"

namespace Model {

std::vector<GoalStore::Row> GoalCollection::Goals() const {
    // A reference without a row gives null and is dropped, so the result may be shorter than
    // GoalsReference.
    return ListExtensions::WithoutNullElements(ListExtensions::Map(GoalsReference, GoalStore::Get));
}

std::vector<GoalStore::Row> GoalSegment::AllAssociatedGoals() const {
    // Collections are joined in order, and a goal listed in two of them appears twice.
    return ListExtensions::Flatten(ListExtensions::Map(Goals, &GoalCollection::Goals));
}

bool GoalPlacement::IsAssociatedWithGoal(Goal const& goal) const {
    // Looks at every segment, disabled ones too and without testing criteria, so it tells
    // membership and not whether the goal is on offer.
    for (auto const& segment : Segments)
        for (auto const& collection : segment.Goals)
            if (ListExtensions::Contains(collection.GoalsReference, goal.Reference)) return true;
    return false;
}

std::string GoalPlacement::LoggingReference() const {
    // Every placement other than the two ad theatre ones is logged as "goal", so daily and weekly
    // can't be told apart by this value.
    return Reference == AD_THEATRE ? "ad" : Reference == AD_THEATRE_META ? "ad_meta" : "goal";
}

std::shared_ptr<PlayerGoalPlacement> GoalPlacement::CurrentPlayerData() const {
    return PlayerGoalPlacement::GetPlayerDataFor(*this);
}

PlayerGoalAssociationLogic GoalPlacement::AssociatedPlayerGoals() const {
    return PlayerGoalAssociationLogic(Reference);
}
bool GoalPlacement::HasActiveGoals() const { return !AssociatedPlayerGoals().WhereActive().empty(); }

bool GoalPlacement::HasPlayerGoalWithUnseenProgress() const {
    return !AssociatedPlayerGoals().WhereActiveUnseenProgress().empty();
}

TimeSpan GoalPlacement::TimeUntilAtLeastOnePlayerGoalExpires() const {
    // The earliest end counts: with goals ending at 14:00 and 20:00, the answer at 12:00 is two
    // hours. The empty case is tested first because min needs at least one element.
    auto const ends = ListExtensions::Map(AssociatedPlayerGoals().WhereActive(), &PlayerGoal::ExpirationDate);
    return ends.empty() ? TimeSpan{} : std::ranges::min(ends) - QzoSystemTime::Now();
}

int GoalPlacement::NumberOfGoalsInTopQualifyingSegment(User const& user, PlayerStats const& stats) const {
    // The same two stages as in PickNextQualifyingGoalCandidates, without the pick. The filter
    // works on the list in place, so the size must be read after it.
    auto goals = SegmentLogic::GetApplicableGoalsOfHighestPrioritySegments(*this, user, stats);
    SelectionLogic::FilterApplicableGoals(*this, goals);
    return static_cast<int>(goals.size());
}

std::vector<GoalStore::Row> GoalPlacement::PickNextQualifyingGoalCandidates(int amount, User const& user,
                                                                            PlayerStats const& stats) const {
    // Saves the segment search when there is no free place to fill, and keeps a negative amount
    // from reaching the pick.
    if (amount <= 0) return {};
    return SelectionLogic::FilterApplicableGoalsAndPick(
        *this, SegmentLogic::GetApplicableGoalsOfHighestPrioritySegments(*this, user, stats), amount);
}

}

bool GoalPlacementStore::DailyGoalIsRetentionGoals() { return ABTests::IsActive(ABTests::RETENTION_GOALS); }

GoalPlacementStore::Row GoalPlacementStore::DailyGoalPlacement() {
    // Callers that ask for the daily placement thus get the retention one while the test is
    // active.
    return Get(DailyGoalIsRetentionGoals() ? Model::GoalPlacement::RETENTION : Model::GoalPlacement::DAILY);
}

std::vector<GoalPlacementStore::Row> GoalPlacementStore::AllActive() {
    return All([](Model::GoalPlacement const& placement) { return placement.Enabled; });
}

std::vector<GoalPlacementStore::Row> GoalPlacementStore::AllActiveCore() {
    auto const weekly = WeeklyGoalPlacement();
    // A missing or disabled weekly placement becomes null and is dropped, as is a daily one
    // without a row. The weekly comes first when present.
    return ListExtensions::WithoutNullElements(
        std::vector{weekly && weekly->Enabled ? weekly : nullptr, DailyGoalPlacement()});
}

std::vector<GoalPlacementStore::Row> GoalPlacementStore::AllActiveAdTheatre() {
    // Drops missing rows but doesn't look at Enabled, unlike AllActive.
    return ListExtensions::WithoutNullElements(std::vector{AdTheatreMetaPlacement(), AdTheatrePlacement()});
}

// A place where goals are offered, such as the day's or the week's, and which goals it draws from for whom.
#pragma once
#include "core/time/TimeSpan.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"

class PlayerStats;

namespace Model {
// Declared but not defined here. That is enough to declare AssociatedPlayerGoals, but a caller
// must include the definition to use its result.
class PlayerGoalAssociationLogic;
class User;
struct PlayerGoalPlacement;

// A list of goal references, resolved to rows only when Goals() is called.
struct GoalCollection {
    std::vector<std::string> GoalsReference;

    std::vector<std::shared_ptr<Goal const>> Goals() const;
};

// A group of goals meant for the players who meet its criteria. Its goals are spread over
// collections, which AllAssociatedGoals flattens into one list.
struct GoalSegment {
    std::vector<Model::SegmentCriteria> SegmentCriteria; // all must hold
    std::vector<GoalCollection> Goals;
    int Priority = 0; // the lowest number supplies the goals
    bool Enabled = false;

    // Filters neither by Enabled nor by the criteria; that is left to the caller.
    std::vector<std::shared_ptr<Goal const>> AllAssociatedGoals() const;
};

// A row of reference data, the same for all players. What belongs to one player is fetched through
// CurrentPlayerData and AssociatedPlayerGoals.
struct GoalPlacement {
    // These constants are the references under which the store looks up its rows, so they must
    // match the data exactly. Compared with a std::string, they are compared by text and not by
    // address.
    static constexpr char const* DAILY = "daily";
    static constexpr char const* WEEKLY = "weekly";
    static constexpr char const* RETENTION = "retention";
    static constexpr char const* AD_THEATRE = "ad_theatre";
    static constexpr char const* AD_THEATRE_META = "ad_theatre_meta";

    std::string Reference;
    std::vector<GoalSegment> Segments;
    int RefreshIntervalHours = 0;
    int MaxGoalCount = 0;
    int MaxGoalsGeneratedPerRefresh = 0;
    // Tested by AllActive, and by AllActiveCore for the weekly placement only.
    bool Enabled = false;

    // In any of its segments.
    bool IsAssociatedWithGoal(Goal const& goal) const;
    // One of "ad", "ad_meta" or "goal", which is coarser than Reference.
    std::string LoggingReference() const;

    std::shared_ptr<PlayerGoalPlacement> CurrentPlayerData() const;
    PlayerGoalAssociationLogic AssociatedPlayerGoals() const; // lobby/goals/GoalPlacementLogic.h
    // Counts the player's active goals here, not whether the placement itself is enabled.
    bool HasActiveGoals() const;
    bool HasPlayerGoalWithUnseenProgress() const;
    // Zero without goals.
    TimeSpan TimeUntilAtLeastOnePlayerGoalExpires() const;

    // How many goals are left for this player after filtering, before any pick limits them.
    int NumberOfGoalsInTopQualifyingSegment(User const& user, PlayerStats const& stats) const;
    // The amount is an upper wish, and the result is empty when it is zero or negative.
    // MaxGoalCount isn't applied here, so the caller works out how many places are free.
    std::vector<std::shared_ptr<Goal const>> PickNextQualifyingGoalCandidates(int amount, User const& user,
                                                                              PlayerStats const& stats) const;
};

}

template <> struct Describe<Model::GoalCollection> {
    static constexpr std::string_view name = "GoalCollection";
    // The field goes by "goals" although the member is GoalsReference; To ties its entries to Goal
    // rows.
    static constexpr FieldList fields{
        Field{"goals", &Model::GoalCollection::GoalsReference, To<Model::Goal>},
    };
};

template <> struct Describe<Model::GoalSegment> {
    static constexpr std::string_view name = "GoalSegment";
    // Nested types are described by their own specialisations, so the collections in Goals follow
    // the description above.
    static constexpr FieldList fields{
        Member<&Model::GoalSegment::SegmentCriteria>,
        Member<&Model::GoalSegment::Goals>,
        Member<&Model::GoalSegment::Priority>,
        Member<&Model::GoalSegment::Enabled>,
    };
};

template <> struct Describe<Model::GoalPlacement> {
    static constexpr std::string_view name = "GoalPlacement";
    // The name constants of the struct are left out, since they are static and not part of a row.
    static constexpr FieldList fields{
        Member<&Model::GoalPlacement::Reference>,
        Member<&Model::GoalPlacement::Segments>,
        Member<&Model::GoalPlacement::RefreshIntervalHours>,
        Member<&Model::GoalPlacement::MaxGoalCount>,
        Member<&Model::GoalPlacement::MaxGoalsGeneratedPerRefresh>,
        Member<&Model::GoalPlacement::Enabled>,
    };
};

// Fixed placements are fetched by their reference constants. A row may be missing from the data,
// so callers test for null before use, as AllActiveCore does.
struct GoalPlacementStore : ReferenceStore<Model::GoalPlacement> {
    // Asks the A/B test at each call, so the daily placement follows the test's current state and
    // isn't fixed at start.
    static bool DailyGoalIsRetentionGoals();
    static Row DailyGoalPlacement();
    static Row WeeklyGoalPlacement() { return Get(Model::GoalPlacement::WEEKLY); }
    static Row AdTheatrePlacement() { return Get(Model::GoalPlacement::AD_THEATRE); }
    static Row AdTheatreMetaPlacement() { return Get(Model::GoalPlacement::AD_THEATRE_META); }

    // Includes every enabled placement, of whatever kind.
    static std::vector<Row> AllActive();
    // The weekly one if it is enabled, and the daily one in any case.
    static std::vector<Row> AllActiveCore();
    // The meta placement first, then the plain one, each only if its row exists.
    static std::vector<Row> AllActiveAdTheatre();
};

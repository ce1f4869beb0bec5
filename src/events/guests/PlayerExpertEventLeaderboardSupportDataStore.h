// What the rankings of expert events must remember of the player: the event that he takes part in now, and the one
// before, whose reward may still be due. His stage and level at registration say what the rewards are worth.
#pragma once
#include "core/time/DateTime.h"
#include "data/local/SinglePlayerRecord.h"

#include <optional>

// Two flat sets of fields stand behind the two Registration values, one for the event of now and
// one for the event before. Only the current set carries ranks and the interaction flag, and only
// the previous one the claimed flag. The fields are private, so callers change them through the
// Record, Shift, GoOn and Reset methods.
class PlayerExpertEventLeaderboardSupportDataStore
    : public SinglePlayerRecord<PlayerExpertEventLeaderboardSupportDataStore> {
public:
    // The ranking of one event, as the player met it.
    struct Registration {
        std::string LeaderboardReference; // empty: not registered
        std::string EventReference;
        // These are DateTime here but text in the fields below, so a registration has to be
        // converted on its way in and out.
        DateTime RewardClaimValidTimeStart; // both moments are within
        DateTime RewardClaimValidTimeEnd;
        int UserHUSIndex = 0; // the place of his highest unlocked stage
        int UserLevel = 0;
    };

    PlayerExpertEventLeaderboardSupportDataStore()
        : SinglePlayerRecord("player_expert_event_leaderboard_support_data") {}

    Registration CurrentLeaderboard() const;
    // The reference is the whole test: an event can be known through its event reference while
    // this still says false.
    bool UserIsRegisteredForCurrentLeaderboard() const { return !currentLeaderboardReference.empty(); }
    std::string const& CurrentLeaderboardEventReference() const { return currentLeaderboardEventReference; }
    bool UserHasInteractedWithCurrentLeaderboardEvent() const { return currentLeaderboardUserHasInteractedWithEvent; }
    // No value means that no rank is known; a caller must check before it prints or compares one.
    std::optional<int> CurrentLeaderboardLastKnownRank() const { return RankIn(currentLeaderboardLastKnownRank); }
    std::optional<int> CurrentLeaderboardLastRankSeenByUser() const {
        return RankIn(currentLeaderboardLastRankSeenByUser);
    }

    Registration PreviousLeaderboard() const;
    bool UserWasRegisteredForPreviousLeaderboard() const { return !previousLeaderboardReference.empty(); }
    bool PreviousLeaderboardRewardClaimed() const { return previousLeaderboardRewardClaimed; }

    // Each of these writes the record, but only what is news.
    void RecordUserHasInteractedWithCurrentLeaderboardEvent();
    void RecordUserRegisteredForLeaderboard(Registration const& registration);
    void RecordNewKnownRank(int rank);
    void RecordUserSawLastKnownRank();
    void ShiftCurrentlyTrackedEventToPrevious();
    // It runs again, since the clock has gone back. Once its reward is paid, he takes no part in it any more.
    void GoOnWithPreviousEvent();
    void RecordPreviousLeaderboardRewardClaimed();
    void DebugReset();

private:
    // Describe takes pointers to the private members below, which it may do only as a friend.
    friend struct Describe<PlayerExpertEventLeaderboardSupportDataStore>;
    // The rank fields begin at 0 and not at this value; RankIn reads both as no rank.
    static constexpr int NO_RANK = -1;
    // Ranks count from 1, so a stored 12 comes back as 12, while 0 and -1 both come back as
    // nullopt.
    static std::optional<int> RankIn(int stored) { return stored > 0 ? std::optional(stored) : std::nullopt; }
    void ResetCurrentLeaderboardFields();
    void ResetPreviousLeaderboardFields();

    std::string previousLeaderboardReference;
    std::string previousLeaderboardEventReference;
    bool previousLeaderboardRewardClaimed = false;
    std::string previousLeaderboardRewardClaimValidTimeStartString;
    std::string previousLeaderboardRewardClaimValidTimeEndString;
    int previousLeaderboardUserHUSIndexAtRegistrationTime = 0;
    int previousLeaderboardUserLevelAtRegistrationTime = 0;
    std::string currentLeaderboardReference;
    std::string currentLeaderboardEventReference;
    // The two ranks are kept apart: one is the latest known, the other the latest that the player
    // saw, and they may differ, say 8 against 12.
    int currentLeaderboardLastKnownRank = 0;
    int currentLeaderboardLastRankSeenByUser = 0;
    std::string currentLeaderboardRewardClaimValidTimeStartString;
    std::string currentLeaderboardRewardClaimValidTimeEndString;
    bool currentLeaderboardUserHasInteractedWithEvent = false;
    int currentLeaderboardUserHUSIndexAtRegistrationTime = 0;
    int currentLeaderboardUserLevelAtRegistrationTime = 0;
};

// The model name is the same text that the constructor hands to SinglePlayerRecord, so change the
// two together.
template <> struct Describe<PlayerExpertEventLeaderboardSupportDataStore> {
    using Record = PlayerExpertEventLeaderboardSupportDataStore;
    static constexpr std::string_view model = "player_expert_event_leaderboard_support_data";
    // The quoted names don't depend on the C++ members: a member can be renamed with only its
    // pointer changed here, while a changed text in quotes is a new name in the record's
    // description. A field that is added to the class but not listed here is unknown to whatever
    // reads this list.
    static constexpr FieldList fields{
        Field{"previous_leaderboard_reference", &Record::previousLeaderboardReference},
        Field{"previous_leaderboard_event_reference", &Record::previousLeaderboardEventReference},
        Field{"previous_leaderboard_reward_claimed", &Record::previousLeaderboardRewardClaimed},
        Field{"previous_leaderboard_reward_claim_valid_time_start",
              &Record::previousLeaderboardRewardClaimValidTimeStartString},
        Field{"previous_leaderboard_reward_claim_valid_time_end",
              &Record::previousLeaderboardRewardClaimValidTimeEndString},
        Field{"previous_leaderboard_user_hus_index_at_registration_time",
              &Record::previousLeaderboardUserHUSIndexAtRegistrationTime},
        Field{"previous_leaderboard_user_level_at_registration_time",
              &Record::previousLeaderboardUserLevelAtRegistrationTime},
        Field{"current_leaderboard_reference", &Record::currentLeaderboardReference},
        Field{"current_leaderboard_event_reference", &Record::currentLeaderboardEventReference},
        Field{"current_leaderboard_last_known_rank", &Record::currentLeaderboardLastKnownRank},
        Field{"current_leaderboard_last_rank_seen_by_user", &Record::currentLeaderboardLastRankSeenByUser},
        Field{"current_leaderboard_reward_claim_valid_time_start",
              &Record::currentLeaderboardRewardClaimValidTimeStartString},
        Field{"current_leaderboard_reward_claim_valid_time_end",
              &Record::currentLeaderboardRewardClaimValidTimeEndString},
        Field{"current_leaderboard_user_has_interacted_with_event",
              &Record::currentLeaderboardUserHasInteractedWithEvent},
        Field{"current_leaderboard_user_hus_index_at_registration_time",
              &Record::currentLeaderboardUserHUSIndexAtRegistrationTime},
        Field{"current_leaderboard_user_level_at_registration_time",
              &Record::currentLeaderboardUserLevelAtRegistrationTime},
    };
};

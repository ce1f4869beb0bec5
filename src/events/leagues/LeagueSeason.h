// The end of a season: found when the game looks next, kept as a record until the player has seen his result and has
// his prize. Whoever was moved down may buy his tier back (LeaguesSaverHelper).
#pragma once
#include "data/local/PlayerData.h"
#include "events/leagues/LeagueDisplayData.h"
#include "rewards/GrantedRewards.h"

struct LeagueSeasonRolloverData : PlayerRecord<LeagueSeasonRolloverData> {
    static constexpr char const* SEASON_ROLLOVER_DATA = "season_rollover_data";

    // Nothing waits to be shown.
    LeagueSeasonRolloverData()
        : PlayerRecord(SEASON_ROLLOVER_DATA) {}
    // With its zones, when the table of that season is known.
    explicit LeagueSeasonRolloverData(std::optional<LeaguesHelper::LeagueDisplayData> finalStandings);

    std::string PrevTierReference;
    std::string NewTierReference;
    std::int64_t PrevEndingRank = 0; // below 1: none
    std::int64_t PrevEndingScore = 0;
    int TierIndexDelta = 0;
    std::int64_t PrevTierNumUsersInBucket = 0;
    std::int64_t PrevSeasonEndTime = 0; // in seconds since 1970
    std::int64_t PrevTierBucketIndex = 0;
    std::int64_t NewTierBucketIndex = 0;
    bool percentPromoteAndDemoteValid = false;
    float percentPromote = 0;
    float percentDemote = 0;
    bool numPromoteAndDemoteValid = false;
    int numPromote = 0;
    int numDemote = 0;

    // Never stored.
    std::optional<LeaguesHelper::LeagueDisplayData> PrevLeagueDisplayData;
    std::optional<::GrantedRewards> GrantedRewards;

    LeaguesHelper::Tier PrevTier() const;
    LeaguesHelper::Tier NewTier() const;
    // Both tiers are known.
    bool IsValid() const { return PrevTier() && NewTier(); }
    bool DidNotParticipate() const { return PrevEndingRank < 1 || PrevEndingScore == 0; }
    bool WasPromoted() const { return TierIndexDelta > 0; }
    bool WasDemoted() const { return TierIndexDelta < 0; }

    std::optional<int> NumPromote() const;
    std::optional<int> NumDemote() const;
    std::optional<float> PercentPromote() const;
    std::optional<float> PercentDemote() const;
    std::string PrevSeasonLoggingReference() const;

    std::vector<Model::ItemAmountWithData> GetRewards() const;
    void SetOverrideRewardsForThisSessionOnly(std::vector<Model::ItemAmountWithData> rewards) {
        overrideRewards = std::move(rewards);
    }
    void RecordGrantedRewards(::GrantedRewards granted) { GrantedRewards = std::move(granted); }

private:
    std::optional<float> PercentOf(float known, int count) const;
    std::optional<std::vector<Model::ItemAmountWithData>> overrideRewards;
};

template <> struct Describe<LeagueSeasonRolloverData> {
    using Record = LeagueSeasonRolloverData;
    static constexpr std::string_view model = "league_season_rollover_data";
    static constexpr FieldList fields{
        Field{"prev_tier", &Record::PrevTierReference},
        Field{"new_tier", &Record::NewTierReference},
        Field{"ending_rank", &Record::PrevEndingRank},
        Field{"ending_score", &Record::PrevEndingScore},
        Member<&Record::TierIndexDelta>,
        Field{"num_users_in_bucket", &Record::PrevTierNumUsersInBucket},
        Field{"prev_end_time", &Record::PrevSeasonEndTime},
        Member<&Record::PrevTierBucketIndex>,
        Member<&Record::NewTierBucketIndex>,
        Field{"percent_promote_and_demote_valid", &Record::percentPromoteAndDemoteValid},
        Field{"percent_promote", &Record::percentPromote},
        Field{"percent_demote", &Record::percentDemote},
        Field{"num_promote_and_demote_valid", &Record::numPromoteAndDemoteValid},
        Field{"num_promote", &Record::numPromote},
        Field{"num_demote", &Record::numDemote},
    };
};

namespace LeaguesHelper {

using SeasonResult = std::shared_ptr<LeagueSeasonRolloverData>;

// None when nothing was ever stored.
SeasonResult SeasonRolloverData();
// The result that waits to be shown, if any.
SeasonResult PendingSeasonResult();

// Whether a season has ended since the last look. Its result is stored then.
void CheckSeasonRollover(std::function<void(SeasonResult)> onDidRollOver, Callback onDidNotRollOver, Callback onFail);
// Pays the prize and takes the stored result away, both or neither. A result that was paid already pays nothing.
void GrantRewards(LeagueSeasonRolloverData& rolloverData);
// Back to the tier before a bad season, and new standings. Once the server has confirmed it, it is a success, even if
// the standings can't be had.
void RestorePreviousHigherTier(Callback onSuccess, Callback onFailure, Callback onConfirmed = {});

// Looks for the end of a season, then fetches the standings. What fails is left for the next time.
void UpdateLeagues();

}

// Where the player stands in the rivals event that he took part in last.
#pragma once
#include "data/local/SinglePlayerRecord.h"
#include "events/rivals/ActiveRivalry.h"

namespace Model {

// There is one record, not one for each event: EventReference tells which event it belongs to, and
// RecordOf in RivalEventHelper.cpp takes a mismatch for no record. The opponent's stored fields
// are inherited, so that SetActiveRivalry can assign them in one go.
struct PlayerRivalEventProgress : SinglePlayerRecord<PlayerRivalEventProgress>, StoredRivalOpponent {
    PlayerRivalEventProgress()
        : SinglePlayerRecord("player_rival_event_progress") {}

    std::string EventReference;
    int EventStateInt = 0;  // RivalEventHelper::State
    int PlayerWinDelta = 0; // rivalries won, less those that were lost
    // Below 1 means that no prices are fixed yet.
    int PlayerLevelAtBountyGeneration = 0;
    // Negative means none; 0 is an empty wallet and counts.
    std::int64_t PlayerWalletSizeAtBountyGeneration = 0;
    std::int64_t PlayerScore = 0;
    int TeamColorInt = 0; // RivalEventHelper::TeamColor
    // Finds the bounty's row again. Cost and reward aren't kept but priced anew from that row and
    // the two generation values.
    int CurrentBountyLevel = 0;
    // The only time that is kept; the start is this less the match duration, so a changed duration
    // moves the start, not the end.
    std::string RivalryEndTimeString;

    // What the prices of the bounties are made from. It stays until the rivalry is settled, so that they do, too.
    struct BountyGenerationData {
        int PlayerLevelAtBountyGeneration = 0;
        std::int64_t PlayerWalletSizeAtBountyGeneration = 0;
    };
    std::optional<BountyGenerationData> GetBountyGenData() const;

    // These don't write.
    void BeginEvent(std::string const& reference);
    void ClearBountyGenData();
    // Leaves the state and the generation values alone: the caller sets the state itself, then
    // writes.
    void SetActiveRivalry(ActiveRivalry const& rivalry);

    RivalEventHelper::State EventState() const { return static_cast<RivalEventHelper::State>(EventStateInt); }
    void SetState(RivalEventHelper::State state) { EventStateInt = static_cast<int>(state); }
    DateTime RivalryEndTime() const;
    // The bounty has to be the one of CurrentBountyLevel, priced with the stored generation
    // values. The opponent comes back without a photo.
    ActiveRivalry GetActiveRivalry(TimeSpan matchDuration, RivalEventHelper::GeneratedBounty const& bounty) const;
};

}

template <> struct Describe<Model::PlayerRivalEventProgress> {
    using Record = Model::PlayerRivalEventProgress;
    static constexpr std::string_view model = "player_rival_event_progress";
    // Inherited fields with general names, such as Name and Xp, get explicit keys that mark them
    // as the rival's.
    static constexpr FieldList fields{
        Member<&Record::EventReference>,
        Member<&Record::EventStateInt>,
        Member<&Record::PlayerWinDelta>,
        Member<&Record::PlayerLevelAtBountyGeneration>,
        Member<&Record::PlayerWalletSizeAtBountyGeneration>,
        Member<&Record::PlayerScore>,
        Member<&Record::TeamColorInt>,
        Member<&Record::CurrentBountyLevel>,
        Field{"rival_fb_id", &Record::FacebookId},
        Field{"rival_name", &Record::Name},
        Field{"rival_league_tier_reference", &Record::LeagueTierReference},
        Field{"rival_hat_reference", &Record::Hat},
        Field{"rival_frame_reference", &Record::Frame},
        Field{"rival_target_score", &Record::TargetScore},
        Field{"rival_current_score", &Record::CurrentScore},
        Field{"rival_xp", &Record::Xp},
        Field{"rival_initial_xp", &Record::InitialXp},
        Field{"rival_score_distribution_seed", &Record::ScoreDistributionSeed},
        Member<&Record::RivalryEndTimeString>,
        Member<&Record::PlayerWinRateAtRivalryStart>,
        Member<&Record::PlayerAvgCorrectQsAtRivalryStart>,
        Member<&Record::ScaleByMaxBet>,
    };
};

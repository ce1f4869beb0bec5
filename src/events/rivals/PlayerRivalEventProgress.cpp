/*
 * Turns a live rivalry into the flat fields of the player's record and back. The record keeps only
 * the end of the rivalry and the level of its bounty, so reading it back takes the match duration
 * and the priced bounty from the caller. Nothing here writes to storage.
 */
#include "events/rivals/PlayerRivalEventProgress.h"

#include "core/time/TimeTools.h"

namespace Model {

std::optional<PlayerRivalEventProgress::BountyGenerationData> PlayerRivalEventProgress::GetBountyGenData() const {
    // A new record has level 0 and a cleared one -1, and both mean that no prices are fixed. A
    // wallet of 0 is valid.
    if (PlayerLevelAtBountyGeneration < 1 || PlayerWalletSizeAtBountyGeneration < 0) return std::nullopt;
    return BountyGenerationData{PlayerLevelAtBountyGeneration, PlayerWalletSizeAtBountyGeneration};
}

void PlayerRivalEventProgress::ClearBountyGenData() {
    PlayerLevelAtBountyGeneration = -1;
    PlayerWalletSizeAtBountyGeneration = -1;
}

void PlayerRivalEventProgress::BeginEvent(std::string const& reference) {
    EventReference = reference;
    PlayerWinDelta = 0;
    ClearBountyGenData();
    SetState(RivalEventHelper::State::BountySelect);
}

void PlayerRivalEventProgress::SetActiveRivalry(ActiveRivalry const& rivalry) {
    // The cast assigns the stored part alone; the photo and the start time are dropped.
    static_cast<StoredRivalOpponent&>(*this) = rivalry.Opponent;
    RivalryEndTimeString = TimeTools::StringFromDate(rivalry.EndTime());
    PlayerScore = rivalry.PlayerScore;
    CurrentBountyLevel = rivalry.GeneratedBounty.BountyLevel;
    TeamColorInt = static_cast<int>(rivalry.TeamColor);
}

DateTime PlayerRivalEventProgress::RivalryEndTime() const { return TimeTools::UTCDateFromString(RivalryEndTimeString); }

ActiveRivalry PlayerRivalEventProgress::GetActiveRivalry(TimeSpan matchDuration,
                                                         RivalEventHelper::GeneratedBounty const& bounty) const {
    RivalOpponentData opponent{*this};
    opponent.RivalryEndTime = RivalryEndTime();
    // Without a stored end there is nothing to count back from, so the start equals the end.
    opponent.RivalryStartTime =
        RivalryEndTimeString.empty() ? opponent.RivalryEndTime : opponent.RivalryEndTime - matchDuration;
    return {PlayerScore, opponent, bounty, static_cast<RivalEventHelper::TeamColor>(TeamColorInt)};
}

}

// How a tug of war ends: the scoreboards tell the team's place and the player's, one letter brings both, and the
// player claims what they are worth.
#pragma once
#include "core/flow/keys/LiveEventKeys.h"
#include "rewards/GrantedRewards.h"
#include "rewards/mailbox/MailboxMessage.h"

#include <optional>

class LiveCollectionEvent;
namespace LeaderboardService {
struct LeaderboardResult;
}

namespace Model {

// One result, as its letter tells it.
struct TugOfWarRewardData {
    std::shared_ptr<LiveCollectionEvent> Event;
    std::optional<ItemAmountWithData> TeamReward; // only for the team that won
    std::optional<ItemAmountWithData> UserReward;
    MailboxMessage Message;

    bool ShowLeaderboardDetails() const;
    bool TeamWon() const { return TeamReward.has_value(); }
    int UserRank() const { return Message.Rank; }

    // Once: nothing for a letter that was claimed before.
    GrantedRewards Grant(User& user) const;
};

}

namespace TugOfWarRewards {

// Notes the final place of the player or of his team. True once the event has both, and its letter is written.
bool ProcessLeaderboardResult(LeaderboardService::LeaderboardResult const& result, LiveCollectionEvent const& event);

// None when the event is gone.
std::optional<Model::TugOfWarRewardData> GetRewardData(Model::MailboxMessage const& message);

}

/*
 * Turns final ranks into a mailbox letter, and the letter into rewards. ProcessLeaderboardResult
 * takes one result at a time and stores the rank of the player or of his team in the event's
 * record; when both are there, it writes the letter. GetRewardData later reads the ranks from the
 * letter and picks the prizes from the event's tiers. Grant pays them out and marks the letter as
 * read, which stops a second payment.
 */
#include "events/tugofwar/TugOfWarRewards.h"

#include "core/collections/ListExtensions.h"
#include "data/local/Transaction.h"
#include "events/EventService.h"
#include "events/collection/CollectionEventRewardSegmentHelper.h"
#include "events/tugofwar/PlayerTugOfWar.h"
#include "events/tugofwar/RiggedTugOfWarHelper.h"
#include "events/tugofwar/TugOfWar.h"
#include "player/User.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/authentication/AuthUserData.h"

namespace Model {

bool TugOfWarRewardData::ShowLeaderboardDetails() const { return TugOfWar::HasFullScores(*Event); }

// The mailbox is asked, for the letter may have been claimed since the dialog opened.
GrantedRewards TugOfWarRewardData::Grant(User& user) const {
    auto const letter = ListExtensions::Find(MailboxMessageStore::All(), [&](auto const& stored) {
        return stored->Reference == Message.Reference && stored->MessageType == Message.MessageType &&
               stored->ItemReference == Message.ItemReference;
    });
    if (!letter || letter->Read) return {};

    TransactionData data("event_reward_receive", Event->GetLoggingReference());
    data.Data.SetPlacement(NumberText(TugOfWar::TeamIndex(*Event)))
        .SetRank(UserRank())
        .SetEventClass(Event->GetLoggingClass());
    if (auto const segment = CollectionEventRewardSegmentHelper::GetEventRewardSegmentForCurrentPlayerSegment(*Event))
        data.Data.SetSegment(segment->Reference);
    std::vector<ItemAmountWithData> rewards;
    // Either prize may be missing. The letter is marked as read even if the list stays empty.
    for (auto const& reward : {UserReward, TeamReward})
        if (reward) rewards.push_back(*reward);

    // Rewards and read mark belong in one transaction: stored apart, a break between them could
    // pay twice or not at all.
    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = user.Grant(rewards, data);
    letter->MarkAsReadAndSeen();
    transaction.Commit();
    return granted;
}

}

namespace TugOfWarRewards {

bool ProcessLeaderboardResult(LeaderboardService::LeaderboardResult const& result, LiveCollectionEvent const& event) {
    auto const& [board, entity] = result;
    // The name of the board is not enough here, for both teams have their entries in it.
    bool const isTeam = board.Name == TugOfWar::VsBoard(event).Name && entity.EntityId == TugOfWar::Team(event);
    bool const isPlayer = board.Name == TugOfWar::TeamBoard(event).Name && entity.EntityId == AuthUserData::UserId();
    // A rank counts as known from 1 upwards, so anything lower must not reach the record.
    if (entity.Rank <= 0 || (!isTeam && !isPlayer)) return false;

    auto const record = PlayerTugOfWarStore::FindOrMake(event.Reference());
    if (isPlayer)
        record->TeamResultRank = entity.Rank;
    else
        record->VsResultRank =
            RiggedTugOfWarHelper::UseRiggedProgressInfo(event)
                ? RiggedTugOfWarHelper::GetFinalRankOfTeam(*event.Row().TugOfWarBoards, TugOfWar::Team(event))
                : entity.Rank;
    bool const isComplete = record->TeamResultRank > 0 && record->VsResultRank > 0;
    // The exchange lets the first complete result through. Later ones still return true but add no
    // second letter.
    if (isComplete && !std::exchange(record->ResultSent, true))
        MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewTugOfWarResult(
            event.Reference(), record->VsResultRank, event.Name(), record->TeamResultRank));
    // Stored even when incomplete, so that the first rank is kept until the second comes.
    record->Write();
    return isComplete;
}

std::optional<Model::TugOfWarRewardData> GetRewardData(Model::MailboxMessage const& message) {
    auto const event = EventService::GetCollectionEvent(message.ItemReference);
    if (!event || !event->Row().TugOfWarBoards) return std::nullopt;
    auto const& boards = *event->Row().TugOfWarBoards;
    Model::TugOfWarRewardData data{.Event = event, .Message = message};
    // The player's own prize depends on his rank alone, also if his team lost.
    if (auto const* tier = boards.RewardTierForRank(message.Rank)) data.UserReward = tier->Reward;
    bool const teamWon = message.Quantity == 1;
    // The prize for winning depends on the player's place within his team, too.
    if (teamWon) data.TeamReward = boards.TeamRewardForRank(message.Rank, TugOfWar::Team(*event));
    return data;
}

}

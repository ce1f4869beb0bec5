/*
 * Claims goals and cards and grants their rewards. ClaimRewards first pays goals until none is
 * claimable, then records the complete lines, and pays the card if there are enough of them.
 * PayOnceEnded wraps the same claim and then retires the card. Each runs in a transaction, so the
 * claimed marks and the grants are committed together.
 */
#include "events/bingo/BingoRewardFlow.h"

#include "core/numbers/Numbers.h"
#include "data/local/Transaction.h"
#include "events/bingo/BingoGoalEventProgressHandler.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"

namespace BingoRewardFlow {
namespace {

using Model::PlayerBingoGoalEventProgress;
namespace Store = PlayerBingoGoalEventProgressStore;
namespace GoalStore = PlayerBingoGoalEventGoalProgressStore;

GrantedRewards Pay(Model::User& user, PlayerBingoGoalEventProgress const& progress,
                   Model::ItemAmountWithData const& reward, std::string const& name, int requirement,
                   std::string const& location = {}) {
    auto const& event = progress.AssociatedEvent->Reference;
    TransactionData reason(name, event + "_" + NumberText(progress.CurrentCardNumber));
    reason.Data.SetEventReference(event).SetTier(progress.CurrentCardNumber).SetAmount(requirement);
    // Only goals have a place in the grid; the reward for the whole card passes none.
    if (!location.empty()) reason.Data.SetLocation(location);
    auto granted = user.Grant(reward, reason, true);
    Model::CosmeticItemSources::RememberSource(granted.GrantedItems, event);
    return granted;
}

}

// A box among the rewards is opened at once, which may complete another goal.
Claimed ClaimRewards(Model::User& user) {
    Claimed claimed;
    // This copy keeps the old card at hand for the payments, even after the next card has replaced
    // the record.
    auto const before = Store::LastRecorded();
    if (!before) return claimed;
    auto const& card = before->CurrentBingoCard();
    Com::Tarv::Sqlite::Transaction transaction;
    for (auto goals = GoalStore::GetCurrentClaimableGoals(); !goals.empty();
         goals = GoalStore::GetCurrentClaimableGoals())
        for (auto const& goal : goals) {
            // The goal is marked before it is paid, so the next query doesn't return it again and
            // the loop can end.
            goal->IsGoalClaimed = true;
            goal->Write();
            claimed.Goals.push_back(Pay(user, *before, goal->BingoGoalEventGoal()->Reward, "bingo_goal_reward_receive",
                                        goal->CompletionRequirement,
                                        card.ConvertGoalToLocationInGrid(goal->Reference)));
        }
    // Progress is read afresh, because a goal completed during the payments has been added to the
    // record. Writing back the earlier copy would lose it.
    auto progress = *Store::LastRecorded();
    progress.RecordedBingoCount = progress.UnrecordedBingoCount();
    Store::Write(progress);
    if (!progress.EventCompleted && progress.RecordedBingoCount >= card.MetaGoalRequirement) {
        // The next card begins before the old one is paid, so whatever this reward sets off counts
        // for the new card. On the last card the completed flag keeps a later claim from paying it
        // twice.
        if (!BingoGoalEventProgressHandler::UpdateProgressToNewCard()) Store::MarkEventAsComplete();
        claimed.Card = Pay(user, progress, card.Reward, "bingo_meta_goal_reward_receive", card.MetaGoalRequirement);
    }
    transaction.Commit();
    return claimed;
}

GrantedRewards PayOnceEnded(IEvent& event, Model::User& user) {
    GrantedRewards granted;
    // Goals are empty once this has run, so a second call grants nothing.
    if (!BingoGoalEventProgressHandler::ProgressIn(event) || GoalStore::GetAllStoredPlayerBingoGoalEventGoals().empty())
        return granted;
    Com::Tarv::Sqlite::Transaction transaction;
    auto const claimed = ClaimRewards(user);
    for (auto const& goal : claimed.Goals) granted.Append(goal);
    if (claimed.Card) granted.Append(*claimed.Card);
    // The card has to be put aside while its goals exist, since PutCardAside does nothing without
    // them.
    Store::PutCardAside();
    GoalStore::RetireGoals();
    transaction.Commit();
    return granted;
}

}

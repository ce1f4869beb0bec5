/*
 * Pays the prizes of the streak ladder, both after a match and when a streak pass is used. Every
 * payment goes through GrantOne, so the reason and the source of cosmetics are recorded alike.
 * GrantTiersReachedBy pays the premium prize of a new tier only if the track is already unlocked;
 * RedeemVoucher makes up for those reached before that. UnlockPremiumTrack ties the redeeming to a
 * purchase.
 */
#include "events/streaks/GiftBoxStreakRewards.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/RewardKeys.h"
#include "data/local/Transaction.h"
#include "events/LiveDynamicEvent.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"

namespace GiftBoxStreakRewards {
namespace {

constexpr char const* VOUCHER = "premium_win_streak_voucher";

GrantedRewards GrantOne(Model::ItemAmountWithData const& reward, GiftboxStreakEventLadder const& ladder, int rank,
                        bool premium, Model::User& user) {
    auto const event = ladder.DynamicEvent();
    TransactionData reason("event_reward_receive", event ? event->GetLoggingReference() : "");
    reason.Data.SetRank(rank)
        .SetEventClass("giftbox_streak_event")
        .SetMatchId(std::nullopt)
        .SetSegment(ladder.SegmentReference())
        .SetLocation(premium ? "paid" : "free");
    auto granted = user.Grant(reward, reason, true);
    Model::CosmeticItemSources::RememberSource(granted.GrantedItems, ladder.Event().Reference);
    return granted;
}

}

bool SellsVoucher(Model::Purchase const& purchase) {
    return ListExtensions::Exists(purchase.Output, [](auto const& item) {
        return ItemStore::TypeOf(item.ItemReference) == Model::Item::Types::PremiumWinStreakVoucher;
    });
}

GrantedTiers GrantTiersReachedBy(GiftboxStreakMatch const& streak, Model::User& user) {
    GrantedTiers granted;
    auto const& ladder = streak.Ladder();
    // Starts above the old highest tier, which keeps a tier from paying twice: from 2 to 4 pays
    // tiers 3 and 4, while climbing again below the old highest pays nothing.
    for (int index = streak.HighestTierIndexBeforeGame() + 1; index <= ladder.Player().HighestReachedTierIndex;
         ++index) {
        auto const& tier = ladder.Tiers()[index];
        // The entry is made only when something is paid, so an empty map means that no prize was
        // granted.
        if (tier.Reward) granted[index].push_back({GrantOne(*tier.Reward, ladder, index, false, user), false});
        if (tier.PremiumReward && ladder.PremiumTrackUnlocked())
            granted[index].push_back({GrantOne(*tier.PremiumReward, ladder, index, true, user), true});
    }
    return granted;
}

std::optional<GrantedRewards> RedeemVoucher(Model::User& user) {
    auto const ladder = GiftboxStreakEventLadder::ForPlayer();
    // A track that is already unlocked fails here too, so a second voucher is not spent on it.
    if (!ladder || !ladder->EligibleForPremiumTrackPurchase() || user.ItemCount(VOUCHER) < 1 ||
        !ladder->Player().EnrolledInActiveGiftboxStreakEvent())
        return std::nullopt;
    GrantedRewards granted;
    TransactionData const reason("premium_win_streak_consume_voucher", ladder->DynamicEvent()->GetLoggingReference());

    // The spent voucher, the prizes and the unlocked track belong together, so all are written
    // before the one commit.
    Com::Tarv::Sqlite::Transaction transaction;
    user.Consume(VOUCHER, &reason, 1);
    int rank = 0;
    for (auto const& reward : ladder->ClaimablePremiumRewards())
        granted.Append(GrantOne(reward, *ladder, rank++, true, user));
    auto progress = ladder->Player();
    progress.PremiumTrackUnlocked = true;
    Model::PlayerGiftboxStreakEventProgressStore::Write(progress);
    transaction.Commit();
    return granted;
}

// Has to run once the purchase has handed over the voucher, since RedeemVoucher counts what the
// user holds. The update event waits for the commit and is queued even if nothing was redeemed.
void UnlockPremiumTrack(PurchaseGrant& grant) {
    if (!SellsVoucher(grant.Purchase)) return;
    if (auto const paid = RedeemVoucher(*Quizora::User)) grant.Rewards.Append(*paid);
    grant.AfterCommit.push_back(EventManager::Action(EventKeys::PremiumGiftBoxStreakStateUpdated));
}

}

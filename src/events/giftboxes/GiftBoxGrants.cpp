/*
 * Opens gift boxes and random cards as soon as the player gets them, and handles buying and
 * upgrading boxes for hard currency. OpenBoxes and Upgrade let the box draw its contents and pass
 * the draw to GrantDrawn, which grants the items, counts them for goals and shapes the answer for
 * the opening view. Buy pays and grants the box as an item, while RedeemRandomCards draws from a
 * pool and grants directly. Where currency is spent, paying and granting share one transaction, so
 * an early return leaves neither behind.
 */
#include "events/giftboxes/GiftBoxGrants.h"

#include "core/diagnostics/Log.h"
#include "data/local/Transaction.h"
#include "engine/services/Guid.h"
#include "events/IEvent.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCell.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/hooks/LoggingDataHelper.h"
#include "match/records/BetScale.h"
#include "player/User.h"

namespace GiftBoxGrants {

// Boxes and cards are drawn one by one, so a mistyped amount in a row or a message would stop the game.
static int AmountToDraw(std::string const& item, std::int64_t amount) {
    // An amount of 1500 is logged and cut to 1000. Zero and negative amounts pass through, and the
    // callers' loops then draw nothing.
    constexpr int most = 1000;
    if (amount <= most) return Clamped<int>(amount);
    Com::Tarv::Utilities::Log::Exception("GiftBoxGrants",
                                         "Too many to draw at once: " + NumberText(amount) + " " + item);
    return most;
}

static void CountForGoals(GiftBoxRewards const& opened) {
    Utilities::PlayerGoalHelper::RecordGiftBoxOpening(opened);
    PlayerBingoGoalEventGoalProgressUpdater::UpdateOpenGiftboxGoal(opened);
    PlayerAchievementHelper::RecordGiftBoxOpening(opened);
}

// The answer is not what Grant returns but a new object, which holds the granted items as the
// cards of one box, under that box's reference.
GrantedRewards GrantDrawn(Model::User& user, std::string const& giftBoxReference, GetRewardsResult const& drawn,
                          TransactionData data) {
    Com::Tarv::Sqlite::Transaction transaction;
    GrantedRewards const granted = user.Grant(drawn.ItemsToGrant, data);
    Model::GrantedItems cards = granted.GrantedItems;
    // The extra cards are only shown as a possible offer; they are not among the items granted
    // above.
    cards.PotentialExtraGiftBoxCards = drawn.PotentialExtraCards;
    GrantedRewards opened;
    opened.GiftBoxRewards.AddRewards(giftBoxReference, {cards});
    // Goals are counted before the commit, so that progress and items are saved together.
    CountForGoals(opened.GiftBoxRewards);
    transaction.Commit();
    return opened;
}

// Writes into the data of the grant: the caller's record gets the box's reference, if it has none,
// and the box_id of the last box opened.
GrantedRewards OpenBoxes(Model::User& user, Model::ItemGrant& grant) {
    auto const box = GiftBoxStore::Get(grant.Reference);
    if (!box) throw InvalidOperation("The item " + grant.Reference + " has no gift box.");
    // Takes the place of missing data, so that the code below can write to the cause in either
    // case.
    TransactionData unlogged;
    TransactionData& cause = grant.Data ? *grant.Data : unlogged;
    if (!cause.Data.Contains("giftbox")) cause.Data.SetGiftbox(box->Reference);
    TransactionData contents(BOX_REWARD, cause.Source);
    contents.Data.SetGiftbox(box->Reference).SetStock(cause.Data.SafeGetString("stock"));

    GrantedRewards opened;
    for (int number = 0, count = AmountToDraw(grant.Reference, grant.Quantity); number < count; ++number) {
        auto const drawn = box->GetRewardsAndRecordBoxOpened(StageUnlockHelper::GetUserLastUnlockedStageIndex(),
                                                             GiftBoxHelper::GetDefaultBoxLevel(user.Level), user.Level,
                                                             cause.EventName == "gift_box_purchase");
        if (drawn.ItemsToGrant.BaseItemAmounts.empty())
            throw InvalidOperation("The gift box " + box->Reference + " holds nothing.");
        // The first box keeps a box_id that the cause brought along, and each further one gets its
        // own. With three boxes, the record logged after the loop carries the id of the third.
        if (number > 0 || !cause.Data.Contains("box_id")) cause.Data.SetBoxId(Guid::New());
        contents.Data.SetBoxId(cause.Data.GetString("box_id"));
        opened.Append(GrantDrawn(user, box->Reference, drawn, contents));
    }
    LoggingDataHelper::RecordGiftboxTransaction(cause);
    return opened;
}

GrantedRewards RedeemRandomCards(Model::User& user, Model::ItemAmountWithData const& cards, TransactionData& data) {
    auto const pools =
        RandomCardRewardPoolsStore::Find([&](auto const& row) { return row.ItemReference == cards.ItemReference; });
    // A card without a row of its own draws from the default pool.
    auto const pool = pools ? GiftBoxHelper::PoolWithId(pools->GiftBoxRewardPoolId) : GiftBoxHelper::Pool();
    int const stageIndex = StageUnlockHelper::GetUserLastUnlockedStageIndex();

    GrantedRewards redeemed(cards.ItemAmount());
    for (int number = 0, count = AmountToDraw(cards.ItemReference, cards.Amount()); number < count; ++number) {
        // Filtered again for each card, since the one granted just before may have brought an
        // expert to the highest level.
        auto const candidates = GiftBoxHelper::FilterRewardPoolAsSingleStep(pool, stageIndex);
        if (candidates.empty()) throw InvalidOperation("The card " + cards.ItemReference + " can turn into nothing.");
        auto const reward = GiftBoxHelper::ChooseRandomReward(candidates, Torvick::Rand()).Reward;
        user.Grant(reward, data, true);
        redeemed.RandomCardRewards.AddRewards(cards.ItemReference, {Model::GrantedItems(reward.ItemAmount())});
    }
    return redeemed;
}

bool TutorialGivesShopBox() {
    return FTUEManager::IsActive("ftue_lobby_gacha") || FTUEManager::IsActive("ftue_lobby_gacha_v2");
}

// Answers nothing when the player cannot pay. In the tutorial the box asked for is replaced by the
// free one, at a cost of 0.
std::optional<GrantedRewards> Buy(Model::User& user, Model::GiftBox const& box, std::string const& location) {
    bool const onTheHouse = TutorialGivesShopBox();
    std::string const reference = onTheHouse ? "ftue_shop_bronze" : box.Reference;
    int const cost = onTheHouse ? 0 : box.HardCurrencyCost;
    if (!user.CanAfford(ItemStore::HARD_CURRENCY, cost)) return std::nullopt;
    EventData facts;
    // The spending and the purchase carry the same box_id, so the two records can be matched.
    TransactionData const spend("convert_to_gift_box", reference, facts.SetBoxId(Guid::New()));
    TransactionData purchase("gift_box_purchase", "store", facts.SetLocation(location));

    Com::Tarv::Sqlite::Transaction transaction;
    if (!user.Consume(ItemStore::HARD_CURRENCY, &spend, cost)) return std::nullopt;
    GrantedRewards opened = user.UnsafeGrant(reference, &purchase, 1, true);
    transaction.Commit();
    return opened;
}

std::optional<GrantedRewards> Upgrade(Model::User& user, GiftboxUpgradeModalData const& offer) {
    auto const won = GiftBoxStore::Get(offer.AwardedGiftbox);
    auto const better = won ? won->UpgradeResult() : nullptr;
    auto const& cell = offer.AffectedGiftboxCell;
    // A better box exists only if the won one was found, so its cost can be read at the end of
    // this test. An offer without a cell is fine, but a cell that is already empty means that
    // there is no box left to give up.
    if (!better || (cell && cell->IsEmpty()) || !user.CanAfford(ItemStore::HARD_CURRENCY, won->UpgradeCost))
        return std::nullopt;

    EventData facts;
    facts.SetGiftbox(better->Reference).SetBoxId(offer.MatchId);
    if (offer.Bet) facts.SetStock(NumberText(offer.Bet->BetIndex));
    auto const stage = StageStore::Get(offer.StageRef);
    auto const event = stage ? stage->RelatedStageEvent() : nullptr;
    TransactionData spend("gift_box_upgrade_spend", offer.StageRef, facts);
    if (event) spend.Data.SetEventReference(event->GetLoggingReference()).SetEventClass(event->GetLoggingClass());
    TransactionData const receive(BOX_REWARD, offer.StageRef,
                                  facts.SetLocation(offer.Location).SetMatchId(offer.MatchId));

    Com::Tarv::Sqlite::Transaction transaction;
    if (!user.Consume(ItemStore::HARD_CURRENCY, &spend, won->UpgradeCost)) return std::nullopt;
    // Seeded by the match, so trying again for the same match does not roll different cards.
    auto const drawn =
        better->GetRewardsAndRecordBoxOpened(offer.GetBoxStageIndex(user.Level), offer.GetBoxLevel(user.Level),
                                             user.Level, offer.CollectionEvents, GiftBoxHelper::SeedOf(offer.MatchId));
    GrantedRewards opened = GrantDrawn(user, better->Reference, drawn, receive);
    // A box that found a slot has been counted for the goals already, for bingo from silver on.
    if (cell)
        cell->ForceEmptyCell();
    else
        Utilities::PlayerGoalHelper::RecordWinGiftBox(better->Reference);
    // A won box below silver was not counted for bingo when it took its slot, so the better box is
    // reported now. One from silver on was counted then, and reporting it again would count one
    // win twice.
    if (!cell || !PlayerBingoGoalEventGoalProgressUpdater::IsSilverOrBetter(won->Reference))
        PlayerBingoGoalEventGoalProgressUpdater::UpdateWinSilverBoxGoal(better->Reference);
    transaction.Commit();
    // Logged after the commit, so a failed upgrade leaves no record of a received box.
    LoggingDataHelper::RecordGiftboxTransaction(receive, event);
    return opened;
}

}

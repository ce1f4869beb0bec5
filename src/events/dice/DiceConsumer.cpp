/*
 * Turns the dice a player holds into points and rewards in a single pass. ConsumeAllUserDice
 * serves a running event and PayOnceEnded one that has expired; both hand over to RollAll, which
 * rolls, spends the dice, grants the tiers passed and saves the progress in one transaction.
 * ConsumeDiceAndShowRollModal settles everything first and then asks for the dialog with the
 * finished result. DiscardLeftovers spends dice without rolling them.
 */
#include "events/dice/DiceConsumer.h"

#include "app/Quizora.h"
#include "core/chance/Random.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/numbers/Numbers.h"
#include "core/scheduling/AfterReturn.h"
#include "data/local/Transaction.h"
#include "events/LiveDynamicEvent.h"
#include "events/dice/DicePayloads.h"
#include "events/dice/PlayerDiceEvent.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"

namespace DiceConsumer {
namespace {

TransactionData ReasonToRoll(char const* name, std::string const& source, std::int64_t dice) {
    return TransactionData(
        name, source,
        EventData().SetEventClass("dice_event").SetTime(1).SetAmountBeforeEvent(0).SetTier(Clamped<int>(dice)));
}

// Caps the points at what was missing when the rolling began. With 10 points a pip, 80 points made
// and a path of 100, a roll of 5 brings 20 and not 50.
Progression RollOnce(Model::PlayerDiceEvent const& player) {
    int const roll = Torvick::Rand().Next(Model::DiceEvent::MIN_ROLL, Model::DiceEvent::MAX_ROLL);
    return {roll, std::min(roll * player.AssociatedDiceEvent->RollToPointScale,
                           player.AssociatedDiceEventMaxProgress() - player.RewardClaimProgress)};
}

// Grants each tier above the old progress and up to the new one. From 20 with 30 more points,
// tiers at 30 and 50 are paid, while one at 20 was paid before. It needs the progress as it was
// before the rolls.
void GrantPlayerDiceRewards(Model::User& user, Model::PlayerDiceEvent const& player, int progress,
                            ConsumptionResult& result) {
    auto const& event = *player.AssociatedDiceEvent;
    auto const ordered = event.OrderedRewards();
    for (std::size_t position = 0; position < ordered.size(); ++position) {
        auto const& tier = ordered[position];
        if (tier.PointsThreshold <= player.RewardClaimProgress ||
            tier.PointsThreshold > player.RewardClaimProgress + progress)
            continue;
        TransactionData reason("dice_reward_receive", event.Reference,
                               EventData().SetTier(tier.PointsThreshold).SetRewardTier(static_cast<int>(position)));
        auto const granted = user.Grant(tier.Rewards, reason, true);
        Model::CosmeticItemSources::RememberSource(granted.GrantedItems, event.Reference);
        result.GrantedRewards[tier.PointsThreshold].Append(granted);
    }
}

// Takes the player by value, because the progress changes here while the caller's copy keeps its
// old state.
ConsumptionResult RollAll(Model::User& user, Model::PlayerDiceEvent player) {
    ConsumptionResult result{.StartingProgress = player.RewardClaimProgress};
    auto const dice = user.ItemCount(ItemStore::DICE);
    if (dice <= 0) return result;
    bool const wasAtMax = player.IsAtMaxProgress();

    Com::Tarv::Sqlite::Transaction transaction;
    int total = 0;
    // At the end of the path no die is rolled, yet the dice are still spent below.
    for (auto left = dice; left > 0 && !wasAtMax; --left) {
        result.Progressions.push_back(RollOnce(player));
        total += result.Progressions.back().ProgressMade;
    }
    auto reason = ReasonToRoll("event_add_pts", player.AssociatedDiceEvent->Reference, dice);
    reason.Data.SetAmountBeforeEvent(player.RewardClaimProgress).SetQuantity(total);
    user.Consume(ItemStore::DICE, &reason, dice);
    GrantPlayerDiceRewards(user, player, total, result);
    // Has to follow the grant, which reads the old progress. The clamp is needed because each roll
    // is capped on its own, so several together can pass the end.
    player.RewardClaimProgress =
        std::clamp(player.RewardClaimProgress + total, 0, player.AssociatedDiceEventMaxProgress());
    PlayerDiceEventStore::Write(player);
    transaction.Commit();
    // Fires after the commit, and only for the roll that reaches the end, not for a player who was
    // there already.
    if (!wasAtMax && player.IsAtMaxProgress()) EventManager::Trigger(EventKeys::DiceEventProgressCompleted);
    return result;
}

}

ConsumptionResult ConsumeAllUserDice(Model::User& user) {
    auto const player = PlayerDiceEventStore::Running();
    return player ? RollAll(user, *player) : ConsumptionResult();
}

void ConsumeDiceAndShowRollModal(Model::User& user, Callback onComplete) {
    // Waits until the player is back, then looks the user up again, since the reference passed in
    // may no longer hold by then.
    if (!PlayerIsBack())
        return AfterReturn(Quizora::Owner(), [onComplete = std::move(onComplete)] {
            if (Quizora::User) ConsumeDiceAndShowRollModal(*Quizora::User, onComplete);
        });
    auto const player = PlayerDiceEventStore::Running();
    auto const result = ConsumeAllUserDice(user);
    if (result.Progressions.empty()) return void(SafeInvoke(onComplete));
    // Progressions exist only if an event was running, so player has a value here.
    EventManager::Trigger(
        EventKeys::ShowDiceRollModal,
        {.DiceEvent = player->AssociatedDiceEvent, .Result = result, .OnComplete = std::move(onComplete)});
}

// EnrolledInThisRun comes first because it makes sure that the live event exists before IsExpired
// is asked.
bool AreOwed(Model::PlayerDiceEvent const& player, Model::User const& user) {
    return player.EnrolledInThisRun() && player.DynamicEvent()->IsExpired() && !player.IsAtMaxProgress() &&
           user.ItemCount(ItemStore::DICE) > 0;
}

GrantedRewards PayOnceEnded(IEvent& event, Model::User& user) {
    GrantedRewards granted;
    auto const player = PlayerDiceEventStore::LastRecorded();
    // The record may belong to another event than the one being paid out; that one then gets
    // nothing.
    if (!player || player->AssociatedDiceEvent->DynamicEventReference != event.Reference() || !AreOwed(*player, user))
        return granted;
    // Merges the tiers into one sum, as no dialog replays the rolls here.
    for (auto const& [tier, rewards] : RollAll(user, *player).GrantedRewards) granted.Append(rewards);
    return granted;
}

void DiscardLeftovers(Model::User& user) {
    auto const dice = user.ItemCount(ItemStore::DICE);
    if (dice <= 0) return;
    auto const reason = ReasonToRoll("dice_event_leftovers", "", dice);
    user.Consume(ItemStore::DICE, &reason, dice);
}

}

/*
 * Chooses the benefit to praise, shows its message and handles the bonus promised with it. A
 * message must be enabled on the membership that is on sale, the player must be able to buy, and
 * the cooldowns must be over. Completed actions and showings are recorded per benefit and decide
 * when the next message is due. A promised bonus is stored under its purchase when the purchase
 * begins, and is taken from there when the purchase is granted.
 */
#include "shop/vip/VIPTargetedMessagingHelper.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"
#include "services/language/records/Translation.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/vip/PlayerVIPTargetedMessagingTracker.h"
#include "shop/vip/VIPHelper.h"

namespace VIPTargetedMessagingHelper {
namespace {

namespace Tracker = Model::PlayerVIPTargetedMessagingTracker;
using Benefit = std::shared_ptr<Model::VIPBenefit const>;

// Of the membership that is on sale.
Model::VIPBenefits BenefitsWithMessage(Types type) {
    auto const product = VIPPurchaseData::ForPaidProduct(VIPHelper::GetSimpleVIPPurchase()).VipProduct;
    auto const tier = product && ABEnabled() ? product->VIPTier() : nullptr;
    if (!tier) return {};
    // What passes this filter has TargetedMessagingData, and the functions below dereference it on
    // that ground.
    return ListExtensions::Filter(tier->Benefits(), [&](Benefit const& benefit) {
        return benefit->Type == type && benefit->TargetedMessagingData && benefit->TargetedMessagingData->Enabled;
    });
}

// A message never shown is ready at once. Later ones need both the time and the actions: with a
// cooldown of 1440 minutes and 3 actions, two days with only 2 actions are not enough.
bool HasRested(Benefit const& benefit) {
    DateTime const shown = Tracker::GetMessageLastShownTimeForBenefit(benefit->Reference);
    if (shown == DateTime()) return true;
    auto const& message = *benefit->TargetedMessagingData;
    return shown + std::chrono::minutes(message.CooldownMins) < QzoSystemTime::Now() &&
           Tracker::GetNumActionsCompletedForBenefitSinceMessageLastShown(benefit->Reference) >=
               message.CooldownActionsCompleted;
}

Model::VIPBenefits EligibleBenefits(Types type) {
    // A due renewal silences the targeted messages, as it does the ordinary upsell, so the player
    // does not meet competing offers.
    if (!VIPHelper::ShouldShowVIPPurchaseInStore() || VIPHelper::ShouldShowVIPRenewPrompt() ||
        !VIPHelper::GlobalUpsellCooldownHasPassed())
        return {};
    return ListExtensions::Filter(BenefitsWithMessage(type), HasRested);
}

void RecordActionCompleteForBenefitType(Types type) {
    // Takes the benefits with a message, not the eligible ones, since the actions completed during
    // a cooldown are those that help to end it.
    for (auto const& benefit : BenefitsWithMessage(type)) Tracker::RecordActionCompleteForBenefit(benefit->Reference);
}

bool PromisesBonus(Benefit const& benefit) {
    return benefit->TargetedMessagingData->ApplyRetroactively && !DebugDisableAllRetroactiveBonuses;
}

// The key holds nothing but the purchase reference, so the grant can find the promise again from
// its purchase. A newer promise for the same purchase replaces the older.
std::string PromiseFor(Model::Purchase const& purchase) { return "vip.promised_bonus." + purchase.Reference; }

std::int64_t CoinsIn(std::vector<Model::ItemAmountWithData> const& items) {
    // Summed in 64 bits, so that adding several amounts does not overflow; a caller that needs an
    // int clamps the sum.
    std::int64_t coins = 0;
    for (auto const& item : items)
        if (item.ItemReference == ItemStore::SOFT_CURRENCY) coins += item.Amount();
    return coins;
}

}

bool ABEnabled() { return ABTests::IsActive(ABTests::VIP_TARGETED_MODALS) && ABTests::IsActive(ABTests::VIP); }

bool EligibleToShowTargetedMessageForBenefitType(Types type) { return !EligibleBenefits(type).empty(); }

bool EligibleForRetroactiveBonusForBenefitType(Types type) {
    return std::ranges::any_of(EligibleBenefits(type), PromisesBonus);
}

void ShowTargetedMessageModalForBenefitType(Types type, Callback const& onComplete, VipRetroactiveBonus const& bonus) {
    // Eligibility is asked again here, because the caller may have queued the message earlier and
    // the answer may have changed since. Of several benefits the first is shown.
    auto const benefit = ListExtensions::First(EligibleBenefits(type));
    if (!benefit) return void(SafeInvoke(onComplete));
    // An amount of zero or less is dropped, so the message is shown without promising an empty
    // bonus.
    bool const withBonus = PromisesBonus(benefit) && bonus.Amount.Amount() > 0;
    EventManager::Trigger(
        EventKeys::ShowVipTargetedMessageModal,
        {.TargetedBenefit = benefit,
         .VipPurchaseData = VIPPurchaseData::ForPaidProduct(VIPHelper::GetSimpleVIPPurchase()),
         .OptionalRetroactiveBonus = withBonus ? std::make_shared<VipRetroactiveBonus const>(bonus) : nullptr,
         .OnShown = [type] { RecordMessageShownForBenefitType(type); },
         .OnPurchaseSuccess = onComplete,
         .OnPurchaseFailure = onComplete,
         .OnCancel = onComplete});
}

void ShowTargetedMessageModalForBonusCoinsInShopIfApplicable(Model::Purchase const& purchase) {
    auto const benefit = ListExtensions::First(EligibleBenefits(Types::BonusCoinsFromShop));
    if (!benefit || purchase.IsLTO || CoinsIn(purchase.GetFinalOutput()) == 0) return;
    // The coins that this benefit would have added to the purchase just made; they become the
    // bonus for joining now.
    auto const coins = Clamped<int>(CoinsIn(purchase.GetVIPBonusComponentOfOutput(benefit.get())));
    ShowTargetedMessageModalForBenefitType(Types::BonusCoinsFromShop, {}, {{ItemStore::SOFT_CURRENCY, coins}});
}

void RecordGamePlayed() { RecordActionCompleteForBenefitType(Types::MilestoneAtSilverBox); }

void RecordCoinPurchaseMade(PurchaseGrant& grant) {
    if (!grant.Payment && CoinsIn(grant.Purchase.Output) > 0)
        RecordActionCompleteForBenefitType(Types::BonusCoinsFromShop);
}

void RecordMessageShownForBenefitType(Types type) {
    // Restarts the cooldown of each enabled message of the type, not just of the one that was
    // shown, so a sibling does not follow right after it.
    for (auto const& benefit : BenefitsWithMessage(type))
        Tracker::RecordTargetedMessageShownForBenefit(benefit->Reference, QzoSystemTime::Now());
}

void PromiseRetroactiveBonus(Model::Purchase const& purchase, VipRetroactiveBonus const* bonus) {
    UserDataStore::Delete(PromiseFor(purchase));
    if (bonus) UserDataStore::Set(PromiseFor(purchase), JsonSerializable::Serialize(*bonus));
}

void GrantRetroactiveBonus(PurchaseGrant& grant) {
    std::string const promise = PromiseFor(grant.Purchase);
    auto const bonus = JsonPayload::Parse<VipRetroactiveBonus>(UserDataStore::GetString(promise, ""));
    if (!bonus) return;
    // Removed before the coins are granted, so a second grant of the same purchase finds no
    // promise and does not pay twice.
    UserDataStore::Delete(promise);
    TransactionData reason("vip_bonus_reward",
                           VIPPurchaseData::ForPaidProduct(grant.Request.Purchase).ProductNameForLogging());
    reason.Data.SetLocation("key_moment_modal");
    if (!bonus->StageRef.empty()) reason.Data.SetStage(bonus->StageRef);
    if (!bonus->MatchId.empty()) reason.Data.SetMatchId(bonus->MatchId);
    auto const granted = Quizora::User->Grant(bonus->Amount, reason, true);
    // The coins are already granted at this point and the modal only presents them. The rewards
    // are captured by value, since the step runs after this function has returned.
    grant.AfterReveal.push_back([granted](Callback onComplete) {
        EventManager::Trigger(EventKeys::ShowItemClaimModal,
                              {.Title = TranslationStore::GetText(
                                   "vip.targeted_messaging.retroactive_bonus_grant.item_claim_modal.title"),
                               .GrantedRewards = granted,
                               .OnComplete = std::move(onComplete)});
    });
}

}

/*
 * Decides from the clock, the settings, the AB test and the stored record whether a membership
 * runs, what may be bought and when it may be suggested. Questions about active benefits pass
 * through one check, which also notes a change and announces it. Redeeming a product moves the end
 * time inside a transaction and announces it afterwards. The functions for shown prompts write the
 * times that the cooldown rules read.
 */
#include "shop/vip/VIPHelper.h"

#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "player/User.h"
#include "shop/MissingRow.h"
#include "shop/records/VIPBenefit.h"
#include "shop/store/StorePurchaseData.h"
#include "shop/vip/PlayerVIPTargetedMessagingTracker.h"
#include "shop/vip/PlayerVIPTracker.h"
#include "shop/vip/VIPTargetedMessagingHelper.h"

namespace VIPHelper {
namespace {

using Model::Settings;

// Loads first, so that callers use the result without a null check. The activity check below takes
// Instance() alone instead, and answers false while there is no record.
std::shared_ptr<Model::PlayerVIPTracker> Membership() {
    Model::PlayerVIPTracker::Load();
    return Model::PlayerVIPTracker::Instance();
}

bool IsRunning(Model::PlayerVIPTracker const& record) {
    // The end itself no longer belongs to the membership. ShouldShowVIPPurchaseInStore uses >= on
    // the same time, so the sale opens at the moment the membership stops.
    return !record.CurrentTierRef().empty() && QzoSystemTime::Now() < record.VipEndTime();
}

}

bool CheckIfVipIsActiveAndUpdateExpiryTracking() {
    auto const record = Model::PlayerVIPTracker::Instance();
    // Returns before anything is written, so a question asked too early is not mistaken for a
    // lapse.
    if (!record || !SettingsStore::Loaded()) return false;
    bool const offered = ABTests::IsActive(ABTests::VIP);
    bool const active =
        offered && (QzoSystemTime::HasServerTime() || AllowVIPPerksWhileOffline()) && IsRunning(*record);
    // With the AB test off the player counts as no member, but this is not treated as a change: no
    // renewal becomes due and no event is raised.
    bool const changed = offered && active != record->VipWasActiveUponLastCheck();
    // Missing server time can also lead here when offline perks are not allowed. The renewal
    // prompt still waits, because ShouldShowVIPRenewPrompt also requires that the end time has
    // passed.
    if (changed && !active) record->SetVipTimeHasExpiredAndRenewModalNotShown(true);
    // Stored before the event, so a subscriber that asks again finds no change and does not raise
    // the event a second time.
    record->SetVipWasActiveUponLastCheck(active);
    if (changed) EventManager::Trigger(EventKeys::OnVipStatusChanged, active);
    return active;
}

VIPTierStore::Row GetCurrentVIPTier() {
    if (!CheckIfVipIsActiveAndUpdateExpiryTracking() || !VIPTierStore::Loaded()) return nullptr;
    auto tier = VIPTierStore::Get(Membership()->CurrentTierRef());
    if (!tier) LogMissingRow("VIP tier", Membership()->CurrentTierRef());
    return tier;
}

Model::VIPBenefits GetActiveBenefits() {
    auto const tier = GetCurrentVIPTier();
    return tier ? tier->Benefits() : Model::VIPBenefits();
}

std::optional<DateTime> GetVipEndTime() {
    if (!CheckIfVipIsActiveAndUpdateExpiryTracking()) return std::nullopt;
    return Membership()->VipEndTime();
}

PurchaseStore::Row GetSimpleVIPPurchase() {
    return PurchaseStore::Get(
        SettingsStore::GetString(Settings::VIP_SIMPLE_VIP_PAID_PRODUCT_PURCHASE_REFERENCE).value_or(""));
}

VIPProductStore::Row GetSimpleVIPFreeTrialProduct() {
    return VIPProductStore::Get(
        SettingsStore::GetString(Settings::VIP_SIMPLE_VIP_FREE_TRIAL_PRODUCT_VIP_PRODUCT_REFERENCE).value_or(""));
}

bool VIPPurchaseEnabledViaSetting() { return SettingsStore::GetBool(Settings::VIP_VIP_PURCHASE_ENABLED); }

bool AllowVIPPerksWhileOffline() { return SettingsStore::GetBool(Settings::VIP_ALLOW_PERKS_WHILE_OFFLINE); }

bool EligibleToPurchaseVIPTime() {
    // A missing purchase needs no test of its own: ForPaidProduct accepts null and then returns no
    // product.
    return ABTests::IsActive(ABTests::VIP) && VIPPurchaseEnabledViaSetting() &&
           VIPPurchaseData::ForPaidProduct(GetSimpleVIPPurchase()).VipProduct && QzoSystemTime::HasServerTime();
}

// The trial is open only while the paid membership could be bought too, so a running membership
// rules it out. RedeemVipProduct asks this again before it grants a trial.
bool EligibleForFreeTrial() {
    return SettingsStore::GetBool(Settings::VIP_FREE_TRIAL_AVAILABLE) && ShouldShowVIPPurchaseInStore() &&
           GetSimpleVIPFreeTrialProduct() && !Membership()->FreeTrialUsed() &&
           !Membership()->PlayerHasPurchasedVipInLifetime();
}

bool ShouldShowVIPPurchaseInStore() {
    return EligibleToPurchaseVIPTime() && QzoSystemTime::Now() >= Membership()->VipEndTime();
}

bool ShouldShowAdFreePerkBannerInStore() {
    if (!SettingsStore::GetBool(Settings::VIP_STORE_LTO_SECTION_AD_FREE_BANNER) || !ShouldShowVIPPurchaseInStore())
        return false;
    // VipProduct is not null here, since ShouldShowVIPPurchaseInStore has just required it.
    auto const tier = VIPPurchaseData::ForPaidProduct(GetSimpleVIPPurchase()).VipProduct->VIPTier();
    auto const removesAds = [](auto const& benefit) { return benefit->Type == Model::VIPBenefit::Types::RemoveAds; };
    return tier && std::ranges::any_of(tier->Benefits(), removesAds);
}

void BeginVipIapPurchaseFlow(PurchaseStore::Row purchase, std::string loggingLocation,
                             std::shared_ptr<VipRetroactiveBonus const> bonus) {
    // Must come first, because the next statement moves the purchase away. It is called without a
    // bonus as well, which clears what was promised for this purchase earlier.
    VIPTargetedMessagingHelper::PromiseRetroactiveBonus(*purchase, bonus.get());
    EventManager::Trigger(EventKeys::StorePurchaseRequest,
                          {.Purchase = std::move(purchase), .LoggingLocation = std::move(loggingLocation)});
}

bool RedeemVipProduct(Model::VIPProduct const& product, Callback const& onComplete) {
    if (product.IsFreeTrial && !EligibleForFreeTrial()) return false;
    auto const record = Membership();
    // Groups the writes, so that a used trial or a purchase is stored together with the time it
    // gave.
    Com::Tarv::Sqlite::Transaction transaction;
    product.IsFreeTrial ? record->SetFreeTrialUsed() : record->SetPlayerPurchasedVip();
    record->SetVipTimeHasExpiredAndRenewModalNotShown(false);
    // Makes the next check find no change; otherwise it would announce the same start again after
    // the event below.
    record->SetVipWasActiveUponLastCheck(true);
    // Time that is left is kept: with 5 days remaining, a product of 30 days moves the end to 35
    // days ahead. After a lapse the old end is the smaller value, and the count starts at
    // BeginningOfPurchase().
    record->SetCurrentVipTier(product.VipTierReference,
                              std::max(BeginningOfPurchase(), record->VipEndTime()) + product.Duration());
    transaction.Commit();
    // Raised only after the commit, so that subscribers who query the membership meet the finished
    // state.
    EventManager::Trigger(EventKeys::OnVipStatusChanged, true);
    SafeInvoke(onComplete);
    return true;
}

GrantedRewards RedeemReward(Model::ItemAmountWithData const& reward) {
    auto const& named = reward.VipProductReferenceIfApplicable;
    // A reward that names no product means the one sold by the simple purchase.
    auto const product = named.empty() ? VIPPurchaseData::ForPaidProduct(GetSimpleVIPPurchase()).VipProduct
                                       : VIPProductStore::Get(named);
    // A payment must not count as delivered when there is nothing to deliver.
    if (!product) throw KeyNotFound("There is no VIP product \"" + named + "\"");
    // Each pass extends the end left by the one before, so an amount of 3 with a 30-day product
    // adds 90 days. A free trial stops after the first pass, as it is used by then. The result
    // reports the passes that succeeded, not the amount asked for.
    int redeemed = 0;
    while (redeemed < reward.Amount() && RedeemVipProduct(*product)) ++redeemed;
    return redeemed ? GrantedRewards(Model::ItemAmount{ItemStore::VIP_PRODUCT, redeemed}) : GrantedRewards();
}

TimeSpan UpsellRetriggerTime() {
    return std::chrono::minutes(SettingsStore::GetInt(Settings::VIP_UPSELL_RETRIGGER_TIME_MINUTES));
}

bool GlobalUpsellCooldownHasPassed() {
    std::chrono::minutes const cooldown(SettingsStore::GetInt(Settings::GLOBAL_VIP_UPSELL_COOLDOWN_MINS));
    return QzoSystemTime::Now() - Model::PlayerVIPTargetedMessagingTracker::LastUpsellOrTargetedMessagingShownTime() >
           cooldown;
}

bool ShouldShowVIPRenewPrompt() {
    // Called for its effect, not its answer: a lapse noticed only now sets the flag that the next
    // line reads.
    CheckIfVipIsActiveAndUpdateExpiryTracking();
    return ShouldShowVIPPurchaseInStore() && Membership()->VipTimeHasExpiredAndRenewModalNotShown();
}

// A renewal that is due goes before the ordinary upsell. Two waits must both be over: the global
// one, shared with the targeted messages, and the one since the last upsell.
bool ShouldUpsellVIPPurchase(Model::User const* user) {
    return user && ShouldShowVIPPurchaseInStore() && user->Level >= SettingsStore::GetInt(Settings::AD_MIN_LEVEL) &&
           !ShouldShowVIPRenewPrompt() && GlobalUpsellCooldownHasPassed() &&
           QzoSystemTime::Now() - Membership()->LastUpsellShownTime() > UpsellRetriggerTime();
}

bool ShouldUpsellVIPPurchaseOnGameEnd(Model::User const* user) {
    return !Membership()->UpsellShownAtLeastOnce() && ShouldUpsellVIPPurchase(user);
}

void OnUpsellPromptShown() {
    // One reading of the clock serves both trackers: the first feeds the upsell's own wait, the
    // second the global cooldown.
    DateTime const now = QzoSystemTime::Now();
    Membership()->UpdateUpsellShownTracking(now);
    Model::PlayerVIPTargetedMessagingTracker::RecordVIPUpsellModalShown(now);
}

void OnRenewPromptShown() {
    Membership()->SetVipTimeHasExpiredAndRenewModalNotShown(false);
    // A renewal prompt counts as an upsell too, so both waits start again.
    OnUpsellPromptShown();
}

void DebugResetEverything() {
    Membership()->Reset();
    Model::PlayerVIPTargetedMessagingTracker::Reset();
}

}

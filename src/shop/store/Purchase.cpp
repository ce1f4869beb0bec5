/*
 * Works out what a purchase costs this player and what it gives. Each stated output runs through
 * the same steps: an alternative if the player can't earn more of it, then the soft currency scale
 * with its VIP share, then the first-time multiplier. The public getters differ in which bonuses
 * they let in, and SettleOutput runs the steps twice to split off the VIP part. Prices in soft
 * currency grow with the scaling index, while others stay as stated. The end of the file resolves
 * the purchases of a collection and totals what a producer gives over its lifetime.
 */
#include "shop/records/Purchase.h"

#include "core/collections/ListExtensions.h"
#include "core/texts/StringExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "rewards/RewardScaler.h"
#include "rewards/records/Item.h"
#include "services/language/records/Translation.h"
#include "shop/MissingRow.h"
#include "shop/records/ItemProducer.h"
#include "shop/records/VIPBenefit.h"
#include "shop/store/FirstPurchaseBonusEligibilityManager.h"

namespace Model {
namespace {

enum class FirstTimeBonus { Left, Included };

// The entry is a copy, so the catalogue row stays as it is. The first-time multiplier comes second
// and therefore also scales the VIP share.
ItemAmountWithData WithBonuses(Purchase const& purchase, ItemAmountWithData entry, float vipBonusScale,
                               FirstTimeBonus firstTime) {
    // The VIP scale is used nowhere else in here: for other items, or while the test is inactive,
    // the result has no VIP part.
    if (entry.ItemReference == ItemStore::SOFT_CURRENCY && ABTests::IsActive(ABTests::SCALE_PURCHASE_SOFT_CURRENCY))
        entry = entry.ScaleRewardsForPurchase(purchase.GetSoftCurrencyScaleWithBonuses(vipBonusScale));
    if (firstTime == FirstTimeBonus::Included && purchase.EligibleForFirstPurchaseBonus())
        entry = entry.WithScaledAmount([&](std::string const&) { return purchase.FirstPurchaseMultiplier; });
    return entry;
}

// Gives one entry for each stated one, in the same order, so the first remains the main item.
std::vector<ItemAmountWithData> OutputOf(Purchase const& purchase, float vipBonusScale, FirstTimeBonus firstTime) {
    std::vector<ItemAmountWithData> output;
    for (auto const& entry : purchase.Output)
        output.push_back(WithBonuses(purchase, entry.ReplaceWithAltIfCannotEarnMore(), vipBonusScale, firstTime));
    return output;
}

}

std::string Purchase::ProductName() const { return TranslationStore::GetText(ProductNameReference); }

std::string Purchase::StoreReference() const {
    // Taking the larger length keeps the unsigned subtraction below from wrapping around. With a
    // minimum of 4, "27" would become "0027", and a longer reference stays whole.
    std::size_t const length = std::max<std::size_t>(MIN_STORE_REF_LENGTH, UnfixedStoreReference.size());
    return std::string(length - UnfixedStoreReference.size(), '0') + UnfixedStoreReference;
}

bool Purchase::InAppPurchase() const { return InputItem == ItemStore::IAP; }

bool Purchase::DisablesAds() const {
    return InAppPurchase() && GetInputQuantity() >= SettingsStore::GetInt(Settings::MIN_IAP_FOR_AD_FREE) &&
           ABTests::IsInactive(ABTests::VIP);
}

StoreBadgeType Purchase::BadgeTypeEnum() const { return StringExtensions::ParseEnum<StoreBadgeType>(BadgeType); }

// The multiplier is tested first, so the manager is not asked about purchases that have no bonus.
bool Purchase::EligibleForFirstPurchaseBonus() const {
    return FirstPurchaseMultiplier > 0 &&
           FirstPurchaseBonusEligibilityManager::Instance().GetEligibilityForBonus(Reference);
}

// With a multiplier of 2, "pack" is logged as "pack_2x" while the bonus is open and as "pack"
// otherwise, so one purchase can appear under two names.
std::string Purchase::LoggingReference() const {
    return EligibleForFirstPurchaseBonus() ? Format("{0}_{1}x", {Reference, FirstPurchaseMultiplier}) : Reference;
}

int Purchase::GetInputQuantity() const {
    if (InputItem != ItemStore::SOFT_CURRENCY) return InputQuantityRaw;
    // Dividing by zero would make the exponent useless, so the stated price is used and the row
    // reported.
    if (InputQuantityAsMultipleOfHUS <= 0) {
        LogMissingRow("divider for the price of", Reference);
        return InputQuantityRaw;
    }
    auto const index = static_cast<float>(RewardScaler::GetDefaultCurrencyScalingIndex());
    // The price doubles whenever the index rises by the divider: a stated 1000 with divider 10
    // costs 4000 at index 20.
    float const price = std::exp2(index / InputQuantityAsMultipleOfHUS) * static_cast<float>(InputQuantityRaw);
    // Rounds to the nearest multiple, halves to the even one. Were the multiple 50, 1130 would
    // give 22.6, then 23, then 1150. The product is taken in double because a float can't hold
    // every large int.
    return ToInteger<int>(double{RoundHalfToEven(price / SOFT_CURRENCY_MULTIPLE)} * SOFT_CURRENCY_MULTIPLE);
}

std::vector<ItemAmountWithData> Purchase::GetFinalOutput() const {
    return OutputOf(*this, RewardScaler::VIPBonusScale(), FirstTimeBonus::Included);
}

std::vector<ItemAmountWithData> Purchase::GetFinalOutputWithoutFirstTimeBonus() const {
    return OutputOf(*this, RewardScaler::VIPBonusScale(), FirstTimeBonus::Left);
}

std::vector<ItemAmountWithData> Purchase::GetFinalOutputWithoutVIPBonus() const {
    return OutputOf(*this, 0, FirstTimeBonus::Included);
}

// Looks at the first output only. 100 without and 120 with the VIP bonus give about 0.83; an
// amount of zero gives 1 instead of a division by zero.
float Purchase::ShareWithoutVIPBonus() const {
    int const all = ListExtensions::First(GetFinalOutput()).Amount();
    int const plain = ListExtensions::First(GetFinalOutputWithoutVIPBonus()).Amount();
    return all > 0 ? static_cast<float>(plain) / static_cast<float>(all) : 1;
}

std::vector<ItemAmountWithData> Purchase::GetVIPBonusComponentOfOutput(VIPBenefit const* specificBenefit) const {
    return SettleOutput(specificBenefit).VIPBonus;
}

// Limited offers marked IsLTO have their own scale and ignore the VIP bonus. Otherwise a base of 3
// and a VIP scale of 0.2 give 3.6, and a negative scale counts as none.
float Purchase::GetSoftCurrencyScaleWithBonuses(float vipBonusScale) const {
    if (IsLTO) return RewardScaler::GetBaseSoftCurrencyScaleForLTO();
    return RewardScaler::GetBaseSoftCurrencyScaleForPurchase() * (1 + std::max(0.f, vipBonusScale));
}

Purchase::SettledOutput Purchase::SettleOutput(VIPBenefit const* specificBenefit) const {
    // A benefit of this type replaces the player's own VIP scale. Null or another type falls back
    // to the player's own.
    bool const given = specificBenefit && specificBenefit->Type == VIPBenefit::Types::BonusCoinsFromShop;
    float const vipBonusScale = given ? specificBenefit->BonusCoinsFromShopMultiplier : RewardScaler::VIPBonusScale();
    SettledOutput settled;
    for (auto const& stated : Output) {
        auto const entry = stated.ReplaceWithAltIfCannotEarnMore();
        auto const plain = WithBonuses(*this, entry, 0, FirstTimeBonus::Included);
        // Subtracting two finished amounts, instead of scaling the bonus by itself, makes both
        // parts add up exactly to the full amount: 120 and 100 leave 20.
        int const extra = WithBonuses(*this, entry, vipBonusScale, FirstTimeBonus::Included).Amount() - plain.Amount();
        settled.WithoutVIPBonus.push_back(plain);
        // Items that gain nothing are left out, so the two lists can differ in length. Match them
        // by item reference, not by position.
        if (extra > 0) settled.VIPBonus.emplace_back(plain.ItemReference, extra);
    }
    return settled;
}

// Keeps the listed order. Unknown references are reported and skipped, so the result holds no
// nulls but may be shorter than the list.
std::vector<std::shared_ptr<Purchase const>> PurchaseCollection::Purchases() const {
    std::vector<std::shared_ptr<Purchase const>> purchases;
    for (auto const& reference : PurchasesReference) {
        if (auto purchase = PurchaseStore::Get(reference))
            purchases.push_back(std::move(purchase));
        else
            LogMissingRow("purchase", reference);
    }
    return purchases;
}

bool PurchaseCollection::Contains(Purchase const& purchase) const {
    return std::ranges::find(PurchasesReference, purchase.Reference) != PurchasesReference.end();
}

std::vector<ItemAmountWithData> ItemProducer::TotalOutput() const {
    std::vector<ItemAmountWithData> total;
    // The stated amount is for a day: 50 with 72 hours makes 150. The product is taken in 64 bits
    // and then clamped to what an int holds.
    for (auto const& entry : Output)
        total.push_back(entry.WithNewAmount(Clamped<int>(std::int64_t{entry.Amount()} * (ExpirationInHours / 24))));
    return total;
}

}

/*
 * Works out which producers a currency section lists, and with what badge and discount.
 * ForSection() gathers the purchases whose producer pays out the section's currency, sorts them,
 * and then matches them with what is on sale to this player. SavingsOf() sets each against the
 * packs of the same currency, and InMoney() converts the result where the packs cost gems but the
 * producer costs money.
 */
#include "shop/producers/ItemProducerListing.h"

#include "data/settings/SettingsStore.h"
#include "player/PlayerStats.h"
#include "shop/producers/PlayerItemProducerStore.h"
#include "shop/store/StoreItemHelper.h"
#include "shop/store/StoreSegmentHelper.h"

namespace {

ItemProducerStore::Row ProducerSoldBy(Model::Purchase const& purchase) {
    for (auto const& entry : purchase.Output)
        if (ItemStore::TypeOf(entry.ItemReference) == Model::Item::Types::ItemProducer)
            return ItemProducerStore::Get(entry.ItemReference);
    return nullptr;
}

bool IsOwned(ItemProducerListing const& listing) {
    return Model::PlayerItemProducerStore::HasValidPlayerItemProducer(*listing.ItemProducer);
}

StoreItemHelper::SegmentPurchases OnSale(std::string_view placement, StoreSectionData const& section) {
    return StoreSegmentHelper::GetSegmentPurchasesForShop(placement, *PlayerStats::GetUserInstance(),
                                                          section.ShopPlacement);
}

// Coins are sold for gems and their producers for money, so the comparison goes by what gems cost.
SavingsDiscount InMoney(SavingsDiscount savings, PurchaseStore::Row const& gems) {
    // Keeps the rate below from a division by zero. A pack of no gems gives a rate of 0, which is
    // caught after it.
    if (savings.ValueRatio <= 0 || !gems || gems->Output.empty() || gems->GetInputQuantity() <= 0) return {};
    float const rate = static_cast<float>(gems->Output[0].Amount()) / static_cast<float>(gems->GetInputQuantity());
    if (rate <= 0) return {};
    // The rate is the number of gems for one unit of money. At 50 gems for 10 it is 5, and a bonus
    // of 900 percent becomes (900 + 100) / 5 - 100 = 100 percent.
    for (int* const percent : {&savings.BonusPercent, &savings.SavedPercent})
        *percent = RoundToInt(static_cast<float>(*percent + 100) / rate - 100);
    return savings;
}

SavingsDiscount SavingsOf(ItemProducerListing const& listing, StoreSectionData const& section) {
    using namespace StoreItemHelper;
    bool const forGems = section.Currency == ItemStore::HARD_CURRENCY;
    bool const byLowestBase = SettingsStore::GetBool(Model::Settings::PERCENTAGES_BY_LOWEST_BASE);
    auto const gemPacks = OnSale(StoreSegmentHelper::HardCurrencyPlacement, section);
    auto const packs = forGems ? gemPacks : OnSale(StoreSegmentHelper::SoftCurrencyPlacement, section);
    auto const savings =
        CalculateSavingsForItemProducers(*listing.Purchase, *listing.ItemProducer, byLowestBase ? nullptr : &packs);
    // Figures for gems, or for a producer that isn't an in-app purchase, are left unconverted.
    if (forGems || !listing.Purchase->InAppPurchase()) return savings;
    // The gem pack that sets the rate is chosen by the same setting as the packs compared with
    // above.
    return InMoney(savings, byLowestBase ? GetBasePurchase(ItemStore::HARD_CURRENCY) : CheapestPurchase(gemPacks));
}

}

std::vector<ItemProducerListing> ItemProducerListing::ForSection(StoreSectionData const& section) {
    std::vector<ItemProducerListing> candidates;
    for (auto const& purchase : PurchaseStore::All())
        if (auto const producer = ProducerSoldBy(*purchase);
            producer &&
            std::ranges::count(producer->Output, section.Currency, &Model::ItemAmountWithData::ItemReference))
            candidates.push_back({purchase, producer});
    // False sorts before true, so owned ones lead: an owned one at 20 and others at 10 and 5 come
    // out as 20, 5, 10.
    std::ranges::stable_sort(candidates, {}, [](ItemProducerListing const& listing) {
        return std::pair(!IsOwned(listing), listing.Purchase->GetInputQuantity());
    });

    auto const entries = OnSale(StoreSegmentHelper::ItemProducerPlacement, section);
    int const dripLimit =
        SettingsStore::GetInt(section.Currency == ItemStore::HARD_CURRENCY ? Model::Settings::DRIPS_MAX_GEMS_DRIPS
                                                                           : Model::Settings::DRIPS_MAX_COINS_DRIPS);
    std::vector<ItemProducerListing> listed;
    for (ItemProducerListing& listing : candidates) {
        auto const entry =
            std::ranges::find(entries, listing.Purchase->Reference, &Model::StoreSegmentPurchase::PurchaseReference);
        listing.IsPurchaseFromAvailableSegment = entry != entries.end();
        if (entry != entries.end()) listing.BadgeType = entry->BadgeTypeOverrideEnum();
        listing.SavingsDiscount = SavingsOf(listing, section);
        // Owned ones are listed whatever the limit, but they use up its places: with a limit of 3
        // and two owned, one more on sale gets in.
        if (IsOwned(listing) || (listing.IsPurchaseFromAvailableSegment && std::ssize(listed) < dripLimit))
            listed.push_back(listing);
    }
    return listed;
}

// What is sold for a while, beside the shop's plain prices: for newcomers and masters, for members and others.
#include "events/piggybank/records/PiggyBank.h"
#include "lobby/features/records/Feature.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "shop/records/HighlightedPurchase.h"
#include "shop/records/ItemProducer.h"
#include "shop/records/Offer.h"
#include "shop/records/OfferCriteria.h"
#include "shop/records/StepUpOffer.h"
#include "shop/records/VIPProduct.h"
#include "shop/store/StoreItemHelper.h"
#include "shop/vip/VIPHelper.h"
#include "tests/data/LoadedGame.h"

namespace {

using Goods = std::vector<Model::ItemAmountWithData>;

// Weighs what a purchase gives against what it costs, both in gems, for the shop's special goods.
// InGems values the goods and PriceInGems the price; the checks built on them demand that the
// goods are worth more. What an item is worth can depend on the player's progress, so the large
// test repeats its checks stage by stage, first as a non-member and then as a member. Data flows
// one way, from the loaded records into the comparisons, while the unlocked stage and the
// membership are state that all the checks share.
float InGems(Goods const& goods) {
    float gems = 0;
    for (auto const& entry : goods) gems += StoreItemHelper::GetEquivalentHardCurrencyValue(entry.ItemAmount());
    return gems;
}

// For money, as many gems as the packs of that price hold.
float PriceInGems(Model::Purchase const& purchase) {
    int const price = purchase.GetInputQuantity();
    // A price in a game currency is itself an item and can be valued like the goods.
    if (!purchase.InAppPurchase()) return InGems({{purchase.InputItem, price}});
    auto const pack = StoreItemHelper::ClosestPurchase(ItemStore::HARD_CURRENCY, static_cast<float>(price), true);
    // Scales the pack's gems to the price asked: if the closest pack held 280 gems for 500, a
    // price of 400 would count as 224. The first-time bonus is left out, as it would make money
    // look worth more gems than it usually buys.
    return static_cast<float>(pack->GetFinalOutputWithoutFirstTimeBonus().front().Amount()) *
           static_cast<float>(price) / static_cast<float>(pack->GetInputQuantity());
}

// An offer without a membership criterion suits both kinds of player. Other criteria are ignored,
// so an offer is checked even where they would hold it back.
bool IsFor(Model::Offer const& offer, bool member) {
    auto const criteria = offer.GetCriteria();
    return std::ranges::none_of(criteria, [&](auto const& criterion) {
        return criterion->Criterion == Model::OfferCriteria::Criteria::VIPActive &&
               criterion->SpecificValue != (member ? "true" : "false");
    });
}

// The larger choice is the better bargain, and a struck price tells the same as the sticker beside it.
void CheckOffer(Model::Offer const& offer) {
    // Starting from 1 makes even the first choice worth more than its price.
    float bestSoFar = 1;
    for (auto const& choice : offer.Choices) {
        SCOPED_TRACE(choice.PurchaseReference);
        float const value = choice.Savings().ValueRatio;
        // The exchange returns the previous best and stores the new one, so the choices must rise
        // strictly in the order listed; an equal value fails.
        EXPECT_GT(value, std::exchange(bestSoFar, value));
        if (auto const former = choice.OldPurchase()) {
            auto const price = static_cast<float>(choice.Purchase()->GetInputQuantity());
            // Both sides are the share saved. A price of 25 struck from 45 saves 0.44, and a value
            // of 1.8 gives 1 - 1 / 1.8, also 0.44. They may differ by 0.05.
            EXPECT_NEAR(1 - price / static_cast<float>(former->GetInputQuantity()), 1 - 1 / value, 0.05);
        }
    }
}

// Whoever buys more at once pays less for each.
void CheckPacks(char const* currency) {
    auto packs = StoreItemHelper::PurchasesForCurrency(currency);
    // Sorted by price first, because each pack is compared only with the next cheaper one.
    std::ranges::sort(packs, {}, [](auto const& pack) { return pack->GetInputQuantity(); });
    float bestSoFar = 0;
    for (auto const& pack : packs) {
        float const value = static_cast<float>(pack->GetFinalOutputWithoutFirstTimeBonus().front().Amount()) /
                            static_cast<float>(pack->GetInputQuantity());
        EXPECT_GT(value, std::exchange(bestSoFar, value)) << pack->Reference;
    }
}

// With the free steps that each paid one opens.
void CheckSteps(Model::StepUpOfferSegment const& steps, std::string const& progressItem) {
    auto const paid = steps.PaidMilestones(progressItem);
    for (std::size_t i = 0; i < paid.size(); ++i) {
        // A paid step covers the milestones up to the next paid one. With paid steps at 1 and 4
        // the first covers 1 to 3, as end - 1 is passed below, and the last runs to the end of the
        // track.
        int const end = i + 1 < paid.size() ? paid[i + 1].first.Milestone : std::numeric_limits<int>::max();
        float gems = 0;
        for (auto const& step : steps.RewardTrack()->MilestonesBetween(paid[i].first.Milestone, end - 1))
            gems += InGems(step.Reward);
        EXPECT_GT(gems, PriceInGems(*paid[i].second)) << paid[i].second->Reference;
    }
}

}

TEST(PriceTest, APigIsWorthItsPriceAsSoonAsItCanBeOpened) {
    LoadedGame game;
    for (auto const& pig : PiggyBankStore::All()) {
        auto const storage = pig->PointStorage();
        // Valued at the fewest points with which the pig can be opened, its worst moment for the
        // buyer.
        EXPECT_GT(
            static_cast<float>(storage->PiggyBankPointsInEquivalentHardCurrencyValue(storage->PointsRequiredToUse)),
            PriceInGems(*pig->PurchaseModel()))
            << pig->Reference;
    }
}

TEST(PriceTest, EveryOfferIsABargainForEverybody) {
    LoadedGame game;
    int const offersFrom = FeatureStore::Get("offers")->UnlockLevel;
    int const dealsFrom = FeatureStore::Get("daily_deals")->UnlockLevel;
    for (bool const member : {false, true}) {
        // Redeemed on the second round only. It is not taken back, so the round without membership
        // has to come first.
        if (member) ASSERT_TRUE(VIPHelper::RedeemVipProduct(*VIPProductStore::Get("month")));
        for (auto const& stage : StageStore::CampaignStages()) {
            SCOPED_TRACE(stage->Reference + (member ? ", a member" : ""));
            // Stages below the level where offers open are left out entirely, including the checks
            // on packs and deals.
            if (stage->UnlockLevel < offersFrom) continue;
            // Must precede the checks, so that they value goods for a player who has come this
            // far.
            StageUnlockHelper::UpdateLastUnlockedStageToStageReference(stage->Reference);
            for (auto const* currency : {ItemStore::HARD_CURRENCY, ItemStore::SOFT_CURRENCY}) CheckPacks(currency);
            for (auto const& offer : OfferStore::All())
                if (IsFor(*offer, member)) CheckOffer(*offer);
            for (auto const& offer : StepUpOfferStore::All())
                for (auto const& steps : offer->PurchasesAndRewardSegments())
                    CheckSteps(*steps, offer->ProgressGrantingItemReference);
            // Deals open at a level of their own, so they are checked only from that stage on.
            for (auto const& deal : HighlightedPurchaseStore::All())
                if (auto const sold = deal->PurchaseModel(); sold && stage->UnlockLevel >= dealsFrom)
                    EXPECT_GT(InGems(sold->GetFinalOutput()), PriceInGems(*sold)) << sold->Reference;
            // Finds purchases that contain a producer and counts all it pays over its whole time,
            // not just the first day. Other goods in the same purchase are not added, so the
            // producer alone has to be worth the price.
            for (auto const& sold : PurchaseStore::All())
                for (auto const& entry : sold->Output)
                    if (auto const producer = ItemProducerStore::Get(entry.ItemReference))
                        EXPECT_GT(InGems(producer->TotalOutput()), PriceInGems(*sold)) << sold->Reference;
        }
    }
}

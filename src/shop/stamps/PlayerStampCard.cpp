/*
 * Decides whether a stamp card is running and what it pays back in hard currency. A purchase
 * raises one of two counters, and a percentage of that counter becomes the reward of milestones
 * that name no items of their own. The list of unclaimed rewards is built from the same rule.
 * Tracking a purchase changes only the card in hand, so the caller has to write it to the store
 * afterwards.
 */
#include "shop/stamps/PlayerStampCard.h"

#include "core/time/QzoSystemTime.h"
#include "data/local/StoredDate.h"
#include "rewards/records/Item.h"
#include "shop/store/StoreItemHelper.h"
#include "shop/store/StoreSegmentHelper.h"

namespace Model {

bool StampCard::IsEligiblePurchase(Purchase const& purchase) const {
    // The count serves as a yes or no: a purchase listed twice is still just eligible, and an
    // empty list accepts nothing.
    return std::ranges::count(EligiblePurchases, purchase.Reference, &StampCardEligibility::EligiblePurchaseReference);
}

bool PlayerStampCard::IsActive() const { return PastOrNever(CardStartDate) <= QzoSystemTime::Now() && !IsExpired(); }

// Strictly before now, so a card still counts as running at its exact end. Without a first stamp
// the end is MaxValue, and the card does not expire.
bool PlayerStampCard::IsExpired() const { return CardEndDate < QzoSystemTime::Now(); }

static int GemsWorthOf(Purchase const& purchase) {
    // A plain pack of hard currency counts with its listed amount, without bonuses. Anything else
    // is valued by its final output, bonuses included.
    if (purchase.Output.size() == 1 && purchase.Output[0].ItemReference == ItemStore::HARD_CURRENCY)
        return purchase.Output[0].Amount();
    float gems = 0;
    for (auto const& entry : purchase.GetFinalOutput())
        gems += StoreItemHelper::GetEquivalentHardCurrencyValue(entry.ItemAmount());
    return ToInteger<int>(gems);
}

void PlayerStampCard::AddIAPToPurchaseTracking(Purchase const& purchase) {
    // Settled before anything is added: a card with some RealMoneySpent goes on counting cents,
    // while one at 0 counts hard currency and so never switches over.
    bool const obsolete = UsingObsoleteRealMoneyRewardCalcMethod();
    auto& counter = obsolete ? RealMoneySpent : HardCurrencyEquivalentEarnedFromEligiblePurchases;
    // Adds in 64 bits and then clamps, so that a full counter stays at its limit and does not wrap
    // round to a small number.
    counter =
        Clamped<std::uint32_t>(std::int64_t{counter} + (obsolete ? purchase.InputQuantityRaw : GemsWorthOf(purchase)));
}

ItemAmountWithData PlayerStampCard::HardCurrencyRewardFromPurchases() const {
    std::int64_t const base =
        UsingObsoleteRealMoneyRewardCalcMethod() ? RealMoneySpent : HardCurrencyEquivalentEarnedFromEligiblePurchases;
    // Multiplies before dividing, or any percentage under 100 would become 0. The rest is cut off:
    // 99 at 10 percent gives 990 / 100, which is 9.
    return {ItemStore::HARD_CURRENCY, Clamped<int>(base * StampCard->Rewards.HardCurrencyReturnPercentage / 100)};
}

std::vector<ItemAmountWithData> PlayerStampCard::StampCardReplacedReward(RewardTrackMilestone const& milestone) const {
    return milestone.HasReward() ? milestone.Reward : std::vector{HardCurrencyRewardFromPurchases()};
}

std::vector<std::pair<RewardTrackMilestone, ItemAmountWithData>>
PlayerStampCard::UnclaimedStampCardReplacedRewards() const {
    // One pair for each item, so a milestone with two items appears twice.
    std::vector<std::pair<RewardTrackMilestone, ItemAmountWithData>> owed;
    for (auto const& milestone : Rewards.UnclaimedMilestones())
        for (auto const& item : StampCardReplacedReward(milestone)) owed.emplace_back(milestone, item);
    return owed;
}

TransactionData PlayerStampCard::LoggingData(std::string eventName, std::string source, std::string type) const {
    // A card without a stamp ends at MaxValue, which makes this span enormous; it is clamped to an
    // int below. The tier there is the index plus one, so the first card reports 1.
    auto const duration = std::chrono::duration_cast<std::chrono::seconds>(CardEndDate - CardStartDate);
    return TransactionData(std::move(eventName), std::move(source),
                           EventData()
                               .SetType(std::move(type))
                               .SetEventClass(StampCardOrder->Reference)
                               .SetEventReference(StampCard->Reference)
                               .SetTier(Clamped<int>(std::int64_t{GenerationIndex} + 1))
                               .SetDuration(Clamped<int>(duration.count()))
                               .SetSegment(NumberText(StoreSegmentHelper::ReportedSegmentId())));
}

}

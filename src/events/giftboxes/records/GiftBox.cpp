/*
 * Answers questions about a gift box by following its references into the text, pool and
 * constraint tables, and opens it through GiftBoxDraw. The three ways to open differ only in where
 * the random numbers, the events and the store flag come from.
 */
#include "events/giftboxes/records/GiftBox.h"

#include "events/EventService.h"
#include "events/giftboxes/GiftBoxDraw.h"
#include "services/language/records/Translation.h"

namespace Model {
namespace {

// Soft currency is an ordinary row of the box's pool. A pool without one gives a default item, so
// both the minimum and the maximum are 0.
GiftBoxItem CoinsOf(GiftBox const& box) {
    auto const coins = GiftBoxItemStore::Find(
        [&](GiftBoxItem const& card) { return card.Id == box.ItemPoolId && card.Reward == ItemStore::SOFT_CURRENCY; });
    return coins ? *coins : GiftBoxItem();
}

}

std::string GiftBox::Name() const { return TranslationStore::GetText(NameReference); }
std::string GiftBox::Info() const { return TranslationStore::GetText(InfoReference); }
std::string GiftBox::TypeName() const { return TranslationStore::GetText(TypeNameReference); }
std::shared_ptr<GiftBox const> GiftBox::UpgradeResult() const { return GiftBoxStore::Get(UpgradeResultReference); }
std::vector<GiftBoxItem> GiftBox::WeightedItems() const { return GiftBoxHelper::PoolWithId(ItemPoolId); }

std::vector<GiftBoxTypeConstraints> GiftBox::TypeConstraints() const {
    // Rows are copied in table order. A box whose id matches no row gets an empty list.
    std::vector<GiftBoxTypeConstraints> constraints;
    for (auto const& row : GiftBoxTypeConstraintsStore::All())
        if (row->Id == TypeConstraintId) constraints.push_back(*row);
    return constraints;
}

int GiftBox::MinSoftCurrency() const { return CoinsOf(*this).Min; }
int GiftBox::MaxSoftCurrency() const { return CoinsOf(*this).Max; }

int GiftBox::MinCardsOfRarity(Item::Rarities rarity) const {
    // The list starts at Uncommon, so lower rarities give a negative index and the answer 0. A
    // short list is fine too: with {5, 2}, Uncommon gives 5 and index 2 gives 0.
    int const index = static_cast<int>(rarity) - static_cast<int>(Item::Rarities::Uncommon);
    return index >= 0 && index < std::ssize(RarityMins) ? RarityMins[index] : 0;
}

GetRewardsResult GiftBox::GetRewardsAndRecordBoxOpened(int stageIndex, int boxLevel, int userLevel,
                                                       CollectionEvents const& affectingEvents, Random& rand,
                                                       bool purchasedFromStore) const {
    // The other two overloads end here.
    return GiftBoxDraw(*this, stageIndex, boxLevel, userLevel, affectingEvents, rand).Open(purchasedFromStore);
}

GetRewardsResult GiftBox::GetRewardsAndRecordBoxOpened(int stageIndex, int boxLevel, int userLevel,
                                                       CollectionEvents const& affectingEvents, int randomSeed) const {
    // A fresh generator for each call, so the same seed starts the same sequence whatever was
    // drawn elsewhere.
    Random rand(randomSeed);
    return GetRewardsAndRecordBoxOpened(stageIndex, boxLevel, userLevel, affectingEvents, rand, false);
}

GetRewardsResult GiftBox::GetRewardsAndRecordBoxOpened(int stageIndex, int boxLevel, int userLevel,
                                                       bool purchasedFromStore) const {
    // Uses the campaign events active at this moment and the shared generator, so the outcome
    // cannot be repeated from the arguments alone.
    return GetRewardsAndRecordBoxOpened(stageIndex, boxLevel, userLevel,
                                        EventService::GetAllActiveCampaignCollectionEvents(), Torvick::Rand(),
                                        purchasedFromStore);
}

}

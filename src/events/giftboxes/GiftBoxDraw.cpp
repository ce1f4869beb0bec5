/*
 * Fills one gift box card by card from a pool of weighted rows. The constructor gathers the type
 * limits, the rarities owed and the forced draws, after events have had their say on limits and
 * rows. Open then calls DrawCard for each card, which narrows the candidates by type, rarity and
 * promise until Pick chooses one and NoteDrawn records it for the cards that follow. The counters,
 * the owed rarities and the random source are shared by all draws, so the order of the steps is
 * part of the result.
 */
#include "events/giftboxes/GiftBoxDraw.h"

#include "core/chance/DataStructureTools.h"
#include "core/diagnostics/Log.h"
#include "core/texts/EnumNames.h"
#include "events/EventBoxContents.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "rewards/RewardScaler.h"
#include "shop/vip/VIPBenefitsHelper.h"

bool GiftBoxDraw::CardType::Covers(Model::Item const& item) const {
    // Without the check for None, an item that has no type would match each constraint that names
    // only an item.
    return item.Reference == Constraint.ItemReference ||
           (item.Type != Model::Item::Types::None && item.Type == Constraint.ItemType);
}

GiftBoxDraw::GiftBoxDraw(Model::GiftBox const& opened, int stageIndex, int level, int userLevel,
                         CollectionEvents const& affectingEvents, Random& source)
    : box(opened)
    , boxLevel(level)
    , rand(source)
    , promises(Model::GiftBoxForcedDrawTracker::GetForcedDrawsForNextBox()) {
    // Goes from low to high, so the list is ascending and its last entry is the highest. Three
    // uncommon and one rare give Uncommon, Uncommon, Uncommon, Rare.
    for (auto const rarity : {Rarity::Uncommon, Rarity::Rare, Rarity::Epic, Rarity::Legendary})
        raritiesOwed.insert(raritiesOwed.end(), std::max(box.MinCardsOfRarity(rarity), 0), rarity);

    auto constraints = box.TypeConstraints();
    auto rows = box.WeightedItems();
    EventService::ModifyGiftBoxConstraintsAndItems(box.Reference, constraints, rows, boxLevel, userLevel,
                                                   affectingEvents);
    // The types must be complete before the pool is built, since each card stores an index into
    // them.
    for (auto& constraint : constraints) types.push_back({std::move(constraint)});
    for (auto& row : GiftBoxHelper::PreFilterRewardPoolBeforeApplyingConstraints(std::move(rows), stageIndex)) {
        auto item = ItemStore::Get(row.Reward);
        auto const type = std::ranges::find_if(types, [&](CardType const& one) { return one.Covers(*item); });
        // The pool does not grow after the constructor. Candidates and setAside hold pointers into
        // it, which adding a card later could leave dangling.
        pool.push_back({std::move(row), item, type == types.end() ? -1 : static_cast<int>(type - types.begin())});
    }
}

GetRewardsResult GiftBoxDraw::Open(bool purchasedFromStore) {
    int cardCount = box.ItemCount;
    if (purchasedFromStore && VIPBenefitsHelper::EligibleForBonusCardsInShopBoxes())
        cardCount += VIPBenefitsHelper::GetNumberOfBonusCardsInShopBoxes();

    auto const withBonuses = [this](std::vector<Model::ItemAmountWithData> const& cards) {
        return Model::ItemsToGrant(cards, EventService::GetBonusItemsForGiftBox(box.Reference, cards));
    };
    std::vector<Model::ItemAmountWithData> cards;
    std::vector<Model::ItemsToGrant> extras;
    // With 5 cards and 2 bonus cards, numbers 0 to 6 go into the box and 7 is the extra one. It is
    // drawn last, so it does not influence the others.
    for (int number = 0; number < cardCount + NUM_POTENTIAL_EXTRA_CARDS_TO_COMPUTE; ++number) {
        auto const card = DrawCard(number);
        // A failed draw is not repeated, so the box may hold fewer cards than its count.
        if (!card) continue;
        if (number < cardCount)
            cards.push_back(*card);
        else
            extras.push_back(withBonuses({*card}));
    }
    // KeepPromise has removed the promises that were met, so only the open ones are left here.
    Model::GiftBoxForcedDrawTracker::RecordBoxOpen(promises);
    std::ranges::stable_sort(cards, RewardSort);
    return {withBonuses(cards), std::move(extras)};
}

bool GiftBoxDraw::RewardSort(Model::ItemAmountWithData const& first, Model::ItemAmountWithData const& second) {
    // Experts rank above power-ups, and these above everything else. Rarity counts only among
    // experts; within the other groups the rank alone decides. An item that is not found goes to
    // the very front.
    auto const placeOf = [](Model::ItemAmountWithData const& card) {
        auto const item = ItemStore::Get(card.ItemReference);
        if (!item) return std::tuple(0, Rarity::None, 0);
        if (item->Type == Model::Item::Types::Expert) return std::tuple(2, item->Rarity, item->Rank);
        return std::tuple(item->Type == Model::Item::Types::PowerUp ? 1 : 0, Rarity::None, item->Rank);
    };
    return placeOf(first) < placeOf(second);
}

std::optional<Model::ItemAmountWithData> GiftBoxDraw::DrawCard(int number) {
    CapCollectionPoints();
    CardType const* const type = NextGuaranteedType();
    Candidates candidates = CandidatesOf(type);
    // Rarity comes before the promise, so a promised item cannot push out a rarity that is owed.
    KeepRarity(candidates, DetermineRarity(number, type, candidates), type);
    if (candidates.empty()) return std::nullopt;
    std::string const promise = KeepPromise(candidates);
    // A guaranteed type was already counted by NextGuaranteedType; choosing one here as well would
    // count the card twice.
    if (!type) KeepRandomType(candidates);
    if (candidates.empty()) return std::nullopt;
    return Pick(candidates, promise);
}

void GiftBoxDraw::CapCollectionPoints() {
    // With a maximum of 2, the types are closed from the draw after the second such card on. A
    // maximum of 0 closes them before the first.
    if (collectionPointCards < box.MaxCollectionPointCards) return;
    for (auto& type : types)
        if (ItemStore::TypeOf(type.Constraint.ItemReference) == Model::Item::Types::CollectionPoint) type.Valid = false;
}

GiftBoxDraw::CardType* GiftBoxDraw::NextGuaranteedType() {
    for (; typeCursor < types.size(); ++typeCursor) {
        CardType& type = types[typeCursor];
        if (!type.Valid || type.Count >= type.Constraint.Min) continue;
        // Counted when it is handed out, so a draw that fails uses up its turn too. With minimums
        // of 2 and 1, the first two draws get the first type, the third gets the second, and later
        // ones get none.
        ++type.Count;
        return &type;
    }
    return nullptr;
}

GiftBoxDraw::Candidates GiftBoxDraw::CandidatesOf(CardType const* type) {
    auto const hasRoom = [this](Card const& card) {
        // Cards without a type have no limit. For the others the first type that covers them
        // decides, and it must be open and below its maximum.
        if (card.TypeIndex < 0) return true;
        CardType const& own = types[card.TypeIndex];
        return own.Valid && own.Count < own.Constraint.Max;
    };
    Candidates candidates;
    for (Card& card : pool)
        if (!card.SetAside && (type ? type->Covers(*card.Item) : hasRoom(card))) candidates.push_back(&card);
    return candidates;
}

// A card of a guaranteed type takes one of the rarities owed by chance; a free card always takes the highest.
GiftBoxDraw::Rarity GiftBoxDraw::DetermineRarity(int number, CardType const* type, Candidates const& candidates) {
    if (!type) return raritiesOwed.empty() ? Rarity::None : ListExtensions::RemoveLast(raritiesOwed);
    // A constraint that names a single item leaves no choice of rarity, so what is owed stays for
    // other cards.
    if (type->Constraint.ItemType == Model::Item::Types::None) return Rarity::None;
    // The chance is the number of rarities owed among the cards still to come: with 10 cards, at
    // number 4 and with 2 owed, it is 2 in 6.
    int const place = rand.Next(std::max(box.ItemCount - number, 0));
    if (place >= std::ssize(raritiesOwed)) return Rarity::None;
    auto const canMatch = [&](Card const* card) { return card->Item->Rarity >= raritiesOwed[place]; };
    // If no candidate reaches the rarity, it stays owed and a later card can take it.
    return std::ranges::any_of(candidates, canMatch) ? ListExtensions::PopAt(raritiesOwed, place) : Rarity::None;
}

// Where no card has the rarity, an expert drawn before comes again. Failing that the rarity is given up: a won box
// always draws the same, so one that failed would block its slot for good.
void GiftBoxDraw::KeepRarity(Candidates& candidates, Rarity rarity, CardType const* type) {
    auto const fits = [&](Card const* card) { return rarity == Rarity::None || card->Item->Rarity == rarity; };
    // With Rarity::None all candidates fit and stay. If there are none at all, the search below
    // can still bring back an expert drawn earlier.
    if (std::ranges::any_of(candidates, fits)) {
        std::erase_if(candidates, std::not_fn(fits));
        return;
    }
    for (Card* card : setAside)
        if (fits(card) && (!type || type->Covers(*card->Item))) {
            candidates = {card};
            return;
        }
    std::string const typeName = !type ? "no type constraint"
                                 : type->Constraint.ItemType == Model::Item::Types::None
                                     ? type->Constraint.ItemReference
                                     : EnumExtensions::MemberName(type->Constraint.ItemType);
    // The candidates are left as they were, so the draw goes on with any rarity.
    Com::Tarv::Utilities::Log::Exception("GiftBox", box.Reference + " had no items with rarity " +
                                                        EnumExtensions::MemberName(rarity) + " and type " + typeName);
}

// A promised item is forced only where the draw could have given it anyway.
std::string GiftBoxDraw::KeepPromise(Candidates& candidates) {
    for (Card* card : candidates) {
        auto const promise = std::ranges::find(promises, card->Row.Reward, &Model::GiftBoxForcedDraw::ItemReference);
        if (promise == promises.end()) continue;
        // Copied first, because the erase below destroys the promise. Removing it means that a
        // promise is met once only.
        std::string const reference = (*promise)->Reference;
        promises.erase(promise);
        candidates = {card};
        return reference;
    }
    return {};
}

void GiftBoxDraw::KeepRandomType(Candidates& candidates) {
    if (types.empty()) return;
    OrderedMap<int, float> weights;
    // Each type gets its weight once, however many cards it has: types with weights 3 and 1 are
    // chosen in that proportion even if the second has far more cards. Cards without a type add no
    // weight.
    for (Card const* card : candidates)
        if (int const index = card->TypeIndex; index >= 0)
            weights[index] = types[index].Valid ? types[index].Constraint.Weight : 0;
    CardType& type = types[DataStructureTools::ChooseByWeight(weights, rand)];
    // Free draws count towards the maximum that CandidatesOf checks.
    ++type.Count;
    std::erase_if(candidates, [&](Card const* card) { return !type.Covers(*card->Item); });
}

Model::ItemAmountWithData GiftBoxDraw::Pick(Candidates const& candidates, std::string const& promise) {
    auto const scaled = [this](int coins) {
        return RewardScaler::ScaleSoftCurrencyForGiftBox(coins, boxLevel, box.CoinScaleMod);
    };
    auto const rows = ListExtensions::Map(candidates, [](Card const* card) { return card->Row; });
    auto reward = GiftBoxHelper::ChooseRandomReward(rows, rand, scaled).Reward;
    reward.GiftBoxForcedDrawReference = promise;
    reward = GiftBoxHelper::PostProcessRewardAfterApplyingConstraints(reward, rand);
    // Uses the reward after post-processing, so the counts follow what the player really gets.
    NoteDrawn(reward);
    return reward;
}

// An expert whom the player meets for the first time comes only once in a box.
void GiftBoxDraw::NoteDrawn(Model::ItemAmountWithData const& reward) {
    auto const type = ItemStore::TypeOf(reward.ItemReference);
    if (type == Model::Item::Types::CollectionPoint) ++collectionPointCards;
    if (type != Model::Item::Types::Expert || PlayerExpertStore::IsExpertOwned(reward.ItemReference)) return;
    auto const card = std::ranges::find_if(
        pool, [&](Card const& one) { return !one.SetAside && one.Row.Reward == reward.ItemReference; });
    // Nothing is set aside when the reward has no open row in the pool, for instance when an
    // expert set aside before has come again.
    if (card == pool.end()) return;
    card->SetAside = true;
    setAside.push_back(&*card);
}

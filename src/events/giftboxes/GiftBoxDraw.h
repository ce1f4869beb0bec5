// Draws the cards of one opening: first those of the types that the box must hold, then the rarities it promises, then
// whatever comes. One card more than the box holds is drawn, which the player may be offered on top.
#pragma once
#include "events/giftboxes/GiftBoxForcedDrawTracker.h"
#include "events/giftboxes/GiftBoxHelper.h"

class GiftBoxDraw {
public:
    static constexpr int NUM_POTENTIAL_EXTRA_CARDS_TO_COMPUTE = 1;

    GiftBoxDraw(Model::GiftBox const& box, int stageIndex, int boxLevel, int userLevel,
                CollectionEvents const& affectingEvents, Random& rand);

    // Once for each draw. The best cards come last.
    GetRewardsResult Open(bool purchasedFromStore);
    static bool RewardSort(Model::ItemAmountWithData const& first, Model::ItemAmountWithData const& second);

private:
    using Rarity = Model::Item::Rarities;

    struct CardType {
        Model::GiftBoxTypeConstraints Constraint;
        int Count = 0;
        bool Valid = true;

        bool Covers(Model::Item const& item) const;
    };
    struct Card {
        Model::GiftBoxItem Row;
        std::shared_ptr<Model::Item const> Item;
        int TypeIndex = -1;    // the first type that covers it
        bool SetAside = false; // a new expert who has been drawn already
    };
    using Candidates = std::vector<Card*>;

    std::optional<Model::ItemAmountWithData> DrawCard(int number);
    void CapCollectionPoints();
    CardType* NextGuaranteedType();
    Candidates CandidatesOf(CardType const* type);
    Rarity DetermineRarity(int number, CardType const* type, Candidates const& candidates);
    void KeepRarity(Candidates& candidates, Rarity rarity, CardType const* type);
    std::string KeepPromise(Candidates& candidates);
    void KeepRandomType(Candidates& candidates);
    Model::ItemAmountWithData Pick(Candidates const& candidates, std::string const& promise);
    void NoteDrawn(Model::ItemAmountWithData const& reward);

    Model::GiftBox const& box;
    int boxLevel;
    Random& rand;
    std::vector<CardType> types;
    std::vector<Card> pool;
    std::vector<Card*> setAside;      // in the order in which they were drawn
    std::vector<Rarity> raritiesOwed; // ascending
    Model::GiftBoxForcedDrawTracker::ForcedDraws promises;
    std::size_t typeCursor = 0;
    int collectionPointCards = 0;
};

// Purchases stamp a card, and stamps bring rewards. A full card is followed by the next one of its order.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"

namespace Model {

struct Purchase;

struct StampCardEligibility {
    std::string EligiblePurchaseReference;
};

struct StampCardRewards {
    int HardCurrencyReturnPercentage = 0;          // of what was paid, where a milestone names no items
    std::vector<std::string> RewardTrackReference; // the player gets the one that fits best
};

struct StampCard {
    std::string Reference;
    int ExpirationInHours = 0; // from the first stamp
    std::vector<StampCardEligibility> EligiblePurchases;
    StampCardRewards Rewards;
    Model::Segment Segment;

    bool IsEligiblePurchase(Purchase const& purchase) const;
};

struct StampCardOrder {
    std::string Reference;
    bool IsStartingOrder = false; // may hold a player's first card
    std::vector<std::string> AvailableStampCardsReference;
    std::vector<std::string> NextPossibleStampCardsReference; // orders, in spite of the name
    Model::Segment Segment;
};

}

template <> struct Describe<Model::StampCardEligibility> {
    static constexpr std::string_view name = "StampCardEligibility";
    static constexpr FieldList fields{
        Field{"eligible_purchase", &Model::StampCardEligibility::EligiblePurchaseReference, To<Model::Purchase>},
    };
};

template <> struct Describe<Model::StampCardRewards> {
    static constexpr std::string_view name = "StampCardRewards";
    static constexpr FieldList fields{
        Member<&Model::StampCardRewards::HardCurrencyReturnPercentage>,
        Field{"reward_track", &Model::StampCardRewards::RewardTrackReference, To<Model::RewardTrack>},
    };
};

template <> struct Describe<Model::StampCard> {
    static constexpr std::string_view name = "StampCard";
    static constexpr FieldList fields{
        Member<&Model::StampCard::Reference>,         Member<&Model::StampCard::ExpirationInHours>,
        Member<&Model::StampCard::EligiblePurchases>, Member<&Model::StampCard::Rewards>,
        Member<&Model::StampCard::Segment>,
    };
};

template <> struct Describe<Model::StampCardOrder> {
    static constexpr std::string_view name = "StampCardOrder";
    static constexpr FieldList fields{
        Member<&Model::StampCardOrder::Reference>,
        Member<&Model::StampCardOrder::IsStartingOrder>,
        Field{"available_stamp_cards", &Model::StampCardOrder::AvailableStampCardsReference, To<Model::StampCard>},
        Field{"next_possible_stamp_cards", &Model::StampCardOrder::NextPossibleStampCardsReference,
              To<Model::StampCardOrder>},
        Member<&Model::StampCardOrder::Segment>,
    };
};

struct StampCardStore : ReferenceStore<Model::StampCard> {};
struct StampCardOrderStore : ReferenceStore<Model::StampCardOrder> {};

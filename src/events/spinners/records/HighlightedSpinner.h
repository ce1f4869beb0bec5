// Prize wheels in the lobby. A spin takes a ticket, which comes free every few hours or is bought; tickets and prizes
// come in variants for different players.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/ItemAmountWithData.h"

class PlayerStats;

namespace Model {

struct HighlightedSpinnerRewards;
struct HighlightedSpinnerTicketSource;
struct Purchase;

// Both strings are references to translations, not texts to show.
struct HighlightedSpinnerLangs {
    std::string NameReference;
    std::string SpinnerCenterDecorReference;
};

// The wheel itself holds only references. Which ticket source and which prizes apply is decided
// anew on each call, from the stats passed in, so two players can get different variants of the
// same wheel.
struct HighlightedSpinner {
    std::string Reference;
    // Candidates, of which UserSegmentedTicketSource picks one by its segment.
    std::vector<std::string> TicketSourcesReference;
    std::string SpinTicketReference;
    // Candidates for the prizes, picked in the same way but independently of the ticket source.
    std::vector<std::string> RewardSegmentsReference;
    HighlightedSpinnerLangs Langs;
    bool Enabled = false;

    // The variants that fit the player best; none when nobody thought of him.
    std::shared_ptr<HighlightedSpinnerTicketSource const> UserSegmentedTicketSource(PlayerStats const& stats) const;
    std::shared_ptr<HighlightedSpinnerRewards const> UserSegmentedRewards(PlayerStats const& stats) const;
    // Enabled, and open at the player's level.
    bool IsEligible() const;
};

// One way of getting tickets, for the players of its segment.
struct HighlightedSpinnerTicketSource {
    std::string Reference;
    // The info modal shows the smallest of these among the player's free wheels.
    int HoursTilRefresh = 0;
    std::optional<std::string> PayToSpinReference; // none: the tickets are free
    Model::Segment Segment;

    // Only the presence of the reference decides between paid and free. Whether the purchase can
    // be found is another matter, so check PayToSpin() for null even when this is true.
    bool CanPayToSpin() const { return PayToSpinReference.has_value(); }
    bool HasFreeSpins() const { return !CanPayToSpin(); }
    // Null for a free wheel. The row is looked up on each call.
    std::shared_ptr<Purchase const> PayToSpin() const;
};

struct HighlightedSpinnerRewardWeight {
    ItemAmountWithData Rewards;
    // Counts in proportion to the sum of the weights, which need not be 100: a weight of 1 among a
    // total of 4 makes up a quarter of the average.
    int Weight = 0;
};

// One variant of the prizes. The limit on spins belongs to it, so a player who moves to another
// segment may get another limit along with other prizes.
struct HighlightedSpinnerRewards {
    std::string Reference;
    std::vector<HighlightedSpinnerRewardWeight> Rewards; // slices of the wheel, in their order
    Model::Segment Segment;
    std::string MoreValueParameterOverrideText; // stands on the sign "more value" instead of the percentage
    int MaxPurchases = 0;                       // spins between two refreshes; 0: no limit

    // What a spin is worth in gems, on average.
    float AverageHardCurrencyValuedReward() const;
};

}

// The descriptions below list the fields of each record. Field spells out a key and, with To, the
// type that a plain string refers to; the compiler can't tell that from the member's own type.
template <> struct Describe<Model::HighlightedSpinnerLangs> {
    static constexpr std::string_view name = "HighlightedSpinnerLangs";
    static constexpr FieldList fields{
        Field{"name", &Model::HighlightedSpinnerLangs::NameReference, To<Model::Translation>},
        Field{"spinner_center_decor", &Model::HighlightedSpinnerLangs::SpinnerCenterDecorReference,
              To<Model::Translation>},
    };
};

template <> struct Describe<Model::HighlightedSpinner> {
    static constexpr std::string_view name = "HighlightedSpinner";
    static constexpr FieldList fields{
        Member<&Model::HighlightedSpinner::Reference>,
        Field{"ticket_sources", &Model::HighlightedSpinner::TicketSourcesReference,
              To<Model::HighlightedSpinnerTicketSource>},
        Field{"spin_ticket", &Model::HighlightedSpinner::SpinTicketReference, To<Model::Item>},
        Field{"reward_segments", &Model::HighlightedSpinner::RewardSegmentsReference,
              To<Model::HighlightedSpinnerRewards>},
        Member<&Model::HighlightedSpinner::Langs>,
        Member<&Model::HighlightedSpinner::Enabled>,
    };
};

// The optional purchase is described like a required reference; its absence is what makes the
// wheel free.
template <> struct Describe<Model::HighlightedSpinnerTicketSource> {
    using Row = Model::HighlightedSpinnerTicketSource;
    static constexpr std::string_view name = "HighlightedSpinnerTicketSource";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::HoursTilRefresh>,
        Field{"pay_to_spin", &Row::PayToSpinReference, To<Model::Purchase>},
        Member<&Row::Segment>,
    };
};

template <> struct Describe<Model::HighlightedSpinnerRewardWeight> {
    using Row = Model::HighlightedSpinnerRewardWeight;
    static constexpr std::string_view name = "HighlightedSpinnerRewardWeight";
    static constexpr FieldList fields{
        Member<&Row::Rewards>,
        Member<&Row::Weight>,
    };
};

template <> struct Describe<Model::HighlightedSpinnerRewards> {
    static constexpr std::string_view name = "HighlightedSpinnerRewards";
    static constexpr FieldList fields{
        Member<&Model::HighlightedSpinnerRewards::Reference>,
        Member<&Model::HighlightedSpinnerRewards::Rewards>,
        Member<&Model::HighlightedSpinnerRewards::Segment>,
        Member<&Model::HighlightedSpinnerRewards::MoreValueParameterOverrideText>,
        Member<&Model::HighlightedSpinnerRewards::MaxPurchases>,
    };
};

// The stores come last because they need the complete records. The methods of HighlightedSpinner
// therefore spell out their shared_ptr types, while the source file defines them with Row; the two
// must remain the same type.
struct HighlightedSpinnerStore : ReferenceStore<Model::HighlightedSpinner> {};
struct HighlightedSpinnerTicketSourceStore : ReferenceStore<Model::HighlightedSpinnerTicketSource> {};
struct HighlightedSpinnerRewardsStore : ReferenceStore<Model::HighlightedSpinnerRewards> {};

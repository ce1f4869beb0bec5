// Experditions: experts go on missions that last a while and bring something home. Each player gets missions drawn from
// a pool; a mission draws a category, and the category a reward.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

#include "lobby/experts/records/Expert.h"

#include <cstdint>

namespace Model {

// Names are enough here, since the structs below point to one another before they are defined, and
// a shared_ptr may be declared for an incomplete type.
struct BetScale;
struct ExperditionMission;
struct ExperditionMissionCategory;
struct ExperditionMissionReward;
struct Stage;

// The setup of one experdition. It is tied to its missions only by the pool reference, which each
// mission of the pool carries too.
struct Experdition {
    std::string Reference;
    // Draws by weight stop at this number, but the minimums of the missions are met even if they
    // add up to more.
    int NumMissions = 0;
    std::string MissionPoolReference;

    std::vector<std::shared_ptr<ExperditionMission const>> MissionPool() const;
};

// Joins a collection event to the experdition that is played in it.
struct ExperditionEvent {
    std::string Reference;
    std::string CollectionEventReference;
    std::string ExperditionDataReference;
};

struct ExperditionMission {
    // EquivalentItemRarity casts these numbers straight to item rarities, so their order and
    // values must stay equal to those. A new one also needs its text in the Names entries below.
    enum class Rarities : std::int32_t { None, Common, Uncommon, Rare, Epic, Legendary };

    std::string Reference;
    std::string MissionPoolReference;
    Rarities Rarity = Rarities::None; // of the experts it asks for
    std::string MissionCategoriesPoolReference;
    // Its share among the missions that may still be drawn: next to one of weight 3, a mission of
    // weight 1 comes about one time in four.
    int Weight = 0;
    // The factory takes 100 at most, and a negative number as 0.
    int MinConstraint = 0;                    // drawn this often for certain
    int MaxConstraint = 0;                    // and never more
    int MinutesSpedUpPerHardCurrencyCost = 0; // 0 or less: it cannot be hurried

    std::vector<std::shared_ptr<ExperditionMissionCategory const>> MissionCategoriesPool() const;
    // None, with a report, for a number that the enum doesn't have.
    Item::Rarities EquivalentItemRarity() const;
    bool CanSpeedUpMission() const { return MinutesSpedUpPerHardCurrencyCost > 0; }
    // One of them is rare enough. Without anybody nobody is.
    bool ExpertsSatisfyRarityRequirement(std::vector<ExpertStore::Row> const& experts) const;
};

// One way in which a mission can turn out: its subject, length, price and team. The mission row
// itself sets only the rarity asked for and the price of hurrying.
struct ExperditionMissionCategory {
    std::string Reference;
    std::string MissionCategoriesPoolReference;
    std::string Subject; // what the experts must know about
    // At 0 the subject requirement is met by anybody, and even by nobody.
    int StarRating = 0;  // and how well one of them must
    std::string ExperditionMissionRewardPoolReference;
    // The end of a mission is worked out from this each time and is not saved, so a new value also
    // moves the end of missions already under way.
    int DurationMinutes = 0;
    // MarkMissionStarted refuses more than 3 experts, so a higher number could never be staffed in
    // full.
    int NumExpertsRequired = 0;
    int TicketCost = 0;
    // Used only among the categories of the same pool.
    int Weight = 0;

    struct SubjectRequirementFulfillmentStatus {
        bool IsSatisfied = false;
        // Never above StarRating, so it can be shown as progress towards it: a rating of 3 and an
        // expert of 5 give 3.
        int StarProgress = 0;
    };

    std::vector<std::shared_ptr<ExperditionMissionReward const>> MissionRewardPool() const;
    // Also used by MarkMissionComplete, which moves the start back by this span.
    TimeSpan Duration() const { return std::chrono::minutes(DurationMinutes); }
    Question::SubjectType QuestionSubjectType() const;
    // One strong expert is enough; stars of several are never added.
    SubjectRequirementFulfillmentStatus
    GetSubjectRequirementFulfillmentStatusWithGivenExperts(std::vector<ExpertStore::Row> const& experts) const;
};

// What a mission may bring: a fixed item, or soft currency that grows with the player's stage. The
// multiple decides which of the two GetReward returns.
struct ExperditionMissionReward {
    std::string Reference;
    std::string ExperditionMissionRewardPoolReference;
    // Ignored as soon as the multiple below is above 0.
    ItemAmountWithData NonScaledReward;
    float SoftCurrencyRewardAsMultipleOfHUSCost = 0; // above 0: soft currency, in matches on the highest stage
    // Weighed against the rewards that share its pool reference; a negative number counts as 0 in
    // the draw.
    int Weight = 0;

    ItemAmountWithData GetReward(Stage const& highestUnlockedStage, BetScale const* highestUnlockedBet) const;
};

}

template <> struct Names<Model::ExperditionMission::Rarities> {
    using Rarities = Model::ExperditionMission::Rarities;
    // Pairs each rarity with its text, so the rarity of a mission can be given by name.
    static constexpr std::pair<Rarities, std::string_view> entries[]{
        {Rarities::None, "None"}, {Rarities::Common, "Common"}, {Rarities::Uncommon, "Uncommon"},
        {Rarities::Rare, "Rare"}, {Rarities::Epic, "Epic"},     {Rarities::Legendary, "Legendary"},
    };
};

// Lists the fields that belong to the row. A field added to the struct must be added here as well,
// or it stays outside the description.
template <> struct Describe<Model::Experdition> {
    static constexpr std::string_view name = "Experdition";
    static constexpr FieldList fields{
        Member<&Model::Experdition::Reference>,
        Member<&Model::Experdition::NumMissions>,
        Member<&Model::Experdition::MissionPoolReference>,
    };
};

template <> struct Describe<Model::ExperditionEvent> {
    static constexpr std::string_view name = "ExperditionEvent";
    // The two links have keys given by hand, and To names the model that each of them points to.
    static constexpr FieldList fields{
        Member<&Model::ExperditionEvent::Reference>,
        Field{"collection_event", &Model::ExperditionEvent::CollectionEventReference, To<Model::CollectionEvent>},
        Field{"experdition_data", &Model::ExperditionEvent::ExperditionDataReference, To<Model::Experdition>},
    };
};

template <> struct Describe<Model::ExperditionMission> {
    static constexpr std::string_view name = "ExperditionMission";
    // The pool references are plain members without To, because they name a group of rows and not
    // a single one.
    static constexpr FieldList fields{
        Member<&Model::ExperditionMission::Reference>,
        Member<&Model::ExperditionMission::MissionPoolReference>,
        Member<&Model::ExperditionMission::Rarity>,
        Member<&Model::ExperditionMission::MissionCategoriesPoolReference>,
        Member<&Model::ExperditionMission::Weight>,
        Member<&Model::ExperditionMission::MinConstraint>,
        Member<&Model::ExperditionMission::MaxConstraint>,
        Member<&Model::ExperditionMission::MinutesSpedUpPerHardCurrencyCost>,
    };
};

template <> struct Describe<Model::ExperditionMissionCategory> {
    static constexpr std::string_view name = "ExperditionMissionCategory";
    static constexpr FieldList fields{
        Member<&Model::ExperditionMissionCategory::Reference>,
        Member<&Model::ExperditionMissionCategory::MissionCategoriesPoolReference>,
        Member<&Model::ExperditionMissionCategory::Subject>,
        Member<&Model::ExperditionMissionCategory::StarRating>,
        Member<&Model::ExperditionMissionCategory::ExperditionMissionRewardPoolReference>,
        Member<&Model::ExperditionMissionCategory::DurationMinutes>,
        Member<&Model::ExperditionMissionCategory::NumExpertsRequired>,
        Member<&Model::ExperditionMissionCategory::TicketCost>,
        Member<&Model::ExperditionMissionCategory::Weight>,
    };
};

template <> struct Describe<Model::ExperditionMissionReward> {
    static constexpr std::string_view name = "ExperditionMissionReward";
    // Both kinds of reward are listed, though a row makes use of only one.
    static constexpr FieldList fields{
        Member<&Model::ExperditionMissionReward::Reference>,
        Member<&Model::ExperditionMissionReward::ExperditionMissionRewardPoolReference>,
        Member<&Model::ExperditionMissionReward::NonScaledReward>,
        Member<&Model::ExperditionMissionReward::SoftCurrencyRewardAsMultipleOfHUSCost>,
        Member<&Model::ExperditionMissionReward::Weight>,
    };
};

// The Row of such a store is the shared pointer to a const model that the pool methods above
// return; they are declared with the one and defined with the other.
struct ExperditionStore : ReferenceStore<Model::Experdition> {};
struct ExperditionEventStore : ReferenceStore<Model::ExperditionEvent> {};
// EventPlayerExperditionStore::Load loads this store and the two below before it checks the saved
// missions against them.
struct ExperditionMissionStore : ReferenceStore<Model::ExperditionMission> {};
struct ExperditionMissionCategoryStore : ReferenceStore<Model::ExperditionMissionCategory> {};
struct ExperditionMissionRewardStore : ReferenceStore<Model::ExperditionMissionReward> {};

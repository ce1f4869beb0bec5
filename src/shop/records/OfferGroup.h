// When an offer comes up, how long it stays, and what may follow once it was bought.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "lobby/features/records/FeatureFilter.h"

#include <cstdint>

namespace Model {

// One possible successor to an offer that was bought. It leads to a whole group and not to a
// single offer.
struct ChainedOfferPool {
    std::string OfferGroupReference;
    int Weight = 0;
    // The default 0 is not negative, so it does not hand the choice of duration back to the offer.
    int DurationSeconds = 0; // negative: as long as the offer says itself
    bool Enabled = false;

    std::shared_ptr<Model::OfferGroup const> OfferGroup() const;
};

// The schedule shared by several offers. The group holds no list of them: each offer names its
// group through GroupReference.
struct OfferGroup {
    // Numbered from None = 0 in the order of the list, so new triggers belong at the end if
    // existing numbers are to stay.
    enum class Trigger : std::int32_t {
        None,
        EnterLobby,
        EnterResults,
        EnterGoals,
        EnterLeagues,
        EnterExpertsTab,
        EnterCustomizeTab,
        EnterGachaTab,
        EnterShop,
        EnterStageCarousel,
        EnterEvent,
        AfterLoseGameEnterLobby,
        Test,
        ChainLto
    };

    std::string Reference;
    std::string NameReference;
    std::string DescriptionReference;
    int Priority = 0;
    bool PriorityOverride = false; // may come up although something better is shown
    DateTime StartTime;            // the zero date: no limit
    DateTime EndTime;              // the zero date: no limit
    // With 120 minutes here and EndTime 30 minutes away, a group with HardCutoff ends after 30.
    int DurationMinutes = 0;
    int CoolDownMinutes = 0; // until it may come up again
    bool HardCutoff = false; // ends with EndTime, however short that makes it
    int MinDurationMinutes = 0;
    // Zero lifts this limit, whereas ReminderMinutes below is switched off by a negative number
    // and not by zero.
    int MaxActivations = 0; // 0: no limit
    std::vector<Trigger> Triggers;
    std::vector<FeatureFilter> Filters;
    // Belongs to Triggers by position: the second parameter goes with the second trigger. Adding,
    // removing or sorting entries in one list requires the same change in the other.
    std::vector<std::string> TriggerParameters; // one for each trigger
    int ReminderMinutes = 0;                    // negative: never
    std::vector<ChainedOfferPool> ChainedOfferPools;
    // Despite its name it does not count in hundredths: a chance of one in four is 0.25, not 25.
    float ChainPercentChance = 0; // a fraction: 1 is always
    bool ChainEnabled = false;
    bool ShowsInMiniStore = false;

    std::string Name() const;
    std::string Description() const;
    std::vector<std::shared_ptr<Offer const>> Offers() const;
    bool WithinActiveTime() const;

    // An empty parameter stands for any.
    bool MatchesTriggerAndParameter(Trigger trigger, std::string_view parameter) const;
    // True for a group without filters, since all_of holds for an empty list. Otherwise it stops
    // at the first filter that is not met.
    bool FilterCriteriaMet() const { return std::ranges::all_of(Filters, &FeatureFilter::CriteriaMet); }
    // None when the player meets the criteria of no offer.
    std::shared_ptr<Offer const> GetHighestPriorityEligibleOffer() const;
};

}

template <> struct Names<Model::OfferGroup::Trigger> {
    using Trigger = Model::OfferGroup::Trigger;
    // Lists every trigger once. One that is added to the enum has to be added here by hand, as
    // nothing fails to compile without it.
    static constexpr std::pair<Trigger, std::string_view> entries[]{
        {Trigger::None, "None"},
        {Trigger::EnterLobby, "EnterLobby"},
        {Trigger::EnterResults, "EnterResults"},
        {Trigger::EnterGoals, "EnterGoals"},
        {Trigger::EnterLeagues, "EnterLeagues"},
        {Trigger::EnterExpertsTab, "EnterExpertsTab"},
        {Trigger::EnterCustomizeTab, "EnterCustomizeTab"},
        {Trigger::EnterGachaTab, "EnterGachaTab"},
        {Trigger::EnterShop, "EnterShop"},
        {Trigger::EnterStageCarousel, "EnterStageCarousel"},
        {Trigger::EnterEvent, "EnterEvent"},
        {Trigger::AfterLoseGameEnterLobby, "AfterLoseGameEnterLobby"},
        {Trigger::Test, "Test"},
        {Trigger::ChainLto, "ChainLto"},
    };
};

template <> struct Describe<Model::ChainedOfferPool> {
    static constexpr std::string_view name = "ChainedOfferPool";
    // The key "offer_group" is given by hand because the member is called OfferGroupReference, and
    // To names the kind of record it refers to.
    static constexpr FieldList fields{
        Field{"offer_group", &Model::ChainedOfferPool::OfferGroupReference, To<Model::OfferGroup>},
        Member<&Model::ChainedOfferPool::Weight>,
        Member<&Model::ChainedOfferPool::DurationSeconds>,
        Member<&Model::ChainedOfferPool::Enabled>,
    };
};

template <> struct Describe<Model::OfferGroup> {
    static constexpr std::string_view name = "OfferGroup";
    // Name and description refer to translations, so their keys differ from the members' names.
    // The triggers and their parameters are two separate fields here as well, and nothing in this
    // list ties their lengths together.
    static constexpr FieldList fields{
        Member<&Model::OfferGroup::Reference>,
        Field{"name", &Model::OfferGroup::NameReference, To<Model::Translation>},
        Field{"description", &Model::OfferGroup::DescriptionReference, To<Model::Translation>},
        Member<&Model::OfferGroup::Priority>,
        Member<&Model::OfferGroup::PriorityOverride>,
        Member<&Model::OfferGroup::StartTime>,
        Member<&Model::OfferGroup::EndTime>,
        Member<&Model::OfferGroup::DurationMinutes>,
        Member<&Model::OfferGroup::CoolDownMinutes>,
        Member<&Model::OfferGroup::HardCutoff>,
        Member<&Model::OfferGroup::MinDurationMinutes>,
        Member<&Model::OfferGroup::MaxActivations>,
        Member<&Model::OfferGroup::Triggers>,
        Member<&Model::OfferGroup::Filters>,
        Member<&Model::OfferGroup::TriggerParameters>,
        Member<&Model::OfferGroup::ReminderMinutes>,
        Member<&Model::OfferGroup::ChainedOfferPools>,
        Member<&Model::OfferGroup::ChainPercentChance>,
        Member<&Model::OfferGroup::ChainEnabled>,
        Member<&Model::OfferGroup::ShowsInMiniStore>,
    };
};

// Chained pools are not stored separately; they are part of the group that lists them.
struct OfferGroupStore : ReferenceStore<Model::OfferGroup> {};

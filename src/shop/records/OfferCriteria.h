// A condition for offers. The values are text; what they mean depends on the criterion.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

#include <cstdint>

namespace Model {

// One row is one condition. A group with a row for Level and another for VIPActive therefore suits
// only players who meet both; alternatives need separate groups.
struct OfferCriteria {
    // The values follow the order of the list, starting with None = 0, so a new criterion at the
    // end leaves the existing numbers as they are.
    enum class Criteria : std::int32_t {
        None,
        Level,
        LifetimeSpend,
        CannotAffordHighestStage,
        Date,
        LargestIAPPurchase,
        UserValue,
        LeagueRollover,
        MinutesToLeagueRollover,
        PowerUpBottomedOut,
        PowerUpImpulsed,
        PowerUpDesired,
        SpeedUpDesired,
        VIPActive,
        MinutesToVIPExpired,
        EventStart,
        EventActive,
        MinutesToEventEnd,
        LtoPrediction,
        DaysSinceInstall,
        DaysSinceLastSpend
    };

    std::string Reference;
    std::string Group; // offers name the group, and all of it must hold
    // Decides how the three texts below are to be read, so changing it in a row usually means
    // changing them too.
    Criteria Criterion = Criteria::None;
    // Kept as text so that one row layout can serve numbers, dates and other kinds of value alike.
    std::string MinValue;
    std::string MaxValue;
    std::string SpecificValue;
};

}

template <> struct Names<Model::OfferCriteria::Criteria> {
    using Criteria = Model::OfferCriteria::Criteria;
    // Pairs every criterion with the text that names it. An enumerator added above needs its line
    // here, which the compiler does not enforce.
    static constexpr std::pair<Criteria, std::string_view> entries[]{
        {Criteria::None, "None"},
        {Criteria::Level, "Level"},
        {Criteria::LifetimeSpend, "LifetimeSpend"},
        {Criteria::CannotAffordHighestStage, "CannotAffordHighestStage"},
        {Criteria::Date, "Date"},
        {Criteria::LargestIAPPurchase, "LargestIAPPurchase"},
        {Criteria::UserValue, "UserValue"},
        {Criteria::LeagueRollover, "LeagueRollover"},
        {Criteria::MinutesToLeagueRollover, "MinutesToLeagueRollover"},
        {Criteria::PowerUpBottomedOut, "PowerUpBottomedOut"},
        {Criteria::PowerUpImpulsed, "PowerUpImpulsed"},
        {Criteria::PowerUpDesired, "PowerUpDesired"},
        {Criteria::SpeedUpDesired, "SpeedUpDesired"},
        {Criteria::VIPActive, "VIPActive"},
        {Criteria::MinutesToVIPExpired, "MinutesToVIPExpired"},
        {Criteria::EventStart, "EventStart"},
        {Criteria::EventActive, "EventActive"},
        {Criteria::MinutesToEventEnd, "MinutesToEventEnd"},
        {Criteria::LtoPrediction, "LtoPrediction"},
        {Criteria::DaysSinceInstall, "DaysSinceInstall"},
        {Criteria::DaysSinceLastSpend, "DaysSinceLastSpend"},
    };
};

template <> struct Describe<Model::OfferCriteria> {
    static constexpr std::string_view name = "OfferCriteria";
    // The member is called Criterion while its type is Criteria; the description goes by the
    // member.
    static constexpr FieldList fields{
        Member<&Model::OfferCriteria::Reference>, Member<&Model::OfferCriteria::Group>,
        Member<&Model::OfferCriteria::Criterion>, Member<&Model::OfferCriteria::MinValue>,
        Member<&Model::OfferCriteria::MaxValue>,  Member<&Model::OfferCriteria::SpecificValue>,
    };
};

// Rows are stored singly, each under its own Reference; Group is an ordinary field that several of
// them may share.
struct OfferCriteriaStore : ReferenceStore<Model::OfferCriteria> {};

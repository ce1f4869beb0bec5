// Events that pay more for every match: so many percent of experience or soft currency on top.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// Has the same fields as the soft currency row below, but is a type of its own because
// ReferenceStore and Describe are both chosen by type. One row can serve several events.
struct FlashEventXpBonus {
    std::string Reference;
    int BonusPercentage = 0;
    std::vector<std::string> EventReference;
};

struct FlashEventSoftCurrencyBonus {
    std::string Reference;
    int BonusPercentage = 0;
    std::vector<std::string> EventReference;
};

}

template <> struct Describe<Model::FlashEventXpBonus> {
    static constexpr std::string_view name = "FlashEventXpBonus";
    // The event field is given its name by hand, as the member is called EventReference; To ties
    // its strings to rows of DynamicEvent.
    static constexpr FieldList fields{
        Member<&Model::FlashEventXpBonus::Reference>,
        Member<&Model::FlashEventXpBonus::BonusPercentage>,
        Field{"event", &Model::FlashEventXpBonus::EventReference, To<Model::DynamicEvent>},
    };
};

template <> struct Describe<Model::FlashEventSoftCurrencyBonus> {
    using Row = Model::FlashEventSoftCurrencyBonus;
    static constexpr std::string_view name = "FlashEventSoftCurrencyBonus";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::BonusPercentage>,
        Field{"event", &Row::EventReference, To<Model::DynamicEvent>},
    };
};

// The base templates of both stores are instantiated explicitly in Stores.cpp.
struct FlashEventXpBonusStore : ReferenceStore<Model::FlashEventXpBonus> {};
struct FlashEventSoftCurrencyBonusStore : ReferenceStore<Model::FlashEventSoftCurrencyBonus> {};

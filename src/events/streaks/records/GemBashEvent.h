// Spend gems, climb a ladder of rewards. The event bears the reference of the dynamic event that schedules it.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct GemBashRewardTiers {
    int GemRequirement = 0; // spent since the player joined
    std::vector<ItemAmountWithData> Rewards;
};

struct GemBashEvent {
    std::string Reference;
    std::vector<GemBashRewardTiers> RewardTiers; // lowest first
    std::string DynamicEventReference;
};

}

template <> struct Describe<Model::GemBashRewardTiers> {
    static constexpr std::string_view name = "GemBashRewardTiers";
    static constexpr FieldList fields{
        Member<&Model::GemBashRewardTiers::GemRequirement>,
        Member<&Model::GemBashRewardTiers::Rewards>,
    };
};

template <> struct Describe<Model::GemBashEvent> {
    static constexpr std::string_view name = "GemBashEvent";
    static constexpr FieldList fields{
        Member<&Model::GemBashEvent::Reference>,
        Member<&Model::GemBashEvent::RewardTiers>,
        Field{"dynamic_event", &Model::GemBashEvent::DynamicEventReference, To<Model::DynamicEvent>},
    };
};

struct GemBashEventStore : ReferenceStore<Model::GemBashEvent> {};

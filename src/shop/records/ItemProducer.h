// Gives something every day until it expires. It bears the reference of its own item.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct ItemProducer {
    std::string Reference;
    std::string ProducerReference;
    std::vector<ItemAmountWithData> Output; // of one day
    int ExpirationInHours = 0;

    // Of all its days together.
    std::vector<ItemAmountWithData> TotalOutput() const;
};

}

template <> struct Describe<Model::ItemProducer> {
    static constexpr std::string_view name = "ItemProducer";
    static constexpr FieldList fields{
        Member<&Model::ItemProducer::Reference>,
        Field{"producer", &Model::ItemProducer::ProducerReference, To<Model::Item>},
        Member<&Model::ItemProducer::Output>,
        Member<&Model::ItemProducer::ExpirationInHours>,
    };
};

struct ItemProducerStore : ReferenceStore<Model::ItemProducer> {};

// The page behind an event's info button: short texts, each with an icon. One page serves all events of a kind, so its
// title is the kind's name.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

class IEvent;

namespace Model {

struct EventInfoData {
    std::string Reference;
    // The event's kind in lower case; the icons are named after it: "bonusxp0", "bonusxp1"...
    std::string IconPrefabPrefixes;
    std::string TitleReference;
    std::vector<std::string> ItemTranslationsReference;
};

}

template <> struct Describe<Model::EventInfoData> {
    static constexpr std::string_view name = "EventInfoData";
    static constexpr FieldList fields{
        Member<&Model::EventInfoData::Reference>,
        Member<&Model::EventInfoData::IconPrefabPrefixes>,
        Field{"title", &Model::EventInfoData::TitleReference, To<Model::Translation>},
        Field{"item_translations", &Model::EventInfoData::ItemTranslationsReference, To<Model::Translation>},
    };
};

struct EventInfoDataStore : ReferenceStore<Model::EventInfoData> {
    using ReferenceStore::Get;
    // The page of the event's kind, or none.
    static Row Get(IEvent const& event);
};

// Which banners the lobby may show, and which of them comes first.
#pragma once
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct LobbyCarouselPriority {
    std::string Reference;
    int Priority = 0; // the highest first
    bool Enabled = false;
};

}

template <> struct Describe<Model::LobbyCarouselPriority> {
    static constexpr std::string_view name = "LobbyCarouselPriority";
    static constexpr FieldList fields{
        Member<&Model::LobbyCarouselPriority::Reference>,
        Member<&Model::LobbyCarouselPriority::Priority>,
        Member<&Model::LobbyCarouselPriority::Enabled>,
    };
};

struct LobbyCarouselPriorityStore : ReferenceStore<Model::LobbyCarouselPriority> {};

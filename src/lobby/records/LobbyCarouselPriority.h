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
        Field{"reference", &Model::LobbyCarouselPriority::Reference},
        Field{"priority", &Model::LobbyCarouselPriority::Priority},
        Field{"enabled", &Model::LobbyCarouselPriority::Enabled},
    };
};

struct LobbyCarouselPriorityStore : ReferenceStore<Model::LobbyCarouselPriority> {};

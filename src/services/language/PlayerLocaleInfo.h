// Where the player lives, as his account remembers it.
#pragma once
#include "data/local/PlayerData.h"

namespace Services::Language {

struct PlayerLocaleInfo : PlayerRecord<PlayerLocaleInfo> {
    PlayerLocaleInfo()
        : PlayerRecord("player_locale_info") {}

    std::string RegionKey; // "US"; empty until the first start has asked the device

    void UpdateData(std::string regionKey) {
        RegionKey = std::move(regionKey);
        Write();
    }
};

}

template <> struct Describe<Services::Language::PlayerLocaleInfo> {
    static constexpr std::string_view model = "player_locale_info";
    static constexpr FieldList fields{Member<&Services::Language::PlayerLocaleInfo::RegionKey>};
};

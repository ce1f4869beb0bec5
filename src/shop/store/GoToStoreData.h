// Asks the scene for a shop. The lobby opens its own unless the mini store is preferred; other scenes have only that.
#pragma once
#include "core/flow/keys/ShopKeys.h"
#include "shop/records/MiniStoreData.h"

struct LobbyStoreData {
    std::string ItemReferenceToScrollTo{}; // empty: the top
};

struct GoToStoreData {
    std::shared_ptr<::MiniStoreData> MiniStoreData{};
    std::optional<::LobbyStoreData> LobbyStoreData{};
    bool PreferMiniStore = false;
};

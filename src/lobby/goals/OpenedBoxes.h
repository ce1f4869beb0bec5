// How many boxes of each metal were opened together, whether they were won or bought.
#pragma once
#include "rewards/GrantedRewards.h"

struct OpenedBoxes {
    explicit OpenedBoxes(GiftBoxRewards const& boxes) {
        for (auto const& [box, contents] : boxes) {
            int const count = static_cast<int>(contents.size());
            if (box == ItemStore::BRONZE_BOX || box == ItemStore::SHOP_BRONZE_BOX) Bronze += count;
            if (box == ItemStore::SILVER_BOX || box == ItemStore::SHOP_SILVER_BOX) Silver += count;
            if (box == ItemStore::GOLD_BOX || box == ItemStore::SHOP_GOLD_BOX) Gold += count;
            All += count;
        }
    }

    int Bronze = 0;
    int Silver = 0;
    int Gold = 0;
    int All = 0;
};

// What is about to be granted: rewards as reference data states them, and extra amounts for some reason.
#pragma once
#include "rewards/ItemAmounts.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

enum class BonusItemReason { DynamicEventBonusXp, DynamicEventBonusSoftCurrency, DynamicEventBonusDrop };

struct BonusItemAmount {
    std::string Item;
    int Amount = 0;
    BonusItemReason Reason = BonusItemReason::DynamicEventBonusXp;
    std::string Source; // the event that gave it, as the analytics know it
};

// The part of an item's amount that is a bonus, for one reason or for any.
int AmountDueToBonus(std::vector<BonusItemAmount> const& bonuses, std::string_view itemReference,
                     std::optional<BonusItemReason> reason = std::nullopt);

class ItemsToGrant {
public:
    explicit ItemsToGrant(std::vector<ItemAmountWithData> baseAmounts = {}, std::vector<BonusItemAmount> bonuses = {})
        : BaseItemAmounts(std::move(baseAmounts))
        , BonusItemAmounts(std::move(bonuses)) {}

    std::vector<ItemAmountWithData> BaseItemAmounts;
    std::vector<BonusItemAmount> BonusItemAmounts;

    // As the player would get it now, with alternates in place of what is of no use.
    ItemAmounts Total() const;
    int GetTotalAmount(std::string_view itemReference) const { return Total().Amount(itemReference); }
    int GetBaseAmount(std::string_view itemReference) const;
    int GetTotalAmountOfItemDueToBonus(std::string_view itemReference,
                                       std::optional<BonusItemReason> reason = std::nullopt) const {
        return AmountDueToBonus(BonusItemAmounts, itemReference, reason);
    }
};

}

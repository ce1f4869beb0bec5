// Most items are simply counted. Those that are more than a number say here what happens when the player gets them: a
// gift box is opened, a cosmetic is new in the wardrobe, event points go to the event. A feature adds a row to the
// table.
#pragma once
#include "rewards/GrantedRewards.h"
#include "rewards/TransactionData.h"

#include <map>

namespace Model {
class User;

// One kind of item on its way to the player.
struct ItemGrant {
    std::string Reference;
    std::int64_t Quantity = 0;
    std::int64_t QuantityBefore = 0; // what the log and the listeners hear
    TransactionData* Data = nullptr; // may be missing; then nothing is logged
    bool ActiveEventsOnly = true;
};

struct GrantRule {
    // The reward is neither counted nor logged as an item: memberships and random cards.
    std::function<GrantedRewards(User&, ItemAmountWithData const&, TransactionData&)> Redeem;
    // Logged, but not counted: gift boxes and event points.
    std::function<GrantedRewards(User&, ItemGrant&)> Open;
    // Counted. Looks at the player before that, and does what it returns afterwards.
    std::function<std::function<void()>(User&, ItemGrant const&)> Accompany;
};

std::map<Item::Types, GrantRule>& GrantRules();

}

// What the premium pass brings beside its prizes. A perk works while the player holds its item, and ends with the pass.
// If only the clock had ended it, the items come back with their season.
#pragma once
#include "core/collections/ListExtensions.h"
#include "events/battlepass/records/BattlePassPerks.h"
#include "shop/records/Purchase.h"

namespace Model {
class User;
}

namespace BattlePassPerks {

// The first perk of a kind that comes with a purchase: `SoldWith<BattlePassEventPointLimitPerkStore>(*premium)`.
template <class PerkStore> typename PerkStore::Row SoldWith(Model::Purchase const& premium) {
    return PerkStore::Find([&](auto const& perk) {
        return ListExtensions::Contains(ListExtensions::Map(premium.Output, &Model::ItemAmountWithData::ItemReference),
                                        perk.ApplyingItemReference);
    });
}

// Extra points or medals for winning the box at that place of a stage. Both lists of a perk end where its bonus does.
int BonusForBox(Model::User const& user, std::ptrdiff_t place,
                std::vector<int> Model::BattlePassEventPointIncreasePerk::*bonuses);
bool ExtraBoxSlotPerkActive();
void EndWith(std::string const& season, Model::User& user);
void ComeBackWith(std::string const& season);

}

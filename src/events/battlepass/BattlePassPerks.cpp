#include "events/battlepass/BattlePassPerks.h"

#include "data/settings/ABTests.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"

namespace BattlePassPerks {
namespace {

template <class PerkStore> void ConsumeAllOf(Model::User& user) {
    for (auto const& perk : PerkStore::All())
        if (auto const held = user.ItemCount(perk->ApplyingItemReference); held > 0) {
            TransactionData const data("Todo", "todo"); // so the service knows it
            user.Consume(perk->ApplyingItemReference, &data, held);
        }
}

}

int BonusForBox(Model::User const& user, std::ptrdiff_t place,
                std::vector<int> Model::BattlePassEventPointIncreasePerk::*bonuses) {
    std::int64_t sum = 0;
    for (auto const& perk : BattlePassEventPointIncreasePerkStore::All())
        if (auto const& list = (*perk).*bonuses; place >= 0 && place < std::ssize(list))
            sum += std::min<std::int64_t>(user.ItemCount(perk->ApplyingItemReference), INT32_MAX) * list[place];
    return Clamped<int>(sum);
}

bool ExtraBoxSlotPerkActive() {
    return ABTests::IsActive(ABTests::EXTRA_BOX_SLOT_PERK) &&
           BattlePassEventExtraBoxSlotPerkStore::Find([](auto const& perk) {
               return PlayerItemStore::GetQuantity(perk.ApplyingItemReference) > 0;
           }) != nullptr;
}

void ConsumeAll(Model::User& user) {
    ConsumeAllOf<BattlePassEventPointLimitPerkStore>(user);
    ConsumeAllOf<BattlePassEventPointIncreasePerkStore>(user);
    ConsumeAllOf<BattlePassEventGiftboxTimeDiscountPerkStore>(user);
    ConsumeAllOf<BattlePassEventExtraBoxSlotPerkStore>(user);
}

}

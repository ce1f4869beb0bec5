/*
 * Takes the perk items away when a season ends and gives them back if it goes on. EndWith consumes
 * them and puts the quantities aside under the season's name; ComeBackWith reads that record and
 * restores them. The other methods work out from the items held what the perks bring right now.
 */
#include "events/battlepass/BattlePassPerks.h"

#include "data/local/Chapter.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"

namespace BattlePassPerks {
namespace {

Chapter const perksOfSeason("season_perks", {});

template <class PerkStore> void ConsumeAllOf(Model::User& user, Chapter::Content& consumed) {
    for (auto const& perk : PerkStore::All())
        if (auto const held = user.ItemCount(perk->ApplyingItemReference); held > 0) {
            TransactionData const data("Todo", "todo"); // so the service knows it
            user.Consume(perk->ApplyingItemReference, &data, held);
            consumed.insert_or_assign(perk->ApplyingItemReference, held);
        }
}

}

int BonusForBox(Model::User const& user, std::ptrdiff_t place,
                std::vector<int> Model::BattlePassEventPointIncreasePerk::*bonuses) {
    std::int64_t sum = 0;
    // With bonuses of 1, 2 and 3 and two items held, place 1 adds 2 * 2 = 4, while place 3 lies
    // past the end and adds nothing. The count is capped so that one product fits into 64 bits.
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

void EndWith(std::string const& season, Model::User& user) {
    Chapter::Content consumed;
    Com::Tarv::Sqlite::Transaction transaction;
    ConsumeAllOf<BattlePassEventPointLimitPerkStore>(user, consumed);
    ConsumeAllOf<BattlePassEventPointIncreasePerkStore>(user, consumed);
    ConsumeAllOf<BattlePassEventGiftboxTimeDiscountPerkStore>(user, consumed);
    ConsumeAllOf<BattlePassEventExtraBoxSlotPerkStore>(user, consumed);
    // A repeated call finds nothing left to consume and mustn't replace the earlier record with an
    // empty one.
    if (!consumed.empty()) perksOfSeason.PutAside(season, consumed);
    transaction.Commit();
}

void ComeBackWith(std::string const& season) {
    auto const consumed = perksOfSeason.Read(season);
    if (!consumed) return;
    Com::Tarv::Sqlite::Transaction transaction;
    perksOfSeason.Take(season);
    // The larger quantity wins and they aren't added up: 1 held and 2 put aside give 2, not 3.
    for (auto const& [item, held] : *consumed)
        PlayerItemStore::SetQuantity(item, std::max(PlayerItemStore::GetQuantity(item), held.AsInteger()));
    transaction.Commit();
}

}

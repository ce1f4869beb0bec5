/*
 * Keeps the owned experts in one shared Roster and turns cards into experts on demand. Lookups go
 * through Get, which falls back on CreateFromFirstCard, so merely asking about an expert can spend
 * a card and write a record. When cards arrive, the callback from CardGrantRule leads to
 * AfterCardsCame, which sees to legendary experts, updates the statistics and announces the
 * change. Load has to come first, since Get finds nobody before it.
 */
#include "lobby/experts/PlayerExpertStore.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "player/GrantRules.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"

namespace PlayerExpertStore {
namespace {

struct Roster {
    bool loaded = false;
    OrderedMap<std::string, Owned> experts;
    std::vector<std::string> newLegendaryExperts;
};

Roster& Own() { return RunState<Roster>(); }

std::vector<Owned> Records() {
    return ListExtensions::Map(Own().experts, [](auto const& entry) { return entry.second; });
}

// The first card is spent on the expert himself: 3 cards become an expert at level 1 and 2 cards.
// Card count and record are written in one transaction because each makes sense only with the
// other.
Owned CreateFromFirstCard(std::string const& reference) {
    auto const cards = PlayerItemStore::GetQuantity(reference);
    if (cards <= 0 || ItemStore::TypeOf(reference) != Model::Item::Types::Expert || !ExpertStore::Contains(reference))
        return nullptr;
    auto const expert = std::make_shared<Model::PlayerExpert>(reference);
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerItemStore::SetQuantity(reference, cards - 1);
    Own().experts.insert_or_assign(reference, expert);
    expert->Write();
    transaction.Commit();
    return expert;
}

bool OwnsAllRegularExpertsOf(std::string const& stageReference) {
    return std::ranges::all_of(GetExpertsForStage(stageReference), [](auto const& expert) {
        return expert->Legendary || IsExpertOwned(expert->Reference);
    });
}

bool HasCardsToUpgrade(std::string const& reference, Model::User const& user) {
    auto const expert = Get(reference);
    return expert && expert->HasCardsToUpgrade(user);
}

void AfterCardsCame(Model::User& user, std::string const& reference, bool couldUpgradeBefore) {
    // Comes first, so that All below already counts a legendary expert just granted. Legendary
    // cards skip it, as they help to complete no stage.
    if (auto const expert = ExpertStore::Get(reference); expert && !expert->Legendary) UpdateLegendaryExpertData(user);
    PlayerStats::GetUserInstance()->UpdateCollectedExperts(ListExtensions::Map(All(), &Model::PlayerExpert::Rarity));
    // Counts only the step from too few to enough: at a cost of 5, going from 4 cards to 6 adds
    // one, going from 6 to 8 adds nothing.
    if (!couldUpgradeBefore && HasCardsToUpgrade(reference, user)) ++user.UpgradeableExperts;
    EventManager::Trigger(EventKeys::ExpertDataUpdated);
}

}

void Load(bool force) {
    if (Loaded() && !force) return;
    Own().loaded = true;
    // The definitions must be there before the records, because ClearAndAddFromList drops a record
    // whose expert ExpertStore does not contain.
    ExpertStore::Load(force);
    ClearAndAddFromList(PlayerData::ReadAllFromDB<Model::PlayerExpert>());
}

void Unload() { Own().loaded = false; }
bool Loaded() { return Own().loaded; }

void ClearAndAddFromList(std::vector<Owned> const& records) {
    Own().experts.clear();
    for (auto const& record : records)
        if (ExpertStore::Contains(record->Reference)) Own().experts.insert_or_assign(record->Reference, record);
    ClearNewLegendaryExperts();
}

Owned Get(std::string const& reference) {
    // Before Load the roster may lack experts who are already owned; a spare card would then pass
    // for a first one and start the expert anew at level 1.
    if (!Loaded()) return nullptr;
    auto const* known = Own().experts.get_if(reference);
    return known ? *known : CreateFromFirstCard(reference);
}

bool IsExpertOwned(std::string const& reference) { return Get(reference) != nullptr; }

void UpdateOwnedExperts() {
    for (auto const& expert : ExpertStore::All()) Get(expert->Reference);
}

std::vector<Owned> All() {
    UpdateOwnedExperts();
    return Records();
}

std::vector<std::string> AllKeys() {
    return ListExtensions::Map(All(), [](Owned const& expert) { return expert->Reference; });
}

Owned Find(std::function<bool(Model::PlayerExpert const&)> const& holds) {
    return ListExtensions::Find(All(), [&](Owned const& expert) { return holds(*expert); });
}

std::vector<ExpertStore::Row> GetExpertsForStage(std::string const& stageReference, bool ownedOnly) {
    return ExpertStore::All([&](Model::Expert const& expert) {
        return expert.UnlockStageReference == stageReference && (!ownedOnly || IsExpertOwned(expert.Reference));
    });
}

int UpgradeableCount(Model::User const& user, bool cardsOnly) {
    // Records converts no first cards, so an expert for whom nobody has asked yet is not counted.
    return ListExtensions::CountWhere(Records(), [&](Owned const& expert) {
        return cardsOnly ? expert->HasCardsToUpgrade(user) : expert->CanUpgrade(user);
    });
}

int NumUpgradesMade() {
    // Experts at levels 1, 3 and 4 give 0 + 2 + 3 = 5.
    return ListExtensions::Sum(Records(), [](Owned const& expert) { return std::max(0, expert->Level - 1); });
}

void UpdateLegendaryExpertData(Model::User& user) {
    for (auto const& expert : ExpertStore::All([](auto const& each) { return each.Legendary; })) {
        // Once the card below is granted, IsExpertOwned holds for this expert, so a later call
        // passes him over.
        if (IsExpertOwned(expert->Reference) || !OwnsAllRegularExpertsOf(expert->UnlockStageReference)) continue;
        TransactionData data("legendary_reward_receive", expert->Reference);
        user.UnsafeGrant(expert->Reference, &data, 1, true);
        Own().newLegendaryExperts.push_back(expert->Reference);
    }
}

bool HasLegendaryExpertForStage(std::string const& stageReference) {
    return std::ranges::any_of(GetExpertsForStage(stageReference, true), &Model::Expert::Legendary);
}

std::vector<std::string> NewLegendaryExperts() { return Own().newLegendaryExperts; }
void ClearNewLegendaryExperts() { Own().newLegendaryExperts.clear(); }

Model::GrantRule CardGrantRule() {
    Model::GrantRule rule;
    rule.Accompany = [](Model::User& user, Model::ItemGrant const& grant) -> Callback {
        // Determined here for comparison in the returned callback, which holds the user by
        // reference and so must not outlive him.
        bool const couldUpgrade = grant.QuantityBefore > 0 && HasCardsToUpgrade(grant.Reference, user);
        return [&user, reference = grant.Reference, couldUpgrade] { AfterCardsCame(user, reference, couldUpgrade); };
    };
    return rule;
}

}

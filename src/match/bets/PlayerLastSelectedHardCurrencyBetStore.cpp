/*
 * Keeps the player's latest choice per stage as a list in memory and mirrors it to a paged
 * collection of JSON strings. Load has to run before an update or a reset, because both write
 * through the collection that it opens. Lookups read the list in memory, and a change rewrites the
 * stored list as a whole.
 */
#include "match/bets/PlayerLastSelectedHardCurrencyBetStore.h"

#include "core/collections/JsonPayload.h"
#include "data/local/PagedCollections.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "lobby/stages/records/Stage.h"

namespace {

struct PlayerLastSelectedBetForStage {
    std::string StageReference;
    std::optional<std::string> HardCurrencyBetTierReference; // none: played without a bet

    // A choice without a tier needs nothing but its stage, so it outlives changes to the tiers.
    bool IsValid() const {
        return StageStore::Contains(StageReference) &&
               (!HardCurrencyBetTierReference || HardCurrencyBetTierStore::Contains(*HardCurrencyBetTierReference));
    }
};

struct LastSelectedBets {
    std::optional<PlayerDataStringCollection> stored;
    std::vector<PlayerLastSelectedBetForStage> entries;

    auto Find(Model::Stage const& stage) {
        return std::ranges::find(entries, stage.Reference, &PlayerLastSelectedBetForStage::StageReference);
    }
};

}

template <> struct Describe<PlayerLastSelectedBetForStage> {
    // Saved entries are written and read under these keys, so they must stay as they are for older
    // data to be understood.
    static constexpr FieldList fields{
        Field{"stg_ref", &PlayerLastSelectedBetForStage::StageReference},
        Field{"bet_ref", &PlayerLastSelectedBetForStage::HardCurrencyBetTierReference},
    };
};

namespace PlayerLastSelectedHardCurrencyBetStore {
namespace {

// The one page takes as many as it has room for.
void Write(LastSelectedBets& bets) {
    // Clearing and refilling share one transaction, since between the two the stored list lacks
    // entries.
    Com::Tarv::Sqlite::Transaction transaction;
    bets.stored.value().Clear();
    for (auto const& entry : bets.entries) bets.stored->Add(ToJson(entry).Write());
    transaction.Commit();
}

}

void Load(bool force) {
    auto& bets = RunState<LastSelectedBets>();
    if (bets.stored && !force) return;
    // IsValid asks both stores about the parsed entries, so they are loaded first.
    StageStore::Load();
    HardCurrencyBetTierStore::Load();
    // Assigning a fresh value also empties the entries, so a forced load does not add them twice.
    bets = {.stored = PlayerDataStringCollection("last_selected_hc_bets", 1)};
    for (auto const& text : bets.stored->AsList())
        if (auto const entry = JsonPayload::Parse<PlayerLastSelectedBetForStage>(text); entry && entry->IsValid())
            bets.entries.push_back(*entry);
}

void Unload() { RunState<LastSelectedBets>() = {}; }

void UpdateLastSelectedBetForStage(Model::Stage const& stage, Model::HardCurrencyBetTier const* tier) {
    auto& bets = RunState<LastSelectedBets>();
    auto const known = bets.Find(stage);
    // A known stage is overwritten in place and a new one goes to the end, which keeps one entry
    // per stage.
    auto& entry = known != bets.entries.end() ? *known : bets.entries.emplace_back();
    entry = {stage.Reference, tier ? std::optional(tier->Reference) : std::nullopt};
    Write(bets);
}

Model::LastSelectedHardCurrencyBet GetLastSelectedBetForStage(Model::Stage const& stage) {
    using Types = Model::LastSelectedHardCurrencyBet::LastSelectedTypes;
    auto& bets = RunState<LastSelectedBets>();
    auto const entry = bets.Find(stage);
    // No entry gives the type None, which is not the same as an entry without a tier: that one
    // means the stage was played for coins.
    if (entry == bets.entries.end()) return {};
    if (!entry->HardCurrencyBetTierReference) return {.LastSelectedType = Types::SoftCurrencyBet};
    return {Types::HardCurrencyBet, HardCurrencyBetTierStore::Get(*entry->HardCurrencyBetTierReference)};
}

void Reset() {
    auto& bets = RunState<LastSelectedBets>();
    bets.entries.clear();
    Write(bets);
}

}

/*
 * Holds the player's stamp cards in memory for the run and mirrors them in the local database.
 * Load reads the rows and resolves their references into cards; a row that cannot be resolved is
 * skipped or deleted. The lookups see only what is in memory, so Load has to come first. Write and
 * Delete change the card, its reward track and the held copy together. Cards are kept by the
 * reference of their design, so there is at most one for each design.
 */
#include "shop/stamps/PlayerStampCardStore.h"

#include "core/time/TimeTools.h"
#include "data/local/PlayerData.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "rewards/tracks/PlayerRewardTrackStore.h"

namespace {

// The stored form of a card: references in place of pointers, and dates as text.
struct PlayerStampCardRawData : PlayerRecord<PlayerStampCardRawData> {
    using PlayerRecord::PlayerRecord;

    std::string StampCardOrderReference;
    std::string StampCardReference;
    std::uint32_t GenerationIndex = 0;
    std::string CardStartTime;
    std::string CardEndTime; // empty until the first stamp
    std::string RewardTrackReference;
    std::uint32_t RealMoneySpent = 0;
    std::uint32_t HardCurrencyEquivalentEarnedFromEligiblePurchases = 0;
};

struct HeldStampCards {
    // Tells a player without cards from cards that were not read yet, since the map is empty in
    // both cases.
    bool Loaded = false;
    OrderedMap<std::string, Model::PlayerStampCard> ByDesign;
};

}

template <> struct Describe<PlayerStampCardRawData> {
    using Record = PlayerStampCardRawData;
    static constexpr std::string_view model = Model::PlayerStampCardStore::MODEL;
    static constexpr FieldList fields{
        Member<&Record::StampCardOrderReference>,
        Member<&Record::StampCardReference>,
        Member<&Record::GenerationIndex>,
        Member<&Record::CardStartTime>,
        Member<&Record::CardEndTime>,
        Member<&Record::RewardTrackReference>,
        Member<&Record::RealMoneySpent>,
        Field{"hc_earned_from_eligible_purchases", &Record::HardCurrencyEquivalentEarnedFromEligiblePurchases},
    };
};

namespace Model::PlayerStampCardStore {

static auto& HeldCards() { return RunState<HeldStampCards>().ByDesign; }

static void ReadCard(PlayerStampCardRawData const& record) {
    auto const& tracks = PlayerRewardTrackStore::Instance();
    auto const order = StampCardOrderStore::Get(record.StampCardOrderReference);
    auto const design = StampCardStore::Get(record.StampCardReference);
    auto const track = RewardTrackStore::Get(record.RewardTrackReference);
    // A card is of use only with its order, its design, its track and the player's progress on
    // that track. If one is missing the row is deleted, but only when all three depots hold data;
    // otherwise a failed load would cost the player the card.
    if (!order || !design || !track || !tracks.HasPlayerRewardTrack(*track)) {
        // An empty depot is one that failed to load.
        if (StampCardOrderStore::Count() > 0 && StampCardStore::Count() > 0 && RewardTrackStore::Count() > 0)
            record.Delete();
        return;
    }
    auto const date = [](std::string const& text) { return ReadStoredDate("PlayerStampCardStore", text); };
    DateTime const start = date(record.CardStartTime);
    // Empty text means no end yet and has to be caught before parsing. Write does the reverse and
    // stores MaxValue as empty text.
    DateTime const end = record.CardEndTime.empty() ? DateTime::MaxValue() : date(record.CardEndTime);
    // A date equal to the default value counts as unreadable. The card is left out of this run,
    // but its row stays.
    if (start == DateTime() || end == DateTime()) return;
    HeldCards().insert_or_assign(design->Reference,
                                 PlayerStampCard{order, design, start, record.GenerationIndex,
                                                 tracks.GetPlayerRewardTrack(*track), record.RealMoneySpent,
                                                 record.HardCurrencyEquivalentEarnedFromEligiblePurchases, end});
}

void Load(bool force) {
    if (RunState<HeldStampCards>().Loaded && !force) return;
    // Empties the map as well, so a forced load does not keep cards whose rows are gone.
    RunState<HeldStampCards>() = {true, {}};
    // Has to come before the cards are read: ReadCard asks for the player's progress on each
    // track, and deletes a row whose track has none.
    PlayerRewardTrackStore::Instance().Load();
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerStampCardRawData>()) ReadCard(*record);
}

// Also resets Loaded, so the next Load reads from the database again without force.
void Unload() { RunState<HeldStampCards>() = {}; }

std::vector<PlayerStampCard> All() {
    std::vector<PlayerStampCard> cards;
    for (auto const& entry : HeldCards()) cards.push_back(entry.second);
    return cards;
}

std::optional<PlayerStampCard> FirstActive() {
    // Goes by the order of the map and not by start date, so with several active cards the first
    // in the map is taken.
    for (auto const& entry : HeldCards())
        if (entry.second.IsActive()) return entry.second;
    return std::nullopt;
}

void Write(PlayerStampCard const& card) {
    // The design's reference is the key of the row, so writing another card of the same design
    // replaces the earlier one.
    PlayerStampCardRawData record(card.StampCard->Reference);
    record.StampCardOrderReference = card.StampCardOrder->Reference;
    record.StampCardReference = card.StampCard->Reference;
    record.GenerationIndex = card.GenerationIndex;
    record.CardStartTime = TimeTools::StringFromDate(card.CardStartDate);
    record.CardEndTime = card.IsExpiring() ? TimeTools::StringFromDate(card.CardEndDate) : "";
    record.RewardTrackReference = card.Rewards.RewardTrack->Reference;
    record.RealMoneySpent = card.RealMoneySpent;
    record.HardCurrencyEquivalentEarnedFromEligiblePurchases = card.HardCurrencyEquivalentEarnedFromEligiblePurchases;

    // Covers the track and the card, so that progress and counters are committed as one.
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerRewardTrackStore::Instance().Write(card.Rewards);
    record.Write();
    HeldCards().insert_or_assign(record.Reference, card);
    transaction.Commit();
}

void Delete(PlayerStampCard const& card) {
    std::string const design = card.StampCard->Reference;
    // A card that is not held is left alone, and nothing is deleted from the database either.
    auto const* const held = HeldCards().get_if(design);
    if (!held) return;
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerStampCardRawData(design).Delete();
    // Takes the track from the held card and not from the one passed in. It must stay ahead of the
    // erase, because held points into the map.
    PlayerRewardTrackStore::Instance().Delete(*held->Rewards.RewardTrack);
    HeldCards().erase(design);
    transaction.Commit();
}

}

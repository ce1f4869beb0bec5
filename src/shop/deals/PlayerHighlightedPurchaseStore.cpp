/*
 * Holds the running set of deals, the expired one and their dates in memory, backed by the
 * player's local rows. Access goes through Held, which loads the rows on first use, and the
 * writing functions change memory and rows together. Both sets use the same kind of row and are
 * told apart only by the prefix of its reference. The dates share a single row, so writing one of
 * them writes the others along with it.
 */
#include "shop/deals/PlayerHighlightedPurchaseStore.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/PlayerData.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"

namespace {

// One deal in one set. The row's own reference is the prefix and the place, such as
// current_highlights_0, which is how the order of the set survives storage.
struct PlayerHighlightedPurchaseRawData : PlayerRecord<PlayerHighlightedPurchaseRawData> {
    using PlayerRecord::PlayerRecord;

    std::string HighlightedPurchaseReference;
    bool IsPurchased = false;
};

// The fixed reference means that there is one such row. The dates are kept as text and are empty
// until they are first written.
struct PlayerHighlightedPurchaseDateRawData : PlayerRecord<PlayerHighlightedPurchaseDateRawData> {
    PlayerHighlightedPurchaseDateRawData()
        : PlayerRecord("highlight_begin_end_dates") {}

    std::string StartDateString;
    std::string EndDateString;
    std::string StoreViewedDateString;
    std::string StoreFirstViewedDateString;
};

struct HeldDailyDeals {
    // Tells a player without deals from rows that have not been read yet. Without it, an empty set
    // would be loaded again on each access.
    bool Loaded = false;
    OrderedMap<std::string, bool> Current;
    OrderedMap<std::string, bool> Expired;
    PlayerHighlightedPurchaseDateRawData Dates;
};

// Their rows end with the place in the set.
constexpr std::string_view currentHighlights = "current_highlights_";
constexpr std::string_view excludedHighlights = "excluded_highlights_";

}

template <> struct Describe<PlayerHighlightedPurchaseRawData> {
    using Record = PlayerHighlightedPurchaseRawData;
    static constexpr std::string_view model = "player_highlighted_purchase";
    static constexpr FieldList fields{
        Field{"highlighted_purchase", &Record::HighlightedPurchaseReference},
        Member<&Record::IsPurchased>,
    };
};

template <> struct Describe<PlayerHighlightedPurchaseDateRawData> {
    using Record = PlayerHighlightedPurchaseDateRawData;
    static constexpr std::string_view model = "player_highlighted_purchase_dates";
    static constexpr FieldList fields{
        Field{"highlighted_purchase_start_date_string", &Record::StartDateString},
        Field{"highlighted_purchase_end_date_string", &Record::EndDateString},
        Field{"highlighted_purchase_store_viewed_date_string", &Record::StoreViewedDateString},
        Field{"highlighted_purchase_store_first_viewed_date_string", &Record::StoreFirstViewedDateString},
    };
};

namespace Model::PlayerHighlightedPurchaseStore {

// Hands out the shared state itself, not a copy, so changes made through it are seen by later
// calls. A forced Load or an Unload resets that same state.
static HeldDailyDeals& Held() {
    Load();
    return RunState<HeldDailyDeals>();
}

static DateTime ReadDealDate(std::string const& text) { return ReadStoredDate("PlayerHighlightedPurchaseStore", text); }

// The rows of one set in its order: 10 comes after 9.
static auto ReadDeals(std::string_view prefix) {
    // The table holds the rows of both sets, so the prefix has to pick out the right ones.
    auto records = ListExtensions::Filter(PlayerData::ReadAllFromDB<PlayerHighlightedPurchaseRawData>(),
                                          [&](auto const& record) { return record->Reference.starts_with(prefix); });
    // Within one prefix a longer reference means a number with more digits, so length decides
    // before the text does. By text alone, 10 would come before 2.
    std::ranges::sort(records, {}, [](auto const& one) { return std::pair(one->Reference.size(), one->Reference); });
    return records;
}

static OrderedMap<std::string, bool> LoadDeals(std::string_view prefix) {
    OrderedMap<std::string, bool> deals;
    for (auto const& record : ReadDeals(prefix)) {
        // If two rows name the same deal, the first one and its flag count. While the depot is
        // empty, rows are skipped but stay in the database for a later load.
        if (HighlightedPurchaseStore::Contains(record->HighlightedPurchaseReference))
            deals.try_emplace(record->HighlightedPurchaseReference, record->IsPurchased);
        else if (HighlightedPurchaseStore::Count() > 0) // an empty depot is one that failed to load
            record->Delete();
    }
    return deals;
}

// Writes the new rows over the old ones from place 0 and then removes what is left of a longer
// set. Going from 3 deals to 2 rewrites rows 0 and 1 and deletes row 2.
static void WriteDeals(std::string_view prefix, OrderedMap<std::string, bool> const& deals) {
    std::set<std::string> written;
    for (auto const& [reference, isPurchased] : deals) {
        // The number of rows written so far is the next free place, starting at 0.
        PlayerHighlightedPurchaseRawData record(std::string(prefix) + NumberText(written.size()));
        record.HighlightedPurchaseReference = reference;
        record.IsPurchased = isPurchased;
        record.Write();
        written.insert(record.Reference);
    }
    for (auto const& record : ReadDeals(prefix))
        if (!written.contains(record->Reference)) record->Delete();
}

void Load(bool force) {
    auto& held = RunState<HeldDailyDeals>();
    if (held.Loaded && !force) return;
    // A forced load must start from nothing, or old dates would remain when no date row is found.
    held = {};
    held.Loaded = true;
    held.Current = LoadDeals(currentHighlights);
    held.Expired = LoadDeals(excludedHighlights);
    // Without a stored row the default one stays, and it already has the right reference for the
    // first write.
    if (auto const dates = PlayerData::Read<PlayerHighlightedPurchaseDateRawData>(held.Dates.Reference))
        held.Dates = *dates;
}

void Unload() { RunState<HeldDailyDeals>() = {}; }

// Goes by the deals alone: dates that are stored beside an empty set do not count.
bool HasLastRecordedHighlightedPurchase() { return !Held().Current.empty(); }

// Returns a copy. Changes to it take effect only through WriteCurrentlyHighlightedPurchases.
PlayerHighlightedPurchases LastRecordedCurrentlyHighlightedPurchases() {
    auto const& held = Held();
    return {ReadDealDate(held.Dates.StartDateString), ReadDealDate(held.Dates.EndDateString), held.Current};
}

bool GoOnWithDealsUntil(DateTime end) {
    // Both kinds of rows are named here, because a set without its own dates could not be judged
    // as running or over.
    Chapter const day("daily_deals", {std::string(Describe<PlayerHighlightedPurchaseRawData>::model),
                                      std::string(Describe<PlayerHighlightedPurchaseDateRawData>::model)});
    if (!day.Turn(Held().Dates.EndDateString, TimeTools::StringFromDate(end))) return false;
    // The rows have changed beneath the held copy, which must be read again before anyone uses it.
    Load(true);
    return true;
}

void WriteCurrentlyHighlightedPurchases(PlayerHighlightedPurchases const& deals) {
    auto& held = Held();
    // Deals and dates are committed together, so that new deals are not stored with the end of the
    // old set. The viewed dates are left as they were.
    Com::Tarv::Sqlite::Transaction transaction;
    held.Current = deals.PurchasedFlags;
    held.Dates.StartDateString = TimeTools::StringFromDate(deals.HighlightBeginDate);
    held.Dates.EndDateString = TimeTools::StringFromDate(deals.HighlightEndDate);
    WriteDeals(currentHighlights, held.Current);
    held.Dates.Write();
    transaction.Commit();
}

HighlightedPurchaseList LastRecordedExpiredHighlightedPurchases() {
    // The empty dates are only filler: the set is built to turn references into deals, which also
    // drops those that no longer resolve.
    return PlayerHighlightedPurchases{{}, {}, Held().Expired}.HighlightedPurchases();
}

// Replaces the earlier expired set instead of adding to it. Add sets each flag to false, so what
// was bought is not carried over.
void WriteExpiredHighlightedPurchases(HighlightedPurchaseList const& deals) {
    PlayerHighlightedPurchases expired;
    expired.Add(deals);
    Com::Tarv::Sqlite::Transaction transaction;
    Held().Expired = expired.PurchasedFlags;
    WriteDeals(excludedHighlights, expired.PurchasedFlags);
    transaction.Commit();
}

DateTime StoreFirstViewedDate() { return PastOrNever(ReadDealDate(Held().Dates.StoreFirstViewedDateString)); }

void WriteStoreViewedDate() {
    // The first date is set once and then kept. On the first view both dates get the same text.
    bool const first = StoreFirstViewedDate() == DateTime();
    auto& dates = Held().Dates;
    dates.StoreViewedDateString = TimeTools::StringFromDate(QzoSystemTime::Now());
    if (first) dates.StoreFirstViewedDateString = dates.StoreViewedDateString;
    dates.Write();
}

// A set begun at 12:00 is unviewed after a view at 9:00, but viewed after one at exactly 12:00.
bool IsHighlightedPurchasesUnviewed(PlayerHighlightedPurchases const& deals) {
    return PastOrNever(ReadDealDate(Held().Dates.StoreViewedDateString)) < deals.HighlightBeginDate;
}

}

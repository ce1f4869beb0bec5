/*
 * Keeps one stored list of strings that mixes two kinds of entry: a counter such as
 * "boxes_opened_12", and the references of forced draws that are still owed.
 * GetForcedDrawsForNextBox reads it before a box is drawn; RecordBoxOpen then writes back what the
 * draw left open and moves the counter on. HardSetBoxesOpened, Reset and GetUngrantedForcedDraws
 * use the collection without a check, so Load must come first.
 */
#include "events/giftboxes/GiftBoxForcedDrawTracker.h"

#include "core/numbers/Numbers.h"
#include "data/local/PagedCollections.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "engine/frame/RunState.h"

namespace Model::GiftBoxForcedDrawTracker {
namespace {

constexpr std::string_view BOXES_OPENED_PREFIX = "boxes_opened_";

// Beside the number of boxes it holds the promises that are still to be kept.
struct ForcedDrawTracking {
    std::optional<PlayerDataStringCollection> entries;
};

std::optional<PlayerDataStringCollection>& TrackingData() { return RunState<ForcedDrawTracking>().entries; }

// Gives 12 for "boxes_opened_12" and nothing for the reference of a promise.
std::optional<int> CountIn(std::string_view entry) {
    if (!entry.starts_with(BOXES_OPENED_PREFIX)) return std::nullopt;
    return ReadNumber<int>(entry.substr(BOXES_OPENED_PREFIX.size()));
}

}

void Load(bool force) {
    if (!TrackingData() || force) TrackingData().emplace("forced_draw_tracking");
}

void Unload() { TrackingData().reset(); }

int BoxesOpened() {
    int highest = 0;
    if (TrackingData())
        for (auto const& entry : TrackingData()->AsList()) highest = std::max(highest, CountIn(entry).value_or(0));
    return highest;
}

void HardSetBoxesOpened(int count) {
    Com::Tarv::Sqlite::Transaction transaction;
    // Walks a copy, because Remove changes the collection meanwhile.
    for (auto const& entry : std::vector(TrackingData()->AsList()))
        if (entry.starts_with(BOXES_OPENED_PREFIX)) TrackingData()->Remove(entry);
    TrackingData()->Add(std::string(BOXES_OPENED_PREFIX) + NumberText(count));
    transaction.Commit();
}

void Reset() { TrackingData()->Clear(); }

ForcedDraws GetUngrantedForcedDraws() {
    ForcedDraws ungranted;
    for (auto const& entry : TrackingData()->AsList())
        if (auto row = GiftBoxForcedDrawStore::Get(entry)) ungranted.push_back(std::move(row));
    return ungranted;
}

ForcedDraws GetForcedDrawsForNextBox() {
    int const next = BoxesOpened() + 1;
    // With 999 boxes opened, number 1000 is still served; after that nothing more is due, not even
    // old promises.
    if (!TrackingData() || next > MAX_TO_TRACK || !ABTests::IsActive(ABTests::RIGGED_BOXES)) return {};
    ForcedDraws due = GetUngrantedForcedDraws();
    for (auto const& row : GiftBoxForcedDrawStore::All())
        if (row->BoxCount == next) due.push_back(row);
    return due;
}

void RecordBoxOpen(ForcedDraws const& remainingForcedDraws) {
    int const opened = BoxesOpened();
    if (!TrackingData() || opened >= MAX_TO_TRACK) return;
    Com::Tarv::Sqlite::Transaction transaction;
    // Strikes out the owed promises that this box kept, then adds the newly missed ones, each only
    // once.
    for (auto const& row : GetUngrantedForcedDraws())
        if (std::ranges::find(remainingForcedDraws, row) == remainingForcedDraws.end())
            TrackingData()->Remove(row->Reference);
    for (auto const& row : remainingForcedDraws)
        if (!TrackingData()->Contains(row->Reference)) TrackingData()->Add(row->Reference);
    HardSetBoxesOpened(opened + 1);
    transaction.Commit();
}

}

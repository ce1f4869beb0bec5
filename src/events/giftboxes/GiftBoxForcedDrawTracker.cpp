#include "events/giftboxes/GiftBoxForcedDrawTracker.h"

#include "core/numbers/Numbers.h"
#include "data/local/PagedCollections.h"
#include "data/local/Transaction.h"

namespace Model::GiftBoxForcedDrawTracker {
namespace {

constexpr std::string_view BOXES_OPENED_PREFIX = "boxes_opened_";

// Beside the number of boxes it holds the promises that are still to be kept.
std::optional<PlayerDataStringCollection> trackingData;

std::optional<int> CountIn(std::string_view entry) {
    if (!entry.starts_with(BOXES_OPENED_PREFIX)) return std::nullopt;
    return ReadNumber<int>(entry.substr(BOXES_OPENED_PREFIX.size()));
}

}

void Load(bool force) {
    if (!trackingData || force) trackingData.emplace("forced_draw_tracking");
}

void Unload() { trackingData.reset(); }

int BoxesOpened() {
    int highest = 0;
    if (trackingData)
        for (auto const& entry : trackingData->AsList()) highest = std::max(highest, CountIn(entry).value_or(0));
    return highest;
}

void HardSetBoxesOpened(int count) {
    Com::Tarv::Sqlite::Transaction transaction;
    for (auto const& entry : std::vector(trackingData->AsList()))
        if (entry.starts_with(BOXES_OPENED_PREFIX)) trackingData->Remove(entry);
    trackingData->Add(std::string(BOXES_OPENED_PREFIX) + NumberText(count));
    transaction.Commit();
}

}

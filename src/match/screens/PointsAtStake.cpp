#include "match/screens/PointsAtStake.h"

#include "events/collection/LiveCollectionEvent.h"

std::vector<CollectionPointsDisplayData> PointsAtStake(Game::IMode const& mode, Model::QuestionTierInfo const& rung) {
    std::vector<CollectionPointsDisplayData> entries;
    auto const events =
        CollectionEventHelper::SortCollectionEventsViaDisplayPriority(mode.ApplicableCollectionEvents());
    for (auto const& [reference, points] : rung.GetCumulativeCollectionPoints())
        for (auto const& event : events)
            if (event->Reference() == reference)
                entries.push_back({{event->CollectionPointReference(), points}, event});
    std::ranges::stable_sort(entries, {}, [&](auto const& entry) {
        return std::ranges::find(events, entry.CollectionEvent) - events.begin();
    });
    // Not yet: locked stages. Beside those of an event, the room's points for the rungs below would be added.
    return entries;
}

#include "match/screens/PointsAtStake.h"

#include "events/collection/LiveCollectionEvent.h"
#include "app/Quizora.h"
#include "player/User.h"
#include "lobby/stages/records/LockedStage.h"
#include "lobby/stages/records/Stage.h"
#include "core/numbers/Numbers.h"

static Model::ItemAmount RoomPointsBelow(Game::IMode const& mode, Model::LockedStage const& room, int rung) {
    auto const values =
        room.GetCollectionPointValues(Quizora::User->Level, mode.SoftCurrencyBet().get(), mode.HardCurrencyBet().get());
    int sum = 0;
    for (int index = 0; index < rung && index < std::ssize(values); ++index)
        sum += ToInteger<int>(RoundHalfToEven(values[index]));
    return {room.LockedStageRewards()->CollectionPointReference, sum};
}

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
    if (auto const room = mode.Stage()->AsLockedStage(); room && !entries.empty())
        entries.push_back({RoomPointsBelow(mode, *room, rung.TierIdx), nullptr});
    return entries;
}

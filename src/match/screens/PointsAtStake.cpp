/*
 * Lists what each collection event gives for a rung, in display order, with the points of a locked
 * room at the end. The rung already holds the sums of the events, while those of the room are
 * added up here.
 */
#include "match/screens/PointsAtStake.h"

#include "app/Quizora.h"
#include "core/numbers/Numbers.h"
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/stages/records/LockedStage.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"

static Model::ItemAmount PointsOfRoom(Model::LockedStage const& room, Game::IMode const& mode, int rungsBelow) {
    auto const values =
        room.GetCollectionPointValues(Quizora::User->Level, mode.SoftCurrencyBet().get(), mode.HardCurrencyBet().get());
    int points = 0;
    // Each value is rounded before it is added, so 1.4 and 1.4 make 2 and not 3. Rungs beyond the
    // end of the list add nothing.
    for (int rung = 0; rung < rungsBelow && rung < std::ssize(values); ++rung) points += RoundToInt(values[rung]);
    return {room.LockedStageRewards()->CollectionPointReference, points};
}

std::vector<CollectionPointsDisplayData> PointsAtStake(Game::IMode const& mode, Model::QuestionTierInfo const& rung) {
    std::vector<CollectionPointsDisplayData> entries;
    auto const& pointsByEvent = rung.GetCumulativeCollectionPoints();
    for (auto const& event :
         CollectionEventHelper::SortCollectionEventsViaDisplayPriority(mode.ApplicableCollectionEvents()))
        if (pointsByEvent.contains(event->Reference()))
            entries.push_back({{event->CollectionPointReference(), pointsByEvent.at(event->Reference())}, event});
    // The room comes only in company of an event, and its entry has a null event.
    if (auto const room = mode.Stage()->AsLockedStage(); room && !entries.empty())
        entries.push_back({PointsOfRoom(*room, mode, rung.TierIdx), nullptr});
    return entries;
}

// What a match means for the rooms that open for a limited time: the points that it earned on a room's track, with the
// rewards passed, and the rooms that it has opened.
#pragma once
#include "match/IMode.h"
#include "match/results/ResultsData.h"
#include "match/results/screens/ResultsSequence.h"
#include "rewards/tracks/PlayerRewardTrack.h"

class ResultsEventPoints;
namespace Utilities {
class PrefabInstantiator;
}
namespace View {
class LockedStageRewardTrack;
}

class ResultsRooms : public Component {
public:
    // The points that no screen has shown yet; none after a match elsewhere.
    static std::optional<Model::ItemAmount> UnseenPoints(ResultsData const& results);

    // The points count as seen from here on. The track stands in the place of the slots for that time.
    void QueueLockedStageRewardAnim(ResultsSequence& sequence, ResultsData& results, ResultsEventPoints const& points);
    void QueueUnlockedLockedStages(ResultsSequence& sequence, Game::LockedStages const& rooms);

private:
    friend struct Describe<ResultsRooms>;
    void SetUpTrack(Model::PlayerRewardTrack const& track, std::string const& pointReference, int start);
    void QueueTrackProgress(ResultsSequence& sequence, int progress);
    void ShowStageUnlock(std::shared_ptr<Model::Stage const> const& stage, Callback onClose);

    Ref<Utilities::PrefabInstantiator> lockedStageRewardsContainer;
    Ref<SceneObject> giftBoxCellContainer;
    Ref<Utilities::PrefabInstantiator> stageUnlockView;
    Ref<View::LockedStageRewardTrack> lockedStageRewardTrack;
};

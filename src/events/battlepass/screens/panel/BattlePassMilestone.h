// One row on the season pass.
#pragma once
#include "engine/objects/Component.h"

namespace View {
class BattlePassProgressTrack;
class BattlePassProgressTrackReward;

class BattlePassMilestone : public Component {
public:
    // The row only hands out its parts, even when const; the controller fills them and sets their
    // state.
    BattlePassProgressTrack& Track() const { return *track; }
    BattlePassProgressTrackReward& FreeReward() const { return *freeReward; }
    BattlePassProgressTrackReward& PremiumReward() const { return *premiumReward; }

private:
    friend struct Describe<BattlePassMilestone>;

    Ref<BattlePassProgressTrack> track;
    // Either slot may stay hidden, as a step can have a prize on one track alone.
    Ref<BattlePassProgressTrackReward> freeReward;
    Ref<BattlePassProgressTrackReward> premiumReward;
};

}

// Fills up on the results screen when a match has brought the last crowns of the day.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class ProgressBar;

namespace View {

class BattlePassLimitReachedBanner : public Component {
public:
    void Initialize(int maxValue, int currentProgress);
    void AnimateToProgressMade(int progressMade, float duration, Callback onComplete);

private:
    friend struct Describe<BattlePassLimitReachedBanner>;

    Ref<ProgressBar> progressBar;
};

}

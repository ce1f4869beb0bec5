// The stars of a stage: the prize of the match fills the bar, and each time it is full there is one star more.
#pragma once
#include "lobby/stages/records/Stage.h"
#include "match/results/screens/ResultsSequence.h"

class CanvasGroup;
class ProgressBar;

class ResultsStageMastery : public Component {
public:
    // Only for a stage of the campaign that has stars to earn.
    void QueueStageMasteryAnim(ResultsSequence& itsSequence, Model::Stage const& stage, int won);

private:
    friend struct Describe<ResultsStageMastery>;
    void Enter(Callback onComplete);
    void QueueLevels(Model::Stage const& stage, std::int64_t before, std::int64_t total);
    void ShowProgress(Model::Stage::MasteryProgress progress, int stars);
    void SetStageMasteryStars(int count);
    void FillBar(int target, std::optional<int> starEarned, Callback onComplete);
    void FlashStar(int index, Callback onComplete);
    // At once without a callback.
    void SetStageMaster(Callback onComplete);

    Ref<SceneObject> stageMasteryPopup;
    Ref<ProgressBar> stageMasteryProgressBar;
    std::vector<Ref<SceneObject>> stageMasteryStars;
    Ref<SceneObject> stageMasterySliderSection;
    Ref<SceneObject> stageMasteryMasteredText;
    Ref<CanvasGroup> animatedStar;
    Ref<SceneObject> topSection;
    Ref<ResultsSequence> sequence;
    float timeShare = 1;
};

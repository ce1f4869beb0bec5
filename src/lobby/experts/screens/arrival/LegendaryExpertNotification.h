// The banner after a box that brought new experts: how near their stage is to its legendary one.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "rewards/records/ItemAmountWithData.h"

class Animator;
class ExpertMenuItem;
class Text;
namespace Model {
struct Expert;
}

namespace View {

class LegendaryExpertNotification : public Component {
public:
    // Completes at once when none of the cards was the first of an expert of that stage.
    void PlayAnimation(std::shared_ptr<Model::Expert const> const& legendary,
                       std::vector<Model::ItemAmount> const& newlyEarned, Callback onComplete);

    // Called by the clip, in this order.
    void TweenOwnedStageExperts();
    void AnimationComplete();

private:
    friend struct Describe<LegendaryExpertNotification>;

    Ref<Text> progressText;
    Ref<Text> titleText;
    Ref<ExpertMenuItem> card;
    Ref<Animator> animator;

    Callback onAnimationComplete;
    int newOwnedStageExperts = 0;
    int oldOwnedStageExperts = 0;
    int totalStageExperts = 0;
};

}

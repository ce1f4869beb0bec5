// A box that the match can award, with the medals or battle pass points that winning it would add.
#pragma once
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxAnimator.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class Box;

namespace View {

class ProgressViewGiftBox : public Component {
public:
    void Initialize(std::string const& giftBoxReference, std::string const& stageReference, bool showGodRays,
                    bool showAdditionalProgress, int grindPoints, int battlePassPoints);
    void SetGodRaysActive(bool on);
    // Battle pass points take the place of medals.
    void SetAdditionaProgressVisible(bool visible);

    void PlayBlueEmphasisBounceAnimation(Callback onComplete = {});
    void PlayGoldEmphasisBounceLeftAnimation(Callback onComplete = {});
    void PlayGoldEmphasisBounceRightAnimation(Callback onComplete = {});

    Box& GiftBox() const { return *box; }

private:
    friend struct Describe<ProgressViewGiftBox>;

    Ref<Utilities::MultiPrefabInstantiator> giftBoxGrindProgressIconInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> battlePassPointsProgressIconInstantiator;
    Ref<ProgressViewGiftBoxAnimator> animator;
    Ref<Box> box;
    Ref<SceneObject> godRays;
    bool hadBattlePassPoints = false;
};

}

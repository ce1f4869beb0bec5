// The page of a collection event: the player's path of rewards, a page for each bucket. Whenever it is shown, the
// points that have waited leave the wallet and carry the player along the path. Their rewards are granted before
// anything moves, so the show may be cut short at any moment.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/screens/page/IEventPanel.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class CollectionPathNode;
class GenericCarousel;
class Image;
class SplinePointGrid;
class Text;
class TweenAnimator;
class UserAvatarDisplay;

class CollectionEventPanel : public EventListeningBehaviour, public IEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& event, EventView& eventView, JButton& infoButton,
                    bool openedForFirstTime, Callback introComplete) override;
    void OnShown() override;
    void OnHidden() override {}
    void OnDisable() override { ToggleInput(true); }

private:
    friend struct Describe<CollectionEventPanel>;
    using Result = LiveCollectionEvent::ApplyPointsResultData;

    void BuildPath();
    void SetupInfo(JButton& infoButton, bool openedForFirstTime);
    void ShowPath(int cycle, int activeIndex, float fill, int bucket);
    void MoveTo(int index);
    void ToggleInput(bool on);
    // Runs the step unless the panel has gone.
    Callback Then(void (CollectionEventPanel::*step)());

    // The show, in its order.
    void UpdateWallet();
    void AnimateWallet();
    void PostAddPoints();
    void AnimateProgress(int index);
    void ShowBoxesAndPostRewards();
    void PostRewardFlow();
    void BeginNextCycle();
    void AnimationsComplete();

    void OfferRewardedAd();

    std::vector<Ref<SplinePointGrid>> grids;
    Ref<GenericCarousel> carousel;
    Ref<TweenAnimator> tweenAnimator;
    Ref<Utilities::MultiPrefabInstantiator> iconInstantiator;
    Ref<SceneObject> wallet;
    Ref<Image> walletIcon;
    Ref<Text> walletPointText;
    Ref<SceneObject> progressIndicator;
    Ref<Text> progressText;
    Ref<UserAvatarDisplay> avatar;
    Ref<Image> scenery;
    Ref<Image> emblem;

    std::shared_ptr<LiveCollectionEvent> evnt;
    Ref<EventView> view;
    Callback onIntroComplete;
    std::vector<Ref<CollectionPathNode>> pathNodes; // one for each tier
    Ref<CollectionPathNode> progressIndicatorNode;
    int currentBucket = 0;
    float animationSpeedMultiplier = 1;
    Result playing;
    float finalFill = 0;
    std::optional<Result> currentApplyPointsResultData; // all that were played, merged
    bool infoAutoShowing = false;
    bool viewedAd = false;
};

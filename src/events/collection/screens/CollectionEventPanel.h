// The page of a collection event: the player's path of rewards, a page for each bucket.
#pragma once
#include "events/collection/screens/EventWalletPanel.h"

class CollectionPathNode;
class GenericCarousel;
class SplinePointGrid;
class UserAvatarDisplay;

class CollectionEventPanel : public EventWalletPanel {
public:
    void OnShown() override;

private:
    friend struct Describe<CollectionEventPanel>;

    EventKey<CollectionEventInfoModalData> const& InfoDialog() const override;
    void BuildPath() override;
    void ToggleInput(bool on) override;
    SceneObject& Marker() const override { return *progressIndicator; }
    void CountPoints() override;
    void AnimateProgress() override;
    void ShowNextCycle(int cycle) override;
    void OnAnimationsComplete() override { OfferRewardedAd(); }

    void ShowPath(int cycle, int activeIndex, float fill, int bucket);
    void MoveTo(int index);
    void AnimateProgressFrom(int index);
    void OfferRewardedAd();

    // One page for each bucket; the position is the bucket number.
    std::vector<Ref<SplinePointGrid>> grids;
    Ref<GenericCarousel> carousel;
    Ref<SceneObject> progressIndicator;
    Ref<Text> progressText;
    Ref<UserAvatarDisplay> avatar;
    Ref<Image> scenery;
    Ref<Image> emblem;

    std::vector<Ref<CollectionPathNode>> pathNodes; // one for each tier
    // The node that holds progressIndicator as its handle, empty until the first MoveTo.
    Ref<CollectionPathNode> progressIndicatorNode;
    // The page selected in the carousel. AnimateProgressFrom only moves it up; ShowPath sets it
    // anew.
    int currentBucket = 0;
    // How far the last stretch fills, fixed by AnimateProgress before the walk begins.
    float finalFill = 0;
    // Set by the ad's grant and cleared when the prompt closes, where it decides whether the show
    // runs again.
    bool viewedAd = false;
};

// The page of a themed room: a mountain of rewards, up which its points carry the player.
#pragma once
#include "events/collection/screens/EventWalletPanel.h"

class ScrollView;
class ThemedEventTier;
class TieredSlider;
namespace Utilities {
class PrefabInstantiator;
}

class ThemedEventPanel : public EventWalletPanel {
public:
    void OnShown() override;

private:
    friend struct Describe<ThemedEventPanel>;

    EventKey<CollectionEventInfoModalData> const& InfoDialog() const override;
    void BuildPath() override;
    void ToggleInput(bool on) override;
    SceneObject& Marker() const override;
    void AnimateProgress() override;
    void ShowNextCycle(int cycle) override;
    void OnAnimationsComplete() override { sparkles->SetActive(false); }

    void AdjustMountainSize();
    void ShowMountain(int progress, int cycle);
    void InitializeTier(ThemedEventTier& marker, int index, int cycle, int progress);
    void CheckCompleted();
    void ScrollTo(float sliderValue);
    void OnTierReached(ThemedEventTier& tier, Callback const& resume);

    Ref<TieredSlider> collectionMountain;
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> fill; // the way from the foot to the last reward
    Ref<SceneObject> sparkles;
    Ref<Utilities::PrefabInstantiator> avatarInstantiator;
    Ref<SceneObject> tierLinesTransform;
    Ref<SceneObject> progressOverlay;     // the part of the mountain that lies in the sun
    std::vector<Ref<SceneObject>> slopes; // the pictures of the mountain, as high as it is
    float tierSpacing = 150;
};

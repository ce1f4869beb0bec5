// The medal meter: how full it is, how long it still rests, or its box to collect.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "ui/instantiators/PrefabInstantiator.h"

class Image;
class JButton;
class ProgressBar;
class Text;
struct Sprite;

namespace View {

class SimpleClock;

class GiftBoxGrindBanner : public EventListeningBehaviour {
public:
    void Initialize(bool showsInfoModal, bool allowsClaim);
    bool Initialized() const { return initialized; }
    void UpdateDisplay();

    // The results show the meter as it was before the match, and then let it run up.
    void OverrideProgressMade(int points);
    void SetProgressMade(int points);
    void AnimateToProgressMade(int points, float duration, Callback onComplete = {});

    void OnEnable() override;

private:
    friend struct Describe<GiftBoxGrindBanner>;

    void SetUpClaimablePanels(bool claimable);
    TimeSpan CheckCooldown();
    void OnCollectButton();

    Ref<Image> frameImage;
    std::shared_ptr<Sprite const> claimableFrame;
    std::shared_ptr<Sprite const> unclaimableFrame;
    Ref<JButton> infoButton;
    Ref<JButton> collectButton;
    Ref<Text> description;
    Ref<ProgressBar> progressBar;
    Ref<SimpleClock> cooldownClock;
    Ref<SceneObject> claimableDecoration;
    Ref<Utilities::PrefabInstantiator> boxInstantiator;

    bool initialized = false;
    bool allowShowInfoModal = false;
    bool allowClaimIfPossible = false;
};

}

// The usual ad button: bright when an ad is ready, grey while there is none, and gone where the player gets none at
// all.
#pragma once
#include "shop/ads/screens/RewardedAdButtonView.h"

class CanvasGroup;

class StandardRewardedAdButtonView : public RewardedAdButtonView {
public:
    void DisplayLocked() override;
    void DisplayOnCooldown() override;
    void DisplayNotReady() override;
    void DisplayReady() override;
    void DisplayWatchingAd() override;

private:
    friend struct Describe<StandardRewardedAdButtonView>;

    void Show(bool ready);

    Ref<CanvasGroup> tintGroup;
    Ref<Image> readyButtonImage;
    std::shared_ptr<Sprite const> readySprite;
    std::shared_ptr<Sprite const> alternateSprite;
};

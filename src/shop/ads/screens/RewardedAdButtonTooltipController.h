// Says why an ad button that was tapped plays no ad.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class RewardedAdButtonView;
class Tooltip;

class RewardedAdButtonTooltipController : public Component {
public:
    // A tooltip on the same object as the RewardedAdButtonController is initialized with it.
    void Initialize();
    void ShowTooltipAdNotReady() { Show("rewarded_ad.tooltip.no_ads_available"); }
    void ShowTooltipCooldown() { Show("rewarded_ad.tooltip.limit_reached"); }
    void InterruptTooltip();

private:
    friend struct Describe<RewardedAdButtonTooltipController>;

    void Show(std::string_view textKey);

    Ref<RewardedAdButtonView> adButton;
    Ref<Tooltip> tooltip;
    bool listening = false;
};

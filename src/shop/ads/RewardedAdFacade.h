// Ads that the player chooses to watch for a reward. A finished one counts toward the placement's limits and the
// player's goals; the reward itself is the caller's to grant.
#pragma once
#include "shop/ads/BaseAdFacade.h"

class GrantedRewards;
namespace Model {
struct AdPlacement;
struct ItemAmountWithData;
}

namespace Services::AdService::AdFacades {

class RewardedAdFacade : public BaseAdFacade {
public:
    using Placement = std::shared_ptr<Model::AdPlacement const>;

    RewardedAdFacade()
        : BaseAdFacade(Spotrel::AdType::Rewarded) {}

    // At any placement.
    bool IsEligible() const override;
    // False for a placement that does not exist.
    bool CanShowForPlacement(Placement const& placement) const;
    // `onClose` is called exactly once.
    void ShowForPlacement(Placement const& placement, AdLoggingDetails const& loggingDetails, OnAdClosed onClose,
                          bool force = false);

    // The usual reward of an ad that pays in coins.
    static Model::ItemAmountWithData AdSoftCurrency();
    static GrantedRewards GrantAdSoftCurrency(std::string const& loggingLocation);
    // Counts a finished ad toward the limits and the goals.
    static void UpdateRelatedData(Model::AdPlacement const& placement);

private:
    struct Request {
        RewardedAdFacade::Placement Placement;
        AdLoggingDetails LoggingDetails;
        OnAdClosed OnClose;
    };

    void OnRewardedAdWatched(Spotrel::AdPlacementShowResult const& shown, Request const& request,
                             TimeoutRefs const& timeoutRefs);
    void OnRewardedAdFailed(Request const& request);
};

}

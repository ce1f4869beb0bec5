/*
 * Takes one rewarded ad from the request to its answer. ShowForPlacement packs the placement, the
 * logging details and the callback into a Request, which the timeout and the show callback each
 * copy. A finished ad is counted and paid for in OnRewardedAdWatched, inside one transaction; a
 * refusal, a timeout or an incomplete ad ends in OnRewardedAdFailed.
 */
#include "shop/ads/RewardedAdFacade.h"

#include "app/Quizora.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/Guard.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "player/User.h"
#include "rewards/RewardScaler.h"
#include "services/analytics/reports/AdReports.h"
#include "shop/ads/AdDebugDataHolder.h"
#include "shop/ads/AdTracker.h"

namespace Services::AdService::AdFacades {

namespace AdsLogger = QuizoraLogger::AdsLogger;

// This asks about the placements' rules alone; CanShowForPlacement also wants an ad that is ready.
bool RewardedAdFacade::IsEligible() const {
    return AdPlacementStore::Find([](Model::AdPlacement const& placement) { return placement.IsEligible(); }) !=
           nullptr;
}

bool RewardedAdFacade::CanShowForPlacement(Placement const& placement) const {
    return placement && IsReady() && placement->IsEligible();
}

void RewardedAdFacade::ShowForPlacement(Placement const& placement, AdLoggingDetails const& loggingDetails,
                                        OnAdClosed onClose, bool force) {
    // The callback is wrapped before the checks, so a refusal answers through the same request as
    // an ad that was shown. `onClose` is moved from here on.
    Request const request{placement, loggingDetails, StartWatching(std::move(onClose))};
    // `force` overrides readiness and eligibility, but not a missing placement, because its
    // Reference is read below.
    if (!placement || !(force || CanShowForPlacement(placement))) {
        AdsLogger::RewardedAdFailureDebug("Can't show for placement",
                                          "IsReady: " + Said(IsReady()) +
                                              ", Placement IsEligible: " + Said(placement && placement->IsEligible()));
        return OnRewardedAdFailed(request);
    }
    AdsLogger::RewardedAdRequest(placement->Reference, loggingDetails);
    // Scheduled before the ad is shown, because the outcome handler needs these refs to settle the
    // timeout. The request is captured by value, as the caller's references may be gone by then.
    auto const timeoutRefs = ScheduleAdTimeout([this, request] {
        AdsLogger::RewardedAdFailureDebug("Timeout");
        OnRewardedAdFailed(request);
    });
    auto const onShown = [=, this](Spotrel::AdPlacementShowResult const& shown) {
        OnRewardedAdWatched(shown, request, timeoutRefs);
    };
    // The skipped ad reports itself as finished through the usual handler, so it counts and pays
    // like a real one.
    if (AdDebugDataHolder::DebugSkipShowingAd()) return onShown({Spotrel::AdResult::Finished, SpotrelPlacement()});
    if (ShowThroughGateway(timeoutRefs, loggingDetails.Location, onShown)) return;
    AdsLogger::RewardedAdFailureDebug("Ad library reported ad not shown");
    OnRewardedAdFailed(request);
}

void RewardedAdFacade::OnRewardedAdWatched(Spotrel::AdPlacementShowResult const& shown, Request const& request,
                                           TimeoutRefs const& timeoutRefs) {
    // An outcome that is not accepted ends here: nothing is counted and the callback is not called
    // from this path.
    if (!AcceptOutcome(shown.Result, timeoutRefs)) return;
    if (shown.Result != Spotrel::AdResult::Finished) {
        AdsLogger::RewardedAdFailureDebug("Ad incomplete", "Result: " + NameOfResult(shown.Result), shown.ErrorMessage);
        return OnRewardedAdFailed(request);
    }
    AdsLogger::RewardedAdResponse(Com::Tarv::Ondex::AdStatus::success, request.Placement->Reference,
                                  request.LoggingDetails);
    // It counts for the limits together with what it pays. A fault in the book-keeping, or when the reward is shown,
    // takes neither back.
    Com::Tarv::Sqlite::Transaction transaction;
    Guard("RewardedAdFacade", [&] { UpdateRelatedData(*request.Placement); });
    Guard("RewardedAdFacade", [&] { request.OnClose(true); });
    transaction.Commit();
}

void RewardedAdFacade::OnRewardedAdFailed(Request const& request) {
    // The next ad is asked for before the caller hears of the failure.
    LoadIfNecessary();
    request.OnClose(false);
    AdsLogger::RewardedAdResponse(Com::Tarv::Ondex::AdStatus::fail,
                                  request.Placement ? request.Placement->Reference : "", request.LoggingDetails);
}

void RewardedAdFacade::UpdateRelatedData(Model::AdPlacement const& placement) {
    // A recorded watch counts once for the placement and, with CountForGlobal, once more for the
    // global one. The goal below is independent: it advances by 1 even when the watch is not
    // recorded.
    if (Model::AdTracker::ShouldRecordAdWatch(placement)) {
        Model::AdTracker::RecordAdWatched(placement);
        if (auto const global = placement.CountForGlobal ? Model::AdPlacement::GlobalPlacement() : nullptr)
            Model::AdTracker::RecordAdWatched(*global);
    }
    if (placement.CountForRewardedAdGoal)
        ::Utilities::PlayerGoalHelper::AddProgressForAllApplicablePlayerGoals(
            Model::Goal::FulfillmentType::WatchRewardedAd, 1);
}

Model::ItemAmountWithData RewardedAdFacade::AdSoftCurrency() {
    Model::ItemAmountWithData const coins(ItemStore::SOFT_CURRENCY,
                                          SettingsStore::GetInt(Model::Settings::REWARDED_AD_AMOUNT_SOFT_CURRENCY));
    if (!SettingsStore::GetBool(Model::Settings::REWARDED_AD_SCALING_SOFT_CURRENCY)) return coins;
    return coins.ScaleRewardsForPurchase(RewardScaler::GetBaseSoftCurrencyScaleForPurchase());
}

GrantedRewards RewardedAdFacade::GrantAdSoftCurrency(std::string const& loggingLocation) {
    TransactionData data("ads_rewarded_receive", "rewarded_ads");
    data.Data.SetLocation(loggingLocation).SetTier(1);
    return Quizora::User->Grant(AdSoftCurrency(), data, true);
}

}

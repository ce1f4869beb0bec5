#include "events/streaks/firststeps/screens/EarlyEngagementEventLobbyBannerController.h"

#include "core/diagnostics/Log.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/EventPayloads.h"
#include "events/IEvent.h"
#include "events/screens/ticker/ProgressBarLobbyEventBannerView.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "ui/ScreenKit.h"

template <> struct Describe<EarlyEngagementEventLobbyBannerController> {
    using Self = EarlyEngagementEventLobbyBannerController;
    static constexpr std::string_view name = "EarlyEngagementEventLobbyBannerController";
    static constexpr FieldList fields{Member<&Self::view>};
};
template struct Registered<EarlyEngagementEventLobbyBannerController>;

void EarlyEngagementEventLobbyBannerController::Initialize(std::shared_ptr<IEvent> const& evnt, float bannerWidth) {
    auto const ladder = EarlyEngagementEvents::LadderOf(*evnt);
    if (!ladder)
        return Com::Tarv::Utilities::Log::Exception(
            "EarlyEngagementEventLobbyBannerController",
            "Trying to initialize an Early Engagement Event without any event progress");
    int const next = ladder->PointsNeededForNextUnclaimedTier();
    int const claimed = ladder->PointsNeededForCurrentClaimedTier();
    Transform().SetSize({bannerWidth, Transform().Size().y});
    prizeWaits = ladder->HasClaimableReward();
    Callback const open = [evnt] { EventManager::Trigger(EventKeys::ShowEventView, {.Evnt = evnt}); };
    view->Initialize({.EventName = evnt->Name(),
                      .EventEndTime = evnt->EndTime(),
                      .EventBannerPrefab = evnt->BannerPrefab(),
                      .EventIcon = evnt->Icon(),
                      .CurrentProgress = ladder->Player().CurrentProgress,
                      .MaxProgress = next,
                      .ProgressBarFillRatio =
                          next > 0 ? std::clamp(static_cast<float>(claimed) / static_cast<float>(next), 0.f, 1.f) : 0,
                      .InProgressButtonAction = open,
                      .ClaimButtonAction = open});
}

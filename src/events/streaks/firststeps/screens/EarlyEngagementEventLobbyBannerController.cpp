/*
 * Fills the lobby banner with the player's progress towards the next unclaimed tier. The event
 * passes three checks first, and failing one logs the problem and leaves size, prizeWaits and view
 * untouched.
 */
#include "events/streaks/firststeps/screens/EarlyEngagementEventLobbyBannerController.h"

#include "events/LiveDynamicEvent.h"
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
    auto const refuse = [](std::string const& problem) {
        Com::Tarv::Utilities::Log::Exception("EarlyEngagementEventLobbyBannerController", problem);
    };
    // Has to come first, since the next check dereferences the same pointer.
    if (!evnt->AsDynamicEvent())
        return refuse("Trying to Initialize a banner with a non DynamicEvent, event reference: " + evnt->Reference());
    if (evnt->AsDynamicEvent()->Type() != LiveDynamicEvent::Types::EarlyEngagementEvent)
        return refuse("Trying to initialize an Early Engagement Event that isn't an Early Engagement Event, event "
                      "reference: " +
                      evnt->Reference());
    auto const ladder = EarlyEngagementEvents::LadderOf(*evnt);
    // An event of the right type may still have no ladder, and everything below reads from it.
    if (!ladder) return refuse("Trying to initialize an Early Engagement Event without any event progress");
    int const next = ladder->PointsNeededForNextUnclaimedTier();
    int const claimed = ladder->PointsNeededForCurrentClaimedTier();
    Transform().SetSize({bannerWidth, Transform().Size().y});
    prizeWaits = ladder->HasClaimableReward();
    // The last value is the share of the way that claimed tiers cover: 5 matches claimed of 20
    // needed give 0.25. When next is 0 it is 0, which avoids the division, and clamp keeps it from
    // 0 to 1.
    view->Initialize(evnt, ladder->Player().CurrentProgress, next,
                     next > 0 ? std::clamp(static_cast<float>(claimed) / static_cast<float>(next), 0.f, 1.f) : 0);
}

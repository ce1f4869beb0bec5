// What the banner of a live event shows and does, and the four ways of filling it in.
#pragma once
#include "core/time/TimeSpan.h"
#include "events/EventPayloads.h"

namespace Model {
class User;
}

struct EventBannerData {
    std::shared_ptr<IEvent> Evnt;
    std::string Title{};
    std::string Subtitle{};                       // empty: none
    std::function<TimeSpan()> GetTimeToDisplay{}; // none: no clock
    std::string ClockLabel{};
    Callback ButtonAction{}; // none: it can't be tapped
    bool AllowNotificationBadge = false;
    bool AllowPromoTextRibbon = false;
    bool UseDarkOverlay = false;
    bool UseHighlightOverlay = false;
    std::string SceneNodeTag{};
};

class EventBannerDataFactory {
public:
    static constexpr char const* TUTORIAL_TAG = "ftue_event_carousel";

    EventBannerDataFactory(std::shared_ptr<IEvent> event, Model::User const& player)
        : evnt(std::move(event))
        , user(player) {}

    EventBannerData GetForActiveEventBanner(EventViewData::LocationContext locationContext,
                                            bool tagForEventCarouselFTUEIfApplicable) const;
    EventBannerData GetForUpcomingEventBanner() const;
    EventBannerData GetForRecentlyEndedEventBanner() const;
    EventBannerData GetForNonInteractableEventBanner(bool showClock, bool showStartTimeInsteadOfEndTime) const;

private:
    std::shared_ptr<IEvent> evnt;
    Model::User const& user;
};

// What travels on the bus when somebody asks for an event's page or one of its dialogs.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "events/EventFwd.h"

#include <string>

namespace Model {
struct EventInfoData;
}

struct EventViewData {
    enum class LocationContext {
        LobbyEventBanner,
        StageCarousel,
        EventTab,
        HomePanelEventList,
        EventEndingSoonModal,
        LimitedExpertSection,
        SetLTOButton
    };

    std::shared_ptr<IEvent> Evnt;
    LocationContext LocationOpenedFrom = LocationContext::LobbyEventBanner;
    Callback OnClose;

    std::string GetLoggingLocation() const {
        constexpr char const* names[]{"event_banner", "stage_carousel",         "event_tab", "event_carousel",
                                      "ending_modal", "limited_expert_section", "set_lto"};
        return names[static_cast<int>(LocationOpenedFrom)];
    }
};

struct EventInfoModalData {
    std::shared_ptr<Model::EventInfoData const> EventInfoData;
    Callback OnClose;
};

struct InactiveEventModalData {
    enum class States { Upcoming, RecentlyEnded };

    std::shared_ptr<IEvent> Evnt;
    States State = States::Upcoming;
};

struct EventEndingSoonModalData {
    std::shared_ptr<IEvent> Evnt;
    Callback OnCancel;      // does not run when the player goes to the event
    Callback OnFollow = {}; // runs then
};

namespace EventKeys {
inline constexpr EventKey<EventInfoModalData> ShowEventInfoModal{"ShowEventInfoModal"};
inline constexpr EventKey<InactiveEventModalData> ShowInactiveEventModal{"ShowInactiveEventModal"};
}

/*
 * Builds a page for each event from a template chosen by the kind of event, and gives the pages to
 * a carousel. Before a page comes to the front, the carousel reports its index, and that page then
 * decides about rotation, arrows and frame.
 */
#include "events/screens/ticker/LobbyEventBannerTickerView.h"

#include "events/IEvent.h"
#include "ui/ScreenKit.h"
#include "ui/lists/GenericCarousel.h"

template <> struct Describe<LobbyEventBannerTickerView> {
    using Self = LobbyEventBannerTickerView;
    static constexpr std::string_view name = "LobbyEventBannerTickerView";
    static constexpr FieldList fields{
        Member<&Self::carousel>,  Member<&Self::bannerInstantiator>,    Member<&Self::defaultFrame>,
        Member<&Self::goldFrame>, Member<&Self::arrowButtonsContainer>,
    };
};
template struct Registered<LobbyEventBannerTickerView>;

void LobbyEventBannerTickerView::Initialize(LiveEvents const& orderedEventsToDisplay, float autoScrollPeriod) {
    // The carousel lets go of the old pages before they are destroyed.
    carousel->Cleanup();
    bannerInstantiator->DestroyAllObjects();
    for (auto const& event : orderedEventsToDisplay) AddBanner(event);
    // Events may be there while none of them has a banner; the carousel then stays cleaned up and
    // isn't started.
    if (bannerInstantiator->GetObjectCount() == 0) return;
    carousel->Initialize(bannerInstantiator->InstantiatedObjects(), true,
                         [this](int index) { OnBannerPreFocus(index); });
    carousel->SetAutoScrollPeriod(autoScrollPeriod);
    carousel->SelectCarouselItem(0, false);
}

void LobbyEventBannerTickerView::AddBanner(std::shared_ptr<IEvent> const& event) {
    // The kind of the event names the template. A kind without one is logged and skipped, so the
    // other events still get their pages.
    auto* const banner =
        bannerInstantiator->InstantiateByDictionary<ILobbyEventBannerController>(event->Kind().TickerBanner);
    if (banner)
        banner->Initialize(event, carousel->ContainerSize());
    else
        Com::Tarv::Utilities::Log::Exception("LobbyEventBannerTickerView",
                                             "There is no banner for events of the kind " + event->KindName());
}

void LobbyEventBannerTickerView::OnBannerPreFocus(int index) {
    // The index counts the instantiated pages and not the events, as an event without a banner has
    // no page.
    auto const& banner = *bannerInstantiator->InstantiatedObjects().at(index)->Get<ILobbyEventBannerController>();
    // A single page never turns, and of three pages one that blocks rotation stands still while in
    // front. The same answer rules auto scroll, swiping by hand and the arrows, so the player
    // can't leave a blocking page by them either.
    bool const turns = !banner.BlockTickerRotation() && bannerInstantiator->GetObjectCount() > 1;
    carousel->SetAutoScrollEnabled(turns);
    carousel->OverrideNavigability(turns);
    arrowButtonsContainer->SetActive(turns);
    defaultFrame->SetActive(banner.TickerFrameStyle() == FrameStyle::Default);
    goldFrame->SetActive(banner.TickerFrameStyle() == FrameStyle::Gold);
}

/*
 * Rebuilds a scroll list of banners from what the fetcher returns at that moment. Full banners of
 * active events are added first, and their completion callback adds the compact ones for upcoming
 * and recently ended events. Since adding may be spread over time, a counter tells the newest
 * refresh from older ones. Initialize must supply the fetcher before Show or RefreshList is
 * called.
 */
#include "events/screens/lists/EventListView.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "events/screens/banners/EventBanner.h"
#include "events/screens/banners/QuizoraLiveEventBanner.h"
#include "lobby/tutorial/FTUEManager.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<EventListView> {
    using Self = EventListView;
    static constexpr std::string_view name = "EventListView";
    static constexpr FieldList fields{
        Member<&Self::scrollList>,
        Member<&Self::emptyHint>,
    };
};
template struct Registered<EventListView>;

void EventListView::Initialize(EventListViewEventFetcher fetcher, EventViewData::LocationContext location) {
    eventFetcher = std::move(fetcher);
    locationContext = location;
}

void EventListView::Show() {
    Owner().SetActive(true);
    RefreshList();
}

void EventListView::Hide() { Owner().SetActive(false); }

void EventListView::RefreshList() {
    namespace LiveShow = Services::Event::QuizoraLiveFakeEventService;
    // Clearing the list would remove the banner that the tutorial points at, so the whole refresh
    // is skipped while one is listed.
    if (TutorialPointsAtBanner()) return;
    scrollList->Clear();
    if (LiveShow::ShouldShowFakeEventBanner())
        scrollList->AddItem<View::QuizoraLiveEventBanner>(nullptr, EventBanner::QUIZORA_LIVE_PREFAB_REF)
            ->Initialize(LiveShow::ConstructEventBannerData());

    Model::User const& user = *Quizora::User;
    std::vector<EventBannerData> full, compact;
    for (auto const& event : eventFetcher.GetActiveEventsToDisplay())
        full.push_back(EventBannerDataFactory(event, user).GetForActiveEventBanner(locationContext, true));
    for (auto const& event : eventFetcher.GetUpcomingEventsToDisplay())
        compact.push_back(EventBannerDataFactory(event, user).GetForUpcomingEventBanner());
    for (auto const& event : eventFetcher.GetRecentlyEndedEventsToDisplay())
        compact.push_back(EventBannerDataFactory(event, user).GetForRecentlyEndedEventBanner());
    // The live show banner is in neither vector, so the item count is needed to keep the hint
    // hidden when that banner stands alone.
    emptyHint->SetActive(full.empty() && compact.empty() && scrollList->ItemCount() == 0);

    // The compact banners wait for the full ones, which keeps them below. If refresh 4 begins
    // while refresh 3 is still loading, the callback of 3 finds `fills` at 4 and adds nothing.
    // WhileAlive guards the captured `this`.
    AddBanners(std::move(full), EventBanner::DEFAULT_PREFAB_REF, WhileAlive(*this, [this, compact, fill = ++fills] {
                   if (fill == fills) AddBanners(compact, EventBanner::COMPACT_PREFAB_REF, {});
               }));
}

bool EventListView::TutorialPointsAtBanner() const {
    // Empty entries in the list are skipped.
    return FTUEManager::IsActive() && std::ranges::any_of(scrollList->Items(), [](auto const& item) {
               return item && item->Tag() == EventBannerDataFactory::TUTORIAL_TAG;
           });
}

void EventListView::AddBanners(std::vector<EventBannerData> banners, char const* templateKey, Callback onComplete) {
    auto const show = [](EventBanner& banner, EventBannerData const& data, int) { banner.Initialize(data); };
    // With the test active the list adds banners lazily and receives the callback itself;
    // otherwise the banners are added here and the callback follows directly. It may be empty.
    if (ABTests::IsActive(ABTests::LOAD_OPTIMIZATIONS))
        return scrollList->AddItemsAndInitLazy<EventBanner>(std::move(banners), show, 5, 1, false, nullptr, templateKey,
                                                            std::move(onComplete));
    scrollList->AddItemsAndInit<EventBanner>(banners, show, false, nullptr, templateKey);
    SafeInvoke(onComplete);
}

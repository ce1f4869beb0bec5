/*
 * Shows the running set of deals as a section of the shop and renews it when its time is over.
 * RenewDailyDeal lets the scheduler bring the stored set up to date, and UpdateDailyDeal then
 * draws whatever the store holds. The timer closes the circle: it measures the time to the set's
 * end and renews once that has passed. Without a running set the section is hidden, its list
 * emptied and its timer stopped.
 */
#include "shop/deals/screens/StoreSectionContentDailyDeal.h"

#include "core/flow/keys/ShopKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/settings/SettingsStore.h"
#include "shop/deals/DailyDeals.h"
#include "shop/deals/HighlightedPurchaseScheduler.h"
#include "shop/deals/PlayerHighlightedPurchaseStore.h"
#include "shop/deals/screens/DailyDealItemView.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<StoreSectionContentDailyDeal> {
    static constexpr std::string_view name = "StoreSectionContentDailyDeal";
    static constexpr FieldList fields{
        Member<&StoreSectionContentDailyDeal::itemList>,
        Member<&StoreSectionContentDailyDeal::refreshTimer>,
    };
};
template struct Registered<StoreSectionContentDailyDeal>;

namespace DealStore = Model::PlayerHighlightedPurchaseStore;

// A set with no deals does not count as running, even if its dates would fit.
static bool SetIsRunning() {
    return DealStore::HasLastRecordedHighlightedPurchase() &&
           DealStore::LastRecordedCurrentlyHighlightedPurchases().IsHighlightActiveDuring(QzoSystemTime::Now());
}

static auto EnabledSlots() {
    return HighlightedPurchaseSlotStore::All([](auto const& slot) { return slot.Enabled; });
}

void StoreSectionContentDailyDeal::Initialize(StoreSectionData const& data) {
    StoreSectionContentBase::Initialize(data);
    // Only hands over the callback; ticking starts in UpdateDailyDeal, once there is an end to
    // measure against.
    refreshTimer->Initialize([this] { return TimerUpdate(); });
}

// Only reports whether a set is running. It neither draws new deals nor changes the tiles.
std::optional<bool> StoreSectionContentDailyDeal::UpdateOffers() { return SetIsRunning(); }

void StoreSectionContentDailyDeal::RenewDailyDeal() {
    // Must come first, since the update below only reads what is stored.
    Model::HighlightedPurchaseScheduler::Schedule();
    UpdateDailyDeal();
}

void StoreSectionContentDailyDeal::UpdateDailyDeal() {
    bool const running = SetIsRunning();
    Owner().SetActive(running);
    if (!running) {
        refreshTimer->StopTicking();
        return itemList->Clear();
    }
    // Set before the timer starts, because TimerUpdate counts down to it.
    end = DealStore::LastRecordedCurrentlyHighlightedPurchases().HighlightEndDate;
    // Written before the event goes out, so that a listener asking whether the deals are unviewed
    // gets the new answer.
    DealStore::WriteStoreViewedDate();
    refreshTimer->StartTicking();
    PopulateItemList();
    EventManager::Trigger(EventKeys::DailyDealsChanged);
}

TimeSpan StoreSectionContentDailyDeal::TimerUpdate() {
    TimeSpan const left = TimeTools::TimeUntil(end);
    // When the game has just returned, the next ones come with the server's time.
    if (left <= TimeSpan{} && QzoSystemTime::HasServerTime()) RenewDailyDeal();
    // Still the time left of the old set, even after a renewal; the next call measures against the
    // new end.
    return left;
}

void StoreSectionContentDailyDeal::PopulateItemList() {
    // Deals and places are matched by position alone. Either list may be the shorter one, and the
    // tile then gets null for what is missing.
    auto const deals = DailyDeals::Sorted(DealStore::LastRecordedCurrentlyHighlightedPurchases());
    auto const slots = EnabledSlots();
    auto const tiles = itemList->AddItems<View::DailyDealItemView>(PlacesToShow(static_cast<int>(deals.size())));
    for (std::size_t place = 0; place < tiles.size(); ++place)
        tiles[place]->Initialize(place < deals.size() ? deals[place] : nullptr,
                                 place < slots.size() ? slots[place] : nullptr, static_cast<int>(place));
}

// Locked places only fill up a row that would end early.
int StoreSectionContentDailyDeal::PlacesToShow(int deals) const {
    // This layout has no locked places: 6 deals with a setting of 4 give 4 tiles, and 2 deals give
    // 2.
    if (CurrencyData().ShopPlacement == Model::ShopPlacements::Streamlined)
        return std::min(deals, SettingsStore::GetInt(Model::Settings::MAX_DAILY_DEALS_IN_STREAMLINED_SHOP));
    int places = Model::HighlightedPurchaseScheduler::GetUnlockedSlotsCount();
    // With 3 columns, 4 open places would leave a row unfinished, so all enabled places are shown,
    // say 6. With 3 open places the row is full and no locked one is added.
    if (places % STORE_ITEM_COLUMNS != 0) places = static_cast<int>(EnabledSlots().size());
    // A set can hold more deals than there are places now, and each of them still gets a tile.
    return std::max(places, deals);
}

/*
 * Builds one view of the shop as a scrolling list of sections and keeps their offers current.
 * Initialize picks and sorts the rows of one placement and adds a section for each; afterwards a
 * set of events, and each showing, make the sections update their offers. A wish to scroll is only
 * noted by ScrollToItem and carried out by the next OnShow. The streamlined variant adds a button
 * that leads to the lobby store.
 */
#include "shop/store/screens/StoreViewBase.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/time/QzoSystemTime.h"
#include "services/analytics/reports/ShopReports.h"
#include "shop/ShopNames.h"
#include "shop/purchases/QzoIapService.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/OfferTriggerData.h"
#include "shop/store/screens/sections/StoreSection.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/lists/ScrollList.h"

template struct Registered<StoreViewBase>;

template <> struct Describe<StreamlinedStoreView> {
    using Base = StoreViewBase;
    static constexpr std::string_view name = "StreamlinedStoreView";
    static constexpr FieldList fields{
        Member<&StreamlinedStoreView::moreOffersButton>,
    };
};
template struct Registered<StreamlinedStoreView>;

// Adds sections and listeners without clearing earlier ones, so it is meant to run once for each
// view.
void StoreViewBase::Initialize(Model::ShopPlacements placement) {
    auto rows = StoreViewInfoStore::All([&](auto const& row) { return row.ShopPlacement() == placement; });
    // The sort is stable, so rows with the same Order keep the sequence in which the store
    // returned them.
    std::ranges::stable_sort(rows, {}, [](auto const& row) { return row->Order; });
    for (auto const& row : rows) {
        StoreSectionData const data{EnumExtensions::StoreSectionString(row->StoreSectionType), false,
                                    row->ShowAdFreeBanner, row->ShowHeader, placement};
        scrollList->AddItem<StoreSection>(nullptr, data.Currency)->Initialize(data);
        // Filled in step with scrollList: ScrollToItem finds an index here and OnShow uses it
        // there, so both must keep the same order and length.
        storeItems.push_back(data);
    }
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const&) { UpdateOffers(); });
    Listen(EventKeys::LTOUpdate, [this] { UpdateOffers(); });
    Listen(EventKeys::OnVipStatusChanged, [this](bool) { UpdateOffers(); });
    Listen(EventKeys::DisplayActiveEventsChanged, [this] { UpdateOffers(); });
    // The banners name prices.
    Listen(EventKeys::OnIAPServiceInitialized, [this] { UpdateOffers(); });
}

void StoreViewBase::SetVisible(bool visible) { Owner().SetActive(visible); }

void StoreViewBase::OnShow(bool openedFromNavigationBar) {
    // Once more, when the service could not tell its prices before.
    if (QzoSystemTime::HasServerTime()) QzoIapService::Instance().Load();
    UpdateOffers();
    scrollList->ForEach<StoreSection>([](StoreSection& section) { section.Content().OnShow(); });
    // The exchange empties the wish as it is read, so one request scrolls one showing and later
    // showings stay where they are.
    if (auto const index = std::exchange(sectionToScrollTo, std::nullopt))
        scrollList->ScrollToItemOnFrameEnd(*index, 10, 0.7f);
    // The offer trigger goes out only when the player came by the navigation bar, not when other
    // code opened the shop.
    if (openedFromNavigationBar) EventManager::Trigger(EventKeys::LTOTrigger, {Model::OfferGroup::Trigger::EnterShop});
}

void StoreViewBase::ScrollToItem(std::string const& itemName) {
    auto const found = std::ranges::find_if(storeItems, [&](StoreSectionData const& section) {
        return section.ShopPlacement != Model::ShopPlacements::Streamlined && section.Currency == itemName;
    });
    // If the third section matches, the index is 2. A name without a section gives 0, the top, and
    // so does any name in a streamlined view, whose sections are left out of the search.
    sectionToScrollTo = found == storeItems.end() ? 0 : static_cast<int>(found - storeItems.begin());
}

void StoreViewBase::UpdateOffers() {
    scrollList->ForEach<StoreSection>([](StoreSection& section) { section.UpdateOffers(); });
}

void StoreViewBase::DisableAdsBanner() {
    scrollList->ForEach<StoreSection>([](StoreSection& section) { section.Content().DisableAdsBanner(); });
}

void StreamlinedStoreView::Initialize(Model::ShopPlacements placement) {
    // The base builds the sections and listeners; without this call the view would have only its
    // button.
    StoreViewBase::Initialize(placement);
    moreOffersButton->SetAction([] {
        QuizoraLogger::MoreOffersClick("store");
        EventManager::Trigger(EventKeys::GoToStore, {.LobbyStoreData = LobbyStoreData()});
    });
}

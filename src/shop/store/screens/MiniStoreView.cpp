/*
 * Fills the mini store's page with sections and switches them to suit each request. The sections
 * are built once, at the first Show, from the rows placed in the mini shop; later visits reuse
 * them and only change which are active and what context they carry. Closing deactivates the page
 * but keeps its sections.
 */
#include "shop/store/screens/MiniStoreView.h"

#include "core/flow/keys/ShopKeys.h"
#include "data/settings/ABTests.h"
#include "shop/ShopNames.h"
#include "shop/store/screens/sections/StoreSection.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<MiniStoreView> {
    static constexpr std::string_view name = "MiniStoreView";
    static constexpr FieldList fields{
        Member<&MiniStoreView::backButton>,
        Member<&MiniStoreView::scrollList>,
    };
};
template struct Registered<MiniStoreView>;

void MiniStoreView::Initialize() {
    for (auto const& row : StoreViewInfoStore::All()) {
        std::string const section = EnumExtensions::StoreSectionString(row->StoreSectionType);
        // The section's name serves both as the prefab to build and as the currency that Show
        // compares, so the two must agree. Rows whose prefab this list does not support get no
        // section.
        if (row->ShopPlacement() == Model::ShopPlacements::Mini && scrollList->Instantiator()->SupportsPrefab(section))
            scrollList->AddItem<StoreSection>(nullptr, section)
                ->Initialize({.Currency = section, .IsInMiniStore = true, .ShowHeader = true});
    }
    if (ABTests::IsActive(ABTests::MINISTORE_LTO)) {
        Callback const updateOffers = [this] {
            scrollList->ForEach<StoreSection>([](StoreSection& section) { section.UpdateOffers(); });
        };
        Listen(EventKeys::LTOUpdate, updateOffers);
        Listen(EventKeys::OnVipStatusChanged, [updateOffers](bool) { updateOffers(); });
    }
    // The button only triggers an event. The page does not hide itself, as the pending requests
    // are not known here.
    backButton->SetAction(EventManager::Action(EventKeys::LeaveMiniStore));
}

void MiniStoreView::Show(std::shared_ptr<MiniStoreData const> const& request,
                         MiniStoreData::Text const& outOfCurrencyMessage) {
    Owner().SetActive(true);
    // The exchange returns the old value while setting the new one, so Initialize runs once; a
    // second run would add every section and listener again.
    if (!std::exchange(initialized, true)) Initialize();
    scrollList->ForEach<StoreSection>([&](StoreSection& section) {
        // Only an exact match stays active, so a currency without a section leaves them all
        // inactive. The request is still handed to the inactive ones, which replaces what they
        // held from an earlier visit.
        section.Owner().SetActive(section.Currency() == request->Currency);
        if (ABTests::IsActive(ABTests::MINISTORE_LTO)) section.UpdateOffers();
        section.Content().OnShow();
        section.Content().UpdateOptionalInfoMessage(request->OptionalInfoMessage);
        section.Content().PassLoggingContextToPurchases(request);
        section.Content().PassOutOfCurrencyMinistoreOptionalMessage(outOfCurrencyMessage);
    });
    scrollList->ResetScrollPositionOnFrameEnd();
}

void MiniStoreView::Hide() { Owner().SetActive(false); }

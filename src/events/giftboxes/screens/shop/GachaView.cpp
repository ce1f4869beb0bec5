/*
 * Lists the boxes meant for the store by rising price, with decorations that grow towards the
 * dearest one. InitializeBoxes builds the items and begins to listen for the tutorial. When one of
 * its two steps for this tab is shown, vertical scrolling stops until the tutorial completes, and
 * then the items work out their prices again.
 */
#include "events/giftboxes/screens/shop/GachaView.h"

#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "engine/controls/ScrollView.h"
#include "events/giftboxes/screens/shop/GachaMenuItem.h"
#include "lobby/tutorial/FTUEManager.h"
#include "shop/store/OfferTriggerData.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<GachaView> {
    using Self = GachaView;
    using Base = LobbyNavigationPanel;
    static constexpr std::string_view name = "GachaView";
    static constexpr FieldList fields{
        Member<&Self::scrollList>,
    };
};
template struct Registered<GachaView>;

void GachaView::InitializeBoxes() {
    auto boxes = GiftBoxStore::All([](Model::GiftBox const& box) { return box.ShowInStore; });
    // A stable sort, so boxes of equal cost keep the order in which the store gave them.
    std::ranges::stable_sort(boxes, {}, &Model::GiftBox::HardCurrencyCost);
    int const last = static_cast<int>(boxes.size()) - 1;
    // With four boxes the growth is 0, 1/28, 3/28 and 7/28, the last being the full quarter. A
    // single box would give 0 / 0, which the lower bound of 1 turns into no growth.
    scrollList->AddItemsAndInit<GachaMenuItem>(
        boxes, [last](GachaMenuItem& item, GiftBoxStore::Row const& box, int index) {
            item.Initialize(box);
            // Each box grows twice as much as the one before, the last by a quarter.
            item.AddScaleForScalingGOs(0.25f * (std::ldexp(1.f, index) - 1) / std::max(std::ldexp(1.f, last) - 1, 1.f));
            // Comes after Initialize, which hides the decorations that this call shows.
            if (index == last) item.SetAsLastItem();
        });
    Listen(EventKeys::ShowFTUE, [this](auto const& step) {
        if (step->Reference == "ftue_lobby_gacha" || step->Reference == "ftue_lobby_gacha_v2") HoldStillForTutorial();
    });
}

void GachaView::OnShow(bool fromNavigationBar) {
    LobbyNavigationPanel::OnShow(fromNavigationBar);
    if (fromNavigationBar) EventManager::Trigger(EventKeys::LTOTrigger, {Model::OfferGroup::Trigger::EnterGachaTab});
}

void GachaView::HoldStillForTutorial() {
    scrollList->ScrollView()->SetVertical(false);
    FTUEManager::SetOnComplete(WhileAlive(*this, [this] {
        scrollList->ScrollView()->SetVertical(true);
        // The price depends on whether the tutorial is active, so it has to be set again once that
        // ends.
        scrollList->ForEach<GachaMenuItem>([](GachaMenuItem& item) { item.SetTutorialState(); });
    }));
}

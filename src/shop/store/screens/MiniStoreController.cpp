/*
 * Runs the mini store as a stack of requests, the newest on top and on the page. Show pushes a
 * request, and Hide takes the top one off. After that, Hide either returns to a coin request
 * beneath it, if gems have just been bought, or closes the store and completes all that remain.
 * Initialize comes first, since it supplies the callbacks, the counters and the listener.
 */
#include "shop/store/screens/MiniStoreController.h"

#include "core/flow/keys/RewardKeys.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "player/User.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/PurchaseReports.h"
#include "shop/store/StorePurchaseData.h"
#include "shop/store/screens/MiniStoreView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<MiniStoreController> {
    static constexpr std::string_view name = "MiniStoreController";
    static constexpr FieldList fields{
        Member<&MiniStoreController::view>,
    };
};
template struct Registered<MiniStoreController>;

void MiniStoreController::Initialize(bool coins, bool gems, Callback whenShown, Callback whenHidden) {
    showCoins = coins;
    showGems = gems;
    onShow = std::move(whenShown);
    onHide = std::move(whenHidden);
    // What a request says is lacking may have come by the time it returns.
    Listen(EventKeys::InventoryChanged, [this](auto const& change) {
        // Spending the currency must not clear the message, so only a rise in quantity goes on.
        // All piled requests are searched, because a lower one may be shown again later.
        if (change.QuantityAfter <= change.QuantityBefore) return;
        for (Request const& request : requests)
            if (request->Currency == change.ItemReference) request->OptionalInfoMessage.reset();
    });
}

void MiniStoreController::Show(std::any const& data) {
    // The pointer form of any_cast gives null for another type instead of throwing. The type must
    // match exactly: a shared pointer to const data is ignored as well.
    auto const* const given = std::any_cast<Request>(&data);
    if (!given || !*given) return;
    Request const request = *given;
    // A gem purchase made before this request must not steer the Hide that ends it.
    boughtHardCurrency = false;
    requests.push_back(request);
    SafeInvoke(onShow);

    MiniStoreData::Text message;
    if (request->Currency == ItemStore::SOFT_CURRENCY)
        message = TranslationStore::GetText("store.mini.results_out_of_currency_message.soft_currency");
    view->Show(request, message);
    QuizoraLogger::ImpulseShopAppear(*request);
    RaiseTopBar();
    showing = true;
}

void MiniStoreController::Hide() {
    // A second Hide in a row ends here, so onHide and the callbacks are not run twice.
    if (requests.empty()) return;
    Request const top = Pop();
    // With coins requested first and gems on top, buying gems and closing brings the coin page
    // back. The flag is cleared by this test whatever its outcome. The coin request is popped
    // first because Show pushes it again; left in place, it would be in the stack twice and
    // complete twice.
    if (std::exchange(boughtHardCurrency, false) && !requests.empty() &&
        requests.back()->Currency == ItemStore::SOFT_CURRENCY) {
        Request const waiting = Pop();
        SafeInvoke(top->OnComplete);
        return Show(waiting);
    }
    LowerTopBar();
    view->Hide();
    SafeInvoke(onHide);
    showing = false;

    // A callback may open the store anew.
    auto const waiting = std::exchange(requests, {});
    SafeInvoke(top->OnComplete);
    // The rest complete from newest to oldest: with A, B and C piled up in that order, C has just
    // been called, then come B and A.
    for (auto request = waiting.rbegin(); request != waiting.rend(); ++request) SafeInvoke((*request)->OnComplete);
}

MiniStoreController::Request MiniStoreController::Pop() {
    Request top = std::move(requests.back());
    requests.pop_back();
    return top;
}

void MiniStoreController::OnPurchaseSuccess(StorePurchaseSuccessData const& success) {
    // The latest purchase decides: one that grants no gems sets the flag back to false.
    boughtHardCurrency = success.GrantedRewards.GrantedItems.GetTotalAmount(ItemStore::HARD_CURRENCY) > 0;
}

void MiniStoreController::RaiseTopBar() const {
    if (GameSceneTopBarConfigurer::Applicable())
        GameSceneTopBarConfigurer::OverrideTopBarConfigurationForMiniStore(showCoins, showGems);
    if (showCoins) TopBar::BringFront(ItemStore::SOFT_CURRENCY, GetLoggingName());
    if (showGems) TopBar::BringFront(ItemStore::HARD_CURRENCY, GetLoggingName());
}

void MiniStoreController::LowerTopBar() const {
    TopBar::SendBack(ItemStore::SOFT_CURRENCY, GetLoggingName());
    TopBar::SendBack(ItemStore::HARD_CURRENCY, GetLoggingName());
    if (GameSceneTopBarConfigurer::Applicable()) GameSceneTopBarConfigurer::ReturnToConfigurationForLastViewState();
}

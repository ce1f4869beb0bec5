// What the player is told when something is too dear, and which ways to more are offered:
//
//     EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal, OutOfCurrencyModalData::GetDataForCurrencyCost(
//         ItemStore::HARD_CURRENCY, OutOfCurrencyContext::BoxPurchase, box.Reference));
#pragma once
#include "core/flow/EventKey.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {
struct BetScale;
}

enum class OutOfCurrencyContext {
    CosmeticItemPurchase,
    ExpertCooldown,
    ExpertUpgrade,
    BoxComplete,
    BoxPurchase,
    Rivalry,
    CurrencyPurchase,
    ShopEventPurchase,
    StageCost,
    PlayVedodovurMachine,
    LeagueSaverPurchase,
    PickACategory,
    ReRollCategories
};

struct OutOfCurrencyModalData {
    using Text = std::optional<std::string>;

    Model::ItemAmountWithData Item;
    std::string Description;
    bool ToggleTimerSection = false; // the time until the next free box
    bool ToggleIcon = true;
    bool ToggleRewardedAds = false;
    Callback GoToStore;
    OutOfCurrencyContext Context = OutOfCurrencyContext::CurrencyPurchase;
    Callback OnComplete; // once, whichever way the player takes

    bool ShowGoToStoreButton() const { return bool(GoToStore); }

    // For coins and gems. Who waits for the end stays on the screen, so the mini store is preferred then.
    static std::shared_ptr<OutOfCurrencyModalData>
    GetDataForCurrencyCost(std::string const& itemReference, OutOfCurrencyContext context, Text contextReference = {},
                           Text boxId = {}, Text miniStoreOptionalMessage = {},
                           std::shared_ptr<Model::BetScale const> betScale = {}, bool shouldShowMiniStore = false,
                           Callback onComplete = {});
    // For what the shop does not sell.
    static std::shared_ptr<OutOfCurrencyModalData> GetDataForGenericItemCost(Model::ItemAmountWithData const& item,
                                                                             OutOfCurrencyContext context,
                                                                             std::string_view descriptionTextKey);
    // The key of the text that says what it was needed for.
    static std::string GetContextKey(OutOfCurrencyContext context);
};

namespace EventKeys {
inline constexpr EventKey<std::shared_ptr<OutOfCurrencyModalData>> ShowOutOfCurrencyModal{"ShowOutOfCurrencyModal"};
}

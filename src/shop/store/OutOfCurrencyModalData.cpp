/*
 * Builds what the modal shows when the player can't pay for something. GetDataForGenericItemCost
 * fills in the item, the context and the description; GetDataForCurrencyCost starts from that and
 * adds the extra sections for soft currency and the way to the store. GetContextKey supplies both
 * the reason in the description and the context in the store button's report, so a changed key
 * affects both.
 */
#include "shop/store/OutOfCurrencyModalData.h"

#include "core/flow/EventManager.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "rewards/ItemNames.h"
#include "services/language/records/Translation.h"
#include "shop/PurchaseReports.h"
#include "shop/store/GoToStoreData.h"

std::shared_ptr<OutOfCurrencyModalData>
OutOfCurrencyModalData::GetDataForCurrencyCost(std::string const& itemReference, OutOfCurrencyContext context,
                                               Text contextReference, Text boxId, Text miniStoreOptionalMessage,
                                               std::shared_ptr<Model::BetScale const> betScale,
                                               bool shouldShowMiniStore, Callback onComplete) {
    // The bet wording needs both the stage cost and the running test; otherwise the general text
    // is used.
    bool const forBet = context == OutOfCurrencyContext::StageCost && ABTests::IsActive(ABTests::BET_SCALING);
    // The item carries an amount of 1 whatever the cost, as no price is passed in.
    auto const data = GetDataForGenericItemCost({itemReference, 1}, context,
                                                forBet ? "out_of_currency_modal.description.stage_bet"
                                                       : "out_of_currency_modal.description.able_to_get_more");
    // Soft currency gets the timer in every case, and the rewarded ads only if the setting allows
    // them.
    if (itemReference == ItemStore::SOFT_CURRENCY) {
        data->ToggleTimerSection = true;
        data->ToggleRewardedAds = SettingsStore::GetBool(Model::Settings::REWARDED_AD_MODAL_ENABLED_SOFT_CURRENCY);
    }
    data->OnComplete = onComplete;
    // Captures copies, because it runs after this function has returned. The data itself is not
    // captured, since a shared pointer inside its own callback would keep it alive for good.
    data->GoToStore = [=] {
        auto const visit =
            std::make_shared<MiniStoreData>(itemReference, contextReference, miniStoreOptionalMessage, "", onComplete);
        // A callback also makes the mini store preferred, because only the mini store's data
        // carries it; LobbyStoreData has no place for one.
        EventManager::Trigger(EventKeys::GoToStore,
                              {visit, LobbyStoreData{itemReference}, shouldShowMiniStore || bool(onComplete)});
        QuizoraLogger::OutOfCurrencyStoreButton(itemReference, GetContextKey(context), contextReference.value_or(""),
                                                boxId, betScale.get());
    };
    return data;
}

std::shared_ptr<OutOfCurrencyModalData>
OutOfCurrencyModalData::GetDataForGenericItemCost(Model::ItemAmountWithData const& item, OutOfCurrencyContext context,
                                                  std::string_view descriptionTextKey) {
    // An item without a row appears in the sentence under its bare reference.
    auto const row = ItemStore::Get(item.ItemReference);
    auto const data = std::make_shared<OutOfCurrencyModalData>();
    data->Item = item;
    data->Context = context;
    data->Description = TranslationStore::Format(
        descriptionTextKey, {row ? ItemNameHelper::GetItemNameInSentence(*row) : item.ItemReference,
                             TranslationStore::GetText(GetContextKey(context))});
    return data;
}

std::string OutOfCurrencyModalData::GetContextKey(OutOfCurrencyContext context) {
    using enum OutOfCurrencyContext;
    // Contexts without a case of their own fall back to the currency purchase key, so a newly
    // added one still gets a text.
    switch (context) {
    case CosmeticItemPurchase:
    case ShopEventPurchase: return "not_enough_currency.item_purchase";
    case ExpertCooldown: return "not_enough_currency.expert_cooldown";
    case ExpertUpgrade: return "not_enough_currency.expert_upgrade";
    case BoxComplete: return "not_enough_currency.giftbox_quick_complete";
    case BoxPurchase: return "not_enough_currency.giftbox_purchase";
    case Rivalry: return "not_enough_currency.rivalry";
    case StageCost: return "not_enough_currency.stage";
    case PlayVedodovurMachine: return "not_enough_currency.play_vedodovur_machine";
    case LeagueSaverPurchase: return "not_enough_currency.league_saver";
    case PickACategory: return "not_enough_currency.choose_category";
    case ReRollCategories: return "not_enough_currency.re_roll_category";
    default: return "not_enough_currency.currency_purchase";
    }
}

// The shop, its deals and cards, bets, and the mailbox.
#include "core/flow/EventManager.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "debug/commands/CommandTables.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/bets/PlayerLastSelectedHardCurrencyBetStore.h"
#include "player/PlayerStats.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/inbox/PlayerInboxReadMessageStore.h"
#include "shop/deals/PlayerHighlightedPurchaseStore.h"
#include "shop/offers/stepup/StepUpOfferScheduler.h"
#include "shop/records/MiniStoreData.h"
#include "shop/records/StepUpOffer.h"
#include "shop/stamps/PlayerStampCardStore.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/PlayerFirstPurchaseBonusStore.h"
#include "shop/store/StoreSegmentHelper.h"

namespace ConsoleCommands {
namespace {

namespace Deals = Model::PlayerHighlightedPurchaseStore;

// The currency is a template argument, so each use becomes a plain function without parameters
// that fits in a table row. It is bound by reference and must therefore be an object with static
// storage, as the ItemStore ones are.
template <auto const& currency> void OpenMiniStoreForItem() {
    // The data is held by a shared pointer, so a listener may keep it after this function has
    // returned. Members of the event's data that aren't named here keep their defaults.
    EventManager::Trigger(
        EventKeys::GoToStore,
        {.MiniStoreData = std::make_shared<MiniStoreData>(currency, transactionData.Source), .PreferMiniStore = true});
}

// The offer is used without a test for null, so this relies on Existing to deal with an unknown
// reference before it returns.
void StepUpOfferShow(std::string const& stepUpOfferReference) {
    auto const offer = Existing<StepUpOfferStore>(stepUpOfferReference);
    // Begins before it is shown, so that whoever listens to the event meets an offer that has
    // already been started.
    Model::StepUpOfferScheduler::Begin(*offer);
    EventManager::Trigger(EventKeys::ShowStepUpOffer, offer);
}

Json DailyDealsLog() {
    // The records below are read only when there is one. Without it the log is an empty Json, not
    // an object with empty entries.
    if (!Deals::HasLastRecordedHighlightedPurchase()) return {};
    // Kept in a local, so the dates and the bought flags printed come from one and the same
    // record.
    auto const deals = Deals::LastRecordedCurrentlyHighlightedPurchases();
    auto expired = Json::Array();
    for (auto const& deal : Deals::LastRecordedExpiredHighlightedPurchases()) expired.Add(deal->Reference);
    return Json::Object()
        .Set("from", ToJson(deals.HighlightBeginDate))
        .Set("to", ToJson(deals.HighlightEndDate))
        .Set("bought", ToJson(deals.PurchasedFlags))
        .Set("before", expired);
}

// The same deals once more; none of them counts as bought.
void DailyDealsExpire(int secondsToExpire) {
    // With no recorded deals there is nothing to repeat, and the command ends without writing.
    if (!Deals::HasLastRecordedHighlightedPurchase()) return;
    // The clock is read once, so the period has exactly the length asked for. With 60 the deals
    // run from now to a minute from now; with 0 they begin and end at the same moment.
    DateTime const now = QzoSystemTime::Now();
    Model::PlayerHighlightedPurchases deals{now, now + std::chrono::seconds(secondsToExpire)};
    // The purchases are taken from the old record before the write below puts the new one in its
    // place.
    deals.Add(Deals::LastRecordedCurrentlyHighlightedPurchases().HighlightedPurchases());
    Deals::WriteCurrentlyHighlightedPurchases(deals);
}

}

// Commands whose effect shows only in a newly built scene change the stored data first and reload
// afterwards. Keep that order in new rows.
ConsoleTable ShopCommands() {
    static ConsoleCommand const commands[]{
        {"BetScalePrintInfo", "", "Print some debug info about the user's current bet scale situation.",
         [] {
             // Stays an empty array while the bet scaling test is inactive, since the policy isn't
             // asked at all then.
             auto bets = Json::Array();
             if (ABTests::IsActive(ABTests::BET_SCALING))
                 for (auto const& bet : BetScaleUnlockPolicy::GetAllUnlockedBets()) bets.Add(bet->Reference);
             return bets;
         }},
        {"HardCurrencyBetDataReset", "", "Resets any saved data related to hard currency bets and reloads the scene.",
         [] {
             // Forgets the saved bet before the reload, so the new scene can't start from it.
             PlayerLastSelectedHardCurrencyBetStore::Reset();
             DebugReloadScene();
         }},

        {"StoreSegmentLog", "placement", "Print info regarding currently active IAP segment",
         [](std::string const& placement) {
             // The segment depends on both the placement and the player's own stats, so the same
             // placement can answer differently for another player.
             return StoreSegmentHelper::GetSegmentForShop(placement, *PlayerStats::GetUserInstance());
         }},
        {"MiniStoreOpenSoftCurrency", "", "Open the soft currency mini store.",
         OpenMiniStoreForItem<ItemStore::SOFT_CURRENCY>},
        {"MiniStoreOpenHardCurrency", "", "Open the hard currency mini store.",
         OpenMiniStoreForItem<ItemStore::HARD_CURRENCY>},
        {"StampCardLogAll", "", "Lists all active Stamp Cards",
         [] {
             auto cards = Json::Array();
             for (auto const& card : Model::PlayerStampCardStore::All()) cards.Add(card.StampCard->Reference);
             return cards;
         }},
        {"StepUpOfferShow", "stepUpOfferReference", "Activates step up offer and Shows Step Up Offer Modal",
         StepUpOfferShow},
        {"PurchaseFirstTimeBonusesReset", "",
         "Resets tracking for purchase first time bonuses; allowing them to become available again, even if previously "
         "purchased. Reloads the scene.",
         [] {
             // The reset comes before the reload, so the scene is built again with the bonuses
             // already cleared.
             Model::PlayerFirstPurchaseBonusStore::DebugResetFirstPurchaseBonuses();
             DebugReloadScene();
         }},
        {"PurchaseFirstTimeBonusesPrintPlayerdataState", "",
         "Prints the internal state of PlayerFirstPurchaseBonusStore. Might be useful for debugging.",
         [] {
             // Names only the purchases whose bonus is still to be had, each with the value true.
             // One that is missing from the object has no bonus available, and an empty object
             // means that none has.
             auto bonuses = Json::Object();
             for (auto const& purchase : PurchaseStore::AllKeys())
                 if (Model::PlayerFirstPurchaseBonusStore::Instance()->BonusAvailableForPurchase(purchase))
                     bonuses.Set(purchase, true);
             return bonuses;
         }},
        {"DailyDealsLog", "", "Log current daily deals", DailyDealsLog},
        {"DailyDealsExpire", "secondsToExpire=0", "Expire daily deals", DailyDealsExpire},

        {"MailboxCreate", "item quantity", "New Mailbox Message",
         [](std::string const& item, int quantity) {
             // Neither the item nor the quantity is checked here: both go into the message as they
             // were typed.
             MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem(item, quantity, ""));
         }},
        {"InboxReadMessageStorePrintPlayerdataState", "",
         "Prints the internal state of PlayerInboxReadMessageStore. Might be useful for debugging.",
         [] { return ToJson(Services::Inbox::PlayerInboxReadMessageStore::DebugPrintState()); }},
    };
    return commands;
}

}

/*
 * Carries out the break of a piggy bank after its purchase. BreakPiggyBank exchanges the points
 * for gems at once and leaves only the showing for later, as a step in AfterReveal. That step
 * opens the break view, then lets the scheduler bring and announce the next bank, and finally
 * resumes the purchase flow.
 */
#include "events/piggybank/PiggyBankRewardFlow.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "data/settings/ABTests.h"
#include "events/piggybank/PiggyBankPayloads.h"
#include "events/piggybank/PiggyBankScheduler.h"
#include "player/User.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"

namespace PiggyBankRewardFlow {
namespace {

namespace Store = Model::PiggyBankPlayerDataStore;

Model::ItemAmountWithData GemsIn(Model::PiggyBank const& bank) {
    std::int64_t const points = Quizora::User->ItemCount(ItemStore::PIGGY_BANK_POINTS);
    return {ItemStore::HARD_CURRENCY,
            Clamped<int>(bank.PointStorage()->PiggyBankPointsInEquivalentHardCurrencyValue(points))};
}

PiggyBankViewState LookOf(Model::PiggyBank const& bank) {
    if (ABTests::IsInactive(ABTests::PIGGY_TUNING)) return PiggyBankViewState::Control;
    return bank.PointStorage()->UserReachedMaxPoints(*Quizora::User) ? PiggyBankViewState::Overflowing
                                                                     : PiggyBankViewState::Filled;
}

GrantedRewards ExchangePoints(Model::PiggyBank const& bank) {
    Model::User& user = *Quizora::User;
    // Worked out first, because the gems depend on the points that are consumed below.
    auto const gems = GemsIn(bank);
    int const points = Clamped<int>(user.ItemCount(ItemStore::PIGGY_BANK_POINTS));
    TransactionData const spend("piggybank_break_spend", bank.PurchaseModelReference,
                                EventData().SetAmountBeforeEvent(points).SetEventReference(bank.Reference));
    user.Consume(ItemStore::PIGGY_BANK_POINTS, &spend, points);
    // The player has no current bank from here on, but the caller's shared pointer keeps this one
    // alive for the reward's data.
    Store::RecordBreak();
    TransactionData reward("piggybank_break_reward", bank.PurchaseModelReference,
                           EventData().SetEventReference(bank.Reference));
    return user.Grant(gems, reward, true);
}

void ShowBreak(GrantedRewards const& gems, PiggyBankViewState look, Callback resume) {
    Callback const end = [resume] {
        EventManager::Trigger(EventKeys::PiggyBankBreakShown);
        SafeInvoke(resume);
    };
    // Closing the view runs Schedule, which calls the end at once if there is no new bank to
    // announce, and otherwise hands it to the popup.
    EventManager::Trigger(EventKeys::ShowPiggyBankOpenView,
                          {gems, look, [end] { Model::PiggyBankScheduler::Schedule(end); }});
}

}

std::vector<Model::ItemAmountWithData> GetItemsToBeGranted(Model::PiggyBank const& bank) {
    std::vector items{GemsIn(bank)};
    if (auto const purchase = bank.PurchaseModel())
        items.insert(items.end(), purchase->Output.begin(), purchase->Output.end());
    return items;
}

void BreakPiggyBank(PurchaseGrant& grant) {
    std::string const& purchase = grant.Purchase.Reference;
    // This only tells whether the purchase belongs to some bank; what is broken is the player's
    // current one.
    if (!PiggyBankStore::Find([&](auto const& bank) { return bank.PurchaseModelReference == purchase; })) return;
    auto const current = Store::Current();
    if (!current || !current->Bank->PointStorage()->CanPurchase(*Quizora::User)) {
        grant.Postponed = true;
        return;
    }
    // Taken before the exchange, which uses up the points that the look depends on.
    PiggyBankViewState const look = LookOf(*current->Bank);
    // The capture is evaluated here and not when the step runs, so the gems are granted even if
    // the reveal is never finished.
    grant.AfterReveal.push_back(
        [gems = ExchangePoints(*current->Bank), look](Callback resume) { ShowBreak(gems, look, std::move(resume)); });
}

}

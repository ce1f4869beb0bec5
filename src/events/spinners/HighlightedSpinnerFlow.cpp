/*
 * Carries a spin from the request to the raised result. TryFreeSpin and TryPayToSpin check clock,
 * ticket and limits; a paid spin without a ticket is parked in awaited until the store reports
 * success or failure. Both ways end in Spin, which moves ticket, spin count and prize in one
 * transaction and raises its event afterwards. Refusals raise SpinFailedEvent, except that a paid
 * request is ignored while another is awaited.
 */
#include "events/spinners/HighlightedSpinnerFlow.h"

#include "core/chance/DataStructureTools.h"
#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "player/User.h"
#include "shop/records/Purchase.h"
#include "shop/store/StorePurchaseData.h"
#include "ui/dialogs/OfflineModalData.h"

namespace Model {

bool HighlightedSpinnerTicketInspector::CanGrantFreeSpinTicket(PlayerHighlightedSpinner const& spinner) {
    // Either is enough: a wheel whose spins are used up may be spun once its refresh date has
    // come.
    return spinner.TicketSource && spinner.TicketSource->HasFreeSpins() &&
           (spinner.SpinnerCanRefresh() || spinner.HasSpinsLeft());
}

bool HighlightedSpinnerTicketInspector::CanPurchasePayToSpinTicket(PlayerHighlightedSpinner const& spinner) {
    return spinner.TicketSource && spinner.TicketSource->PayToSpin() &&
           (spinner.SpinnerCanRefresh() || spinner.HasSpinsLeft());
}

bool HighlightedSpinnerTicketInspector::HasSpinTicket(User const& user, PlayerHighlightedSpinner const& spinner) {
    return user.ItemCount(spinner.Spinner->SpinTicketReference) > 0;
}

// Weights of A 10, B 30 and again A 20 give A 20 and B 30, so shares of 0.4 and 0.6.
std::vector<HighlightedSpinnerRewardSelection::Chance>
HighlightedSpinnerRewardSelection::Odds(HighlightedSpinnerRewards const& rewards) {
    std::vector<Chance> odds;
    for (auto const& slice : rewards.Rewards) {
        // A negative weight would distort the total, so it counts as 0.
        auto const weight = static_cast<float>(std::max(slice.Weight, 0));
        auto const same = std::ranges::find(odds, slice.Rewards, &Chance::Reward);
        same == odds.end() ? odds.push_back({slice.Rewards, weight}) : void(same->Share = weight);
    }
    float total = 0;
    for (Chance const& chance : odds) total += chance.Share;
    // With no weight at all the shares stay 0 instead of dividing by zero.
    for (Chance& chance : odds) chance.Share = total > 0 ? chance.Share / total : 0;
    return odds;
}

ItemAmountWithData HighlightedSpinnerRewardSelection::PickOne(HighlightedSpinnerRewards const& rewards, Random& rand) {
    // The draw uses the same odds that Odds gives out, so the two cannot drift apart.
    auto const odds = Odds(rewards);
    // In Spin this is thrown before the commit.
    if (odds.empty()) throw InvalidOperation("The spinner's rewards " + rewards.Reference + " are empty");
    OrderedMap<int, float> shares;
    for (int index = 0; index < std::ssize(odds); ++index) shares[index] = odds[index].Share;
    return odds[DataStructureTools::ChooseByWeight(shares, rand)].Reward;
}

HighlightedSpinnerFlow::HighlightedSpinnerFlow(User& player)
    : user(player) {
    // These events come for every purchase in the store, so both handlers first look whether a
    // spin is awaited.
    purchases->Listen(EventKeys::StorePurchaseSuccess,
                      [this](auto const& success) { OnPayToSpinPurchaseSucceed(*success.Purchase); });
    purchases->Listen(EventKeys::StorePurchaseFailure, [this] { OnPayToSpinPurchaseFailure(); });
}

// The listeners hold this and must not outlive it.
HighlightedSpinnerFlow::~HighlightedSpinnerFlow() { purchases.Destroy(); }

// With the device's clock alone, a player could turn it and spin for ever.
bool HighlightedSpinnerFlow::KnowsTheTime() {
    if (QzoSystemTime::HasServerTime()) return true;
    EventManager::Trigger(EventKeys::ShowOfflineModal, {.Source = "spinner"});
    // Raised here, so callers just return on false.
    SpinFailedEvent.Raise();
    return false;
}

// The page may still show the wheel as it was before its last spin, so the store is asked anew.
static PlayerHighlightedSpinner Now(PlayerHighlightedSpinner const& shown) {
    return PlayerHighlightedSpinnerStore::Get(*shown.Spinner);
}

void HighlightedSpinnerFlow::TryFreeSpin(PlayerHighlightedSpinner const& spinner, Random& rand) {
    if (!KnowsTheTime()) return;
    // A ticket in hand goes before timer and limit; the stored state is read only without one.
    bool const may = spinner.TicketSource && spinner.TicketSource->HasFreeSpins() &&
                     (HighlightedSpinnerTicketInspector::HasSpinTicket(user, spinner) ||
                      HighlightedSpinnerTicketInspector::CanGrantFreeSpinTicket(Now(spinner)));
    may ? Spin(spinner, rand) : SpinFailedEvent.Raise();
}

void HighlightedSpinnerFlow::TryPayToSpin(PlayerHighlightedSpinner const& spinner, Random& rand) {
    if (awaited || !KnowsTheTime()) return;
    if (!spinner.TicketSource || spinner.TicketSource->HasFreeSpins()) return SpinFailedEvent.Raise();
    if (HighlightedSpinnerTicketInspector::HasSpinTicket(user, spinner)) return Spin(spinner, rand);
    if (!HighlightedSpinnerTicketInspector::CanPurchasePayToSpinTicket(Now(spinner))) return SpinFailedEvent.Raise();
    // Set before the request, since the answer may come while Trigger is still running and would
    // be ignored otherwise. Rand is kept as a pointer and has to live until then.
    awaited = {spinner, &rand};
    EventManager::Trigger(EventKeys::StorePurchaseRequest,
                          {.Purchase = spinner.TicketSource->PayToSpin(), .LoggingLocation = "spinner"});
}

// The ticket source must be set; each caller has checked it.
void HighlightedSpinnerFlow::Spin(PlayerHighlightedSpinner const& spinner, Random& rand) {
    std::string const& ticket = spinner.Spinner->SpinTicketReference;
    std::string const source = spinner.TicketSource->CanPayToSpin() ? "premium_spinner" : "free_spinner";
    auto const reason = [&](char const* event) {
        TransactionData data(event, source);
        data.Data.SetSegment(NumberText(spinner.Rewards->Segment.Priority));
        return data;
    };
    // Declared outside the guarded block, because the event is raised after the transaction has
    // ended.
    ItemAmountWithData slice;
    GrantedRewards granted;
    bool const stored = Guard("a spin", [&] {
        Com::Tarv::Sqlite::Transaction transaction;
        // A missing ticket is granted and spent at once, so that every spin logs a spent ticket,
        // whether it was free or paid.
        if (!HighlightedSpinnerTicketInspector::HasSpinTicket(user, spinner)) {
            auto received = reason("spinner_ticket_receive");
            user.Grant(ItemAmountWithData(ticket, 1), received, true);
        }
        auto const spent = reason("spinner_ticket_spend");
        user.Consume(ticket, &spent, 1);
        // The 1 counts only for a wheel without a record; an existing record adds one to its own
        // number.
        PlayerHighlightedSpinnerStore::UpdatePlayerSpinnersAfterSpin(
            PlayerHighlightedSpinner(spinner.Spinner, QzoSystemTime::Now(), 1));
        // Drawn from the rewards handed in, so the prize comes from the wheel that the page shows.
        slice = HighlightedSpinnerRewardSelection::PickOne(*spinner.Rewards, rand);
        auto won = reason("spinner_reward_receive");
        granted = user.Grant(slice, won, true);
        transaction.Commit();
    });
    stored ? SpinnerGaveRewardEvent.Raise(slice, granted) : SpinFailedEvent.Raise();
}

// Rows are made anew with each download, so purchases are told apart by their reference.
void HighlightedSpinnerFlow::OnPayToSpinPurchaseSucceed(Purchase const& purchase) {
    if (!awaited || purchase.Reference != awaited->Spinner.TicketSource->PayToSpinReference) return;
    // Cleared before the spin, so that one purchase gives one spin and a listener may start the
    // next.
    auto const paid = *std::exchange(awaited, std::nullopt);
    Spin(paid.Spinner, *paid.Rand);
}

void HighlightedSpinnerFlow::OnPayToSpinPurchaseFailure() {
    // Without an awaited spin the failure belongs to some other purchase.
    if (std::exchange(awaited, std::nullopt)) SpinFailedEvent.Raise();
}

}

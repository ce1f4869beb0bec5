// A spin of a prize wheel, from the tap to the prize. It takes a ticket: a free one is given when the wheel may be
// spun, a paid one is bought first. Ticket and prize change hands in one transaction, so a ticket that is already
// there, after the game was closed during a purchase for instance, is spun first and for nothing.
#pragma once
#include "core/chance/Random.h"
#include "core/flow/EventListeningBehaviour.h"
#include "engine/frame/Event.h"
#include "events/spinners/PlayerHighlightedSpinner.h"
#include "rewards/GrantedRewards.h"

namespace Model {

class User;

namespace HighlightedSpinnerTicketInspector {

bool CanGrantFreeSpinTicket(PlayerHighlightedSpinner const& spinner);
bool CanPurchasePayToSpinTicket(PlayerHighlightedSpinner const& spinner);
bool HasSpinTicket(User const& user, PlayerHighlightedSpinner const& spinner);

}

// Drawn by weight. Slices with the same reward count as one, with the weight of the last of them.
namespace HighlightedSpinnerRewardSelection {

ItemAmountWithData PickOne(HighlightedSpinnerRewards const& rewards, Random& rand);

struct Chance {
    ItemAmountWithData Reward;
    float Share = 0; // of all spins
};
// In the order of the wheel.
std::vector<Chance> Odds(HighlightedSpinnerRewards const& rewards);

}

class HighlightedSpinnerFlow {
public:
    explicit HighlightedSpinnerFlow(User& player);
    ~HighlightedSpinnerFlow();
    HighlightedSpinnerFlow(HighlightedSpinnerFlow const&) = delete;

    void TryFreeSpin(PlayerHighlightedSpinner const& spinner, Random& rand);
    void TryPayToSpin(PlayerHighlightedSpinner const& spinner, Random& rand);
    void ClearPendingSpinnerPurchase() { awaited.reset(); }

    // The slice, and what it brought.
    Event<ItemAmountWithData const&, GrantedRewards const&> SpinnerGaveRewardEvent;
    Event<> SpinFailedEvent;

private:
    struct PaidSpin {
        PlayerHighlightedSpinner Spinner;
        Random* Rand;
    };

    bool KnowsTheTime();
    void Spin(PlayerHighlightedSpinner const& spinner, Random& rand);
    void OnPayToSpinPurchaseSucceed(Purchase const& purchase);
    void OnPayToSpinPurchaseFailure();

    User& user;
    std::optional<PaidSpin> awaited;
    HiddenListener purchases{"HighlightedSpinnerRewardFlowTriggerListener"};
};

}

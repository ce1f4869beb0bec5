// What every scene does with limited-time offers: new ones start where the player goes, and one dialog shows them.
#include "scenes/BaseController.h"

#include "app/Quizora.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/local/SessionData.h"
#include "data/settings/ABTests.h"
#include "events/giftboxes/screens/opening/BoxOpenView.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/results/ResultsData.h"
#include "shop/offers/ChainedOfferManager.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/screens/LTOModal.h"
#include "ui/ScreenKit.h"

using Model::PlayerOffer;

// Offers asked for by event pass false, so active offers the player has already seen stay closed
// unless their reminder is due.
void BaseController::ListenForOffers() {
    Listen(EventKeys::LTOTrigger, [this](auto const& place) { TriggerLTO(place, false, {}); });
}

// Starting comes first, so that an offer started by this place can already be among the unseen
// ones when they are looked up.
void BaseController::TriggerLTO(OfferTriggerData const& place, bool showCurrentlyActiveIfNoneNew, Callback callback) {
    StartLTOs(place);
    ShowNewLTOs(place, showCurrentlyActiveIfNoneNew, std::move(callback));
}

static bool PlayerIsBusy(BaseModals const& modals, BoxOpenView const* boxes) {
    return FTUEManager::IsActive() || modals.NumberOfModalsOnStack() > 0 ||
           (boxes && boxes->Owner().ActiveInHierarchy());
}

// While the player is busy the trigger is dropped, not kept for later.
void BaseController::StartLTOs(OfferTriggerData const& place) const {
    if (!PlayerIsBusy(Modals(), FindView<BoxOpenView>())) OfferManager::Trigger(place);
}

// After a defeat it is what the defeat calls for, and nothing else.
static OfferManager::PlayerOffers Calm(OfferManager::PlayerOffers offers, Model::OfferGroup::Trigger trigger) {
    // Reads the results without a null check, so callers must have made sure they exist, as
    // ShowNewLTOs does.
    if (Quizora::Instance().ResultsData()->Lost())
        std::erase_if(offers, [&](PlayerOffer const& offer) { return !offer.IsTrigger(trigger); });
    return offers;
}

static void AddDueReminders(OfferManager::PlayerOffers& offers, Model::OfferGroup::Trigger trigger) {
    // An offer already in the list is skipped by its reference, so one that is both unseen and due
    // appears once.
    for (auto const& due : OfferManager::CurrentlyActiveOffersWithExpiredReminderTimer())
        if (due.IsTrigger(trigger) && !std::ranges::count(offers, due.OfferReference, &PlayerOffer::OfferReference))
            offers.push_back(due);
}

// The others open by themselves once in a run of the game.
static bool OpensWhenever(PlayerOffer const& offer) {
    return offer.IsTrigger(Model::OfferGroup::Trigger::AfterLoseGameEnterLobby) ||
           ChainedOfferManager::IsOfferChainOffer(*offer.Offer());
}

void BaseController::ShowNewLTOs(OfferTriggerData const& place, bool showCurrentlyActiveIfNoneNew, Callback callback) {
    // Every early way out still runs the callback, so whoever waits for the offers goes on.
    if (PlayerIsBusy(Modals(), FindView<BoxOpenView>()) || !Quizora::Instance().ResultsData())
        return void(SafeInvoke(callback));
    auto offers = Calm(OfferManager::CurrentlyUnseenActiveOffers(), place.Trigger);
    bool const anotherHasOpened = SessionData::LTOModalShownAutomatically;
    if (anotherHasOpened) std::erase_if(offers, std::not_fn(OpensWhenever));
    Callback onClose = callback;
    // Decided before seen offers are added below, so a dialog holding only reminders or already
    // seen offers closes straight into the callback.
    if (!offers.empty() && ABTests::IsActive(ABTests::LTO_INDIVIDUAL_MODAL))
        onClose = WhileAlive(*this, [=, this] {
            // The flag is put back for the nested call, so the next offer is chosen under the same
            // rule as this one. If it was false before the first dialog, it is false again during
            // the call and any unseen offer may follow; left at true, only those of OpensWhenever
            // could. Afterwards it is true in either case.
            SessionData::LTOModalShownAutomatically = anotherHasOpened;
            ShowNewLTOs(place, false, callback);
            SessionData::LTOModalShownAutomatically = true;
        });
    // The two additions exclude each other: with the parameter true, all active offers step in
    // when none is unseen; with false, only due reminders join the list. Neither happens once
    // another dialog has opened by itself.
    if (!anotherHasOpened && offers.empty() && showCurrentlyActiveIfNoneNew)
        offers = Calm(OfferManager::CurrentlyActiveOffers(), place.Trigger);
    if (!anotherHasOpened && !showCurrentlyActiveIfNoneNew) AddDueReminders(offers, place.Trigger);
    if (offers.empty()) return void(SafeInvoke(callback));

    SessionData::LTOModalShownAutomatically = true;
    Modals().Show<LTOModal>(LTOModalData{.PlayerOffers = offers, .ActivationSource = "triggered", .OnClose = onClose});
}

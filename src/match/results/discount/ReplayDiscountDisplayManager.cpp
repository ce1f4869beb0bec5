/*
 * Stands between the results screen and the two discount dialogs. Each method either opens its
 * dialog through an event and passes the callbacks along, or runs the callback that moves the
 * player on at once, so the screen's flow does not stall. Both need a replay to be on offer.
 */
#include "match/results/discount/ReplayDiscountDisplayManager.h"

#include "core/flow/EventManager.h"
#include "match/MatchReports.h"
#include "match/results/ResultsPayloads.h"
#include "match/results/discount/ReplayDiscountDiscounter.h"

ReplayDiscountDisplayManager::ReplayDiscountDisplayManager(std::shared_ptr<ReplayDiscountDiscounter> itsDiscounter,
                                                           bool triggered, bool replayOffered)
    : discounter(std::move(itsDiscounter))
    , discountTriggered(triggered && ReplayDiscountDiscounter::IsEnabled())
    , canPlayAgain(replayOffered) {}

void ReplayDiscountDisplayManager::QueueCelebrationModal(Callback onComplete, Model::Stage const& stage) const {
    if (!canPlayAgain || !discountTriggered) return void(SafeInvoke(onComplete));
    QuizoraLogger::ReplayDiscountCelebrationModalTriggered(stage, ReplayDiscountDiscounter::GetLoggingAmount());
    EventManager::Trigger(EventKeys::ShowReplayDiscountCelebrateDiscountModal,
                          {discounter->CurrentDiscountPercent(), std::move(onComplete)});
}

void ReplayDiscountDisplayManager::QueueForfeitDiscountWithClickLogs(
    Callback stay, Callback leave, Callback close, std::shared_ptr<Model::Stage const> const& stage) const {
    // Reads the current discount, not the outcome of this screen's roll, so one won on an earlier
    // screen is also at stake.
    float const discount = discounter->CurrentDiscountPercent();
    if (!canPlayAgain || discount <= 0) return void(SafeInvoke(leave));
    // Taken before the dialog opens, because an answer may reset the discount or the count; the
    // opening and closing reports then carry the same numbers.
    int const amount = ReplayDiscountDiscounter::GetLoggingAmount();
    int const rank = ReplayDiscountDiscounter::GetLoggingRank();
    auto const logged = [&](char const* status, Callback const& action) -> Callback {
        // Captures by copy, as the dialog may answer after this method has returned; the copied
        // pointer keeps the stage alive until then. The answer is logged before its action runs.
        return [=] {
            QuizoraLogger::ReplayDiscountForfeitDiscountClosed(*stage, status, amount, rank);
            SafeInvoke(action);
        };
    };
    QuizoraLogger::ReplayDiscountForfeitDiscountTriggered(*stage, amount, rank);
    EventManager::Trigger(EventKeys::ShowReplayDiscountForfeitDiscountModal,
                          {discount, logged("stay", stay), logged("leave", leave), logged("cancel", close)});
}

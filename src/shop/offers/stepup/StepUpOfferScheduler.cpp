/*
 * Ends the runs that are over, then starts one for each offer whose schedule is open. A new run is
 * written with the best fitting segment, a fresh reward track and an end counted from now, but
 * only if no held or put-aside run can be used.
 */
#include "shop/offers/stepup/StepUpOfferScheduler.h"

#include "core/time/QzoSystemTime.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "lobby/features/FeatureManager.h"
#include "player/PlayerStats.h"
#include "shop/MissingRow.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/offers/stepup/StepUpOfferSteps.h"

namespace Model::StepUpOfferScheduler {

void Begin(StepUpOffer const& offer) {
    if (PlayerStepUpOfferStore::Get(offer) || PlayerStepUpOfferStore::GoOnWith(offer)) return;
    auto const schedule = offer.Schedule();
    auto const segment = offer.SegmentedPurchasesAndRewards(*PlayerStats::GetUserInstance());
    auto const track = segment ? segment->RewardTrack() : nullptr;
    if (!schedule) return LogMissingRow("schedule of the step-up offer", offer.Reference);
    if (!track) return LogMissingRow("fitting segment of the step-up offer", offer.Reference);
    DateTime const now = QzoSystemTime::Now();
    // With 48 hours in the schedule, the run ends two days from now, even if the schedule itself
    // closes earlier.
    PlayerStepUpOfferStore::Write({StepUpOfferStore::Get(offer.Reference), segment, now,
                                   now + std::chrono::hours(schedule->ExpirationInHours), PlayerRewardTrack(track)});
}

// What is over goes first: the same track may serve the next offer.
void Schedule() {
    // Dates decide what is ended and begun here, so nothing happens without the server's time.
    if (!QzoSystemTime::HasServerTime()) return;
    DateTime const now = QzoSystemTime::Now();
    auto const isOpen = [now](StepUpOffer const& offer) {
        auto const schedule = offer.Schedule();
        return schedule && schedule->IsWithinSchedule(now);
    };
    for (auto const& run : PlayerStepUpOfferStore::All()) {
        // One that began in the future began while the clock was wrong.
        bool const sound = PastOrNever(run.OfferBeginDate) == run.OfferBeginDate;
        // An expired run is kept while its schedule is open. As Begin skips offers with a held
        // run, the player gets no second run in the same period.
        if (sound && (isOpen(*run.StepUpOffer) || !run.HasExpired(now))) continue;
        Com::Tarv::Sqlite::Transaction transaction;
        // Claiming writes the run to the store, so it must come before End takes the run out.
        StepUpOfferSteps::GrantWhatIsPaidFor(run);
        PlayerStepUpOfferStore::End(run);
        transaction.Commit();
    }
    // Only new runs depend on the feature; those that are over have been cleared by now.
    if (!FeatureManager::IsAvailable("offers")) return;
    for (auto const& offer : StepUpOfferStore::All())
        if (isOpen(*offer)) Begin(*offer);
}

}

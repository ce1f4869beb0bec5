/*
 * Carries the player's streak through a single match. ForPlayer takes a copy of his ladder,
 * BeginGame writes tier 0 to the stored record, and the first result then writes the tier he has
 * earned. After a loss SaveStreak can sell him the old tier back. The ladder kept here and the
 * stored record are separate, and Store brings the two together.
 */
#include "events/streaks/GiftboxStreakMatch.h"

#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "events/LiveDynamicEvent.h"
#include "events/streaks/GiftBoxStreakReports.h"
#include "player/User.h"

using Model::Settings;

static bool TiesCountAsLosses() { return SettingsStore::GetBool(Settings::GIFTBOX_STREAK_EVENT_TIES_COUNT_AS_LOSSES); }

std::shared_ptr<GiftboxStreakMatch> GiftboxStreakMatch::ForPlayer() {
    auto ladder = GiftboxStreakEventLadder::ForPlayer();
    if (!ladder || !ladder->Player().EnrolledInActiveGiftboxStreakEvent()) return nullptr;
    return std::shared_ptr<GiftboxStreakMatch>(new GiftboxStreakMatch(std::move(*ladder)));
}

// The tiers are read from the member, as the parameter has been moved from by then. This relies on
// ladder being declared before both of them in the class.
GiftboxStreakMatch::GiftboxStreakMatch(GiftboxStreakEventLadder itsLadder)
    : ladder(std::move(itsLadder))
    , initialTier(ladder.Player().CurrentTierIndex)
    , highestTier(ladder.Player().HighestReachedTierIndex) {}

void GiftboxStreakMatch::BeginGame() {
    // Changes the record alone. The ladder keeps its tier, so TiersChanged() stays 0 until a
    // result comes in.
    if (CanProgressStreakFurther()) Store(0);
}

void GiftboxStreakMatch::UpdateStreakBasedOnMatchResult(MatchResult result) {
    using enum Game::BasePvPMode::MatchResult;
    if (!CanProgressStreakFurther() || determinedBy || result == None) return;
    determinedBy = result;
    bool const tie = result == VersusTie && !TiesCountAsLosses();
    if (result == VersusLoss || (result == VersusTie && !tie)) return AssignStreak(0);
    // From tier 2 a win asks for tier 3, while a tie that is no loss asks for tier 2 again and so
    // undoes the 0 that BeginGame stored.
    AssignStreak(tie ? initialTier : initialTier + 1);
    QuizoraLogger::GiftBoxStreakEventWinProgress(*this);
}

bool GiftboxStreakMatch::IsEventOver() const {
    auto const event = ladder.DynamicEvent();
    return !event || (QzoSystemTime::HasServerTime() && event->IsExpired());
}

bool GiftboxStreakMatch::CanRevertStreak() const {
    // A loss on tier 0 changes no tier, so there is nothing to buy back.
    return !reverted && determinedBy && TiersChanged() < 0 && !IsEventOver() &&
           SettingsStore::GetBool(Settings::GIFTBOX_STREAK_EVENT_CAN_REVERT_STREAK);
}

bool GiftboxStreakMatch::SaveStreak(Model::User& user, std::string const& stageReference, std::string const& betTier) {
    int const cost = HardCurrencyCostToSaveStreak();
    if (!CanRevertStreak() || !user.CanAfford(ItemStore::HARD_CURRENCY, cost)) return false;
    TransactionData reason("giftbox_streak_save_spend", stageReference);
    reason.Data.SetEventClass("giftbox_streak_event")
        .SetEventReference(ladder.Event().Reference)
        .SetRank(initialTier)
        .SetSegment(ladder.SegmentReference());
    if (!betTier.empty()) reason.Data.SetBetTier(betTier);

    // Payment and restored tier belong in one transaction, so that neither is kept without the
    // other. The reverted flag follows the commit, because it rules out a second purchase.
    Com::Tarv::Sqlite::Transaction transaction;
    user.Consume(ItemStore::HARD_CURRENCY, &reason, cost);
    AssignStreak(initialTier);
    transaction.Commit();
    reverted = true;
    QuizoraLogger::GiftBoxStreakEventSaved(*this);
    return true;
}

void GiftboxStreakMatch::AssignStreak(int tier) {
    ladder.MoveTo(tier);
    Store(ladder.Player().CurrentTierIndex);
}

// Whatever else the record holds may have changed during the match.
void GiftboxStreakMatch::Store(int tier) {
    auto progress = Model::PlayerGiftboxStreakEventProgressStore::LastRecorded();
    // The same event begun anew has another EnrollmentTime, and a match from the earlier run must
    // not touch that record.
    if (!progress || progress->AssociatedGiftBoxStreakEvent->Reference != ladder.Event().Reference ||
        progress->EnrollmentTime != ladder.Player().EnrollmentTime)
        return;
    if (progress->PremiumTrackUnlocked) ladder.UnlockPremiumTrack();
    progress->CurrentTierIndex = tier;
    // The highest tier never falls: with 4 on record, storing 0 leaves it at 4.
    progress->HighestReachedTierIndex = std::max(progress->HighestReachedTierIndex, tier);
    Model::PlayerGiftboxStreakEventProgressStore::Write(*progress);
}

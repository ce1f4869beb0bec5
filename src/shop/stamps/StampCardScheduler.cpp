/*
 * Decides when a stamp card ends and what follows it. Schedule gives a first card when there is
 * none; otherwise it renews expired cards, then full ones, and with the feature off drops those
 * without an end date. Renew either turns to the stored generation after an expired card, or
 * deletes the card and creates one numbered one higher. Loops run over copies of the store's list,
 * because their steps change the store.
 */
#include "shop/stamps/StampCardScheduler.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/numbers/Numbers.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/Transaction.h"
#include "lobby/features/FeatureManager.h"
#include "player/PlayerStats.h"
#include "rewards/tracks/PlayerRewardTrackStore.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/MissingRow.h"
#include "shop/stamps/PlayerStampCardStore.h"
#include "shop/stamps/StampCardChoices.h"

namespace Model::StampCardScheduler {
namespace {

bool CardsAreGivenOut() { return FeatureManager::IsAvailable("stamp_card_event"); }

void NewPlayerStampCard(StampCardOrderStore::Row const& order, std::uint32_t generationIndex) {
    auto const stats = PlayerStats::GetUserInstance();
    // Each choice needs the one before it: no order means no design, and no design means no track.
    // A gap anywhere is logged and leaves the player without a new card.
    auto const design = order ? StampCardChoices::BestFittingStampCard(*order, *stats) : nullptr;
    auto const track = design ? StampCardChoices::SegmentedRewardTrack(design->Rewards, *stats) : nullptr;
    if (!track) return LogMissingRow("fitting stamp card in the order", order ? order->Reference : "");
    PlayerStampCardStore::Write({order, design, QzoSystemTime::Now(), generationIndex, PlayerRewardTrack(track)});
}

// An ended card is put aside, for the clock that ended it may go back. Each card has its number.
bool GoOnWith(std::uint32_t generation, PlayerStampCard const& instead) {
    // The chapter covers the track's record as well as the card, because the stamps are kept
    // there.
    Chapter const chapter("stamp_card", {std::string(PlayerStampCardStore::MODEL),
                                         PlayerRewardTrackStore::KeyOf(instead.Rewards.RewardTrack->Reference)});
    // On false the stores are left as they are, and Renew goes on to make a new card.
    if (!chapter.Turn(NumberText(instead.GenerationIndex), NumberText(generation))) return false;
    // The track store lets go of its rows before the cards are loaded again, so that they don't
    // come back with the stamps of the generation just left.
    PlayerRewardTrackStore::Instance().Unload();
    PlayerStampCardStore::Load(true);
    return true;
}

// One that was given out while the clock ran ahead.
void BeginNow(PlayerStampCard card) {
    DateTime const now = QzoSystemTime::Now();
    // The card keeps its length, which must be taken before the start is overwritten. One that ran
    // from day 10 to day 12 and begins anew on day 3 ends on day 5.
    if (card.IsExpiring()) card.CardEndDate = now + (card.CardEndDate - card.CardStartDate);
    card.CardStartDate = now;
    PlayerStampCardStore::Write(card);
}

// The card before one from the future runs on.
void LeaveTheFuture() {
    // Generation 0 has none before it, and one less would wrap around in the unsigned parameter.
    for (auto const& card : PlayerStampCardStore::All())
        if (card.CardStartDate > QzoSystemTime::Now() && card.GenerationIndex > 0)
            GoOnWith(card.GenerationIndex - 1, card);
}

void Renew(PlayerStampCard const& card) {
    Com::Tarv::Sqlite::Transaction transaction;
    // A card that is full but not expired skips the stored generations and gets a new successor.
    if (card.IsExpired() && GoOnWith(card.GenerationIndex + 1, card)) {
        for (auto const& next : PlayerStampCardStore::All())
            if (next.CardStartDate > QzoSystemTime::Now()) BeginNow(next);
        return transaction.Commit();
    }
    // The card goes even when nothing follows it. If that leaves the store empty, a later Schedule
    // begins again with a starting order at generation 0.
    PlayerStampCardStore::Delete(card);
    if (CardsAreGivenOut())
        NewPlayerStampCard(StampCardChoices::NextStampCardOrder(*card.StampCardOrder, *PlayerStats::GetUserInstance()),
                           card.GenerationIndex + 1);
    transaction.Commit();
}

void KillAllNonExpiringStampCards() {
    // A card without an end date has no stamps yet, since Stamp sets the date with the first one.
    for (auto const& card : PlayerStampCardStore::All())
        if (!card.IsExpiring()) PlayerStampCardStore::Delete(card);
}

void LogCompletion(PlayerStampCard const& card) {
    auto reason = card.LoggingData("loyalty_card_stamp_spend", "stamp_card_complete", "debit");
    reason.Data.SetAmount(card.HardCurrencyRewardFromPurchases().Amount());
    // The signed copy lets the count be negated: 10 stamps are logged as -10 from a balance of 10,
    // against the +1 that each stamp logged.
    std::int64_t const stamps = card.Rewards.ProgressMade;
    QuizoraLogger::Transaction("stamp", -stamps, stamps, reason);
}

}

void Schedule() {
    if (PlayerStampCardStore::IsEmpty()) {
        if (CardsAreGivenOut()) NewPlayerStampCard(StampCardChoices::StartingOrder(*PlayerStats::GetUserInstance()), 0);
        return;
    }
    // Expired cards go first. With the server's time known, a card that is both over and full is
    // renewed here and not logged as completed.
    RenewAllExpired();
    RenewAllMaxProgress();
    if (!CardsAreGivenOut()) KillAllNonExpiringStampCards();
}

// Stamps that were paid for don't end by the device's clock.
void RenewAllExpired() {
    if (!QzoSystemTime::HasServerTime()) return;
    LeaveTheFuture();
    // Filtered only after LeaveTheFuture, which may have brought back an earlier generation that
    // is itself over.
    auto const expired =
        ListExtensions::Filter(PlayerStampCardStore::All(), [](auto const& card) { return card.IsExpired(); });
    std::ranges::for_each(expired, Renew);
    if (!expired.empty()) EventManager::Trigger(EventKeys::StampCardUpdated);
}

void RenewAllMaxProgress() {
    if (ReplaceFullCards()) EventManager::Trigger(EventKeys::StampCardUpdated);
}

bool ReplaceFullCards() {
    auto const full = ListExtensions::Filter(PlayerStampCardStore::All(),
                                             [](auto const& card) { return card.Rewards.IsAtMaxProgressMade(); });
    std::ranges::for_each(full, LogCompletion);
    std::ranges::for_each(full, Renew);
    return !full.empty();
}

}

/*
 * Brings the player's record in line with the pass that is active now. Schedule deals with the
 * first active pass it finds and then returns: a current record gets its perks back and the held
 * points credited, otherwise a new record is set up. Perks of the last season end before a new
 * record begins, or when no pass is within its dates.
 */
#include "events/battlepass/BattlePassScheduler.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassPerks.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "player/PlayerStats.h"
#include "player/User.h"

namespace BattlePassScheduler {
namespace {

namespace Store = Model::PlayerBattlePassStore;

// Where a pass runs a second time under the same name.
bool IsPlayerDataLeftoverFromPreviousEvent(Model::PlayerBattlePass const& pass) {
    auto const event = pass.DynamicEvent();
    // A record without points has the default date and is no leftover. One last credited on 30 May
    // is, if the event starts on 1 June.
    return pass.LastPointEarnDate != DateTime() && event && pass.LastPointEarnDate < event->StartTime();
}

// Crowns that the player holds stay for the next visit.
void WriteBrandNewPlayerData(BattlePassEventStore::Row const& event) {
    BattlePassPerks::EndWith(Store::LastSeason(), *Quizora::User);
    if (Store::GoOnWith(*event)) return BattlePassPerks::ComeBackWith(event->Reference);
    auto const free = BattlePassEvents::SegmentedFreeRewardTrack(*event, *PlayerStats::GetUserInstance());
    auto const paid = BattlePassEvents::SegmentedPaidRewardTrack(*event, *PlayerStats::GetUserInstance());
    // Checked before DeleteEnded, so that missing tracks don't cost the player the stored records.
    if (!free || !paid) return;
    Com::Tarv::Sqlite::Transaction transaction;
    Store::DeleteEnded();
    Store::Write({{}, event, Model::PlayerRewardTrack(free), Model::PlayerRewardTrack(paid)});
    transaction.Commit();
}

std::int64_t HeldPoints(Model::BattlePassEvent const& event) {
    return Quizora::User->ItemCount(event.ItemToCollectReference);
}

void ConsumeHeldPoints(Model::BattlePassEvent const& event) {
    TransactionData const reason("battle_pass_event_leftovers");
    Quizora::User->Consume(event.ItemToCollectReference, &reason, HeldPoints(event));
}

void CreditHeldPoints(Model::PlayerBattlePass pass) {
    auto const held = Clamped<std::uint32_t>(HeldPoints(*pass.BattlePassEvent));
    if (held == 0) return;
    auto const& user = *Quizora::User;
    using enum Model::PlayerBattlePass::PointSource;
    Com::Tarv::Sqlite::Transaction transaction;
    // All held items go, even those beyond what the pass can still take: with 30 held and 20
    // earnable, 20 are credited and none are left.
    ConsumeHeldPoints(*pass.BattlePassEvent);
    pass.AddPointsWithinPeriod(QzoSystemTime::Now(), pass.PointsEarnableAfterLimit(held, Debug, user), Debug, user);
    Store::Write(pass);
    transaction.Commit();
}

}

void Schedule() {
    auto const events = BattlePassEventStore::All();
    // Without the server's time no pass counts as within its dates, and the end of this method
    // would take the perks away.
    if (!QzoSystemTime::HasServerTime() || events.empty()) return;
    for (auto const& event : events) {
        if (!BattlePassEvents::IsActive(*event)) continue;
        auto const pass = Store::Find(*event);
        if (pass && !IsPlayerDataLeftoverFromPreviousEvent(*pass)) {
            BattlePassPerks::ComeBackWith(event->Reference);
            return CreditHeldPoints(*pass);
        }
        if (pass && HeldPoints(*event) > 0) ConsumeHeldPoints(*event); // they belong to the earlier run
        return WriteBrandNewPlayerData(event);
    }
    // Dates are asked here and not IsActive, so perks aren't taken away while the art of a running
    // pass still loads.
    if (std::ranges::none_of(events, [](auto const& event) { return BattlePassEvents::IsWithinDates(*event); }))
        BattlePassPerks::EndWith(Store::LastSeason(), *Quizora::User);
}

}

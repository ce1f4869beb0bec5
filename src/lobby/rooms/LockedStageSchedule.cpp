/*
 * Moves the rooms through their states at fixed moments and works out how long an open one has
 * left. Both updates run through UpdateLockedStages and differ in whether a room that stays open
 * is announced again. It works on copies from the store, so a step counts once it is written back.
 * The forecast and the hours of the pass are computed from criteria and change nothing.
 */
#include "lobby/rooms/LockedStageSchedule.h"

#include "app/Quizora.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "lobby/rooms/LockedStagePaidConditionsFlow.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "shop/records/Purchase.h"

namespace LockedStageSchedule {
namespace {

using Model::LockedStageController;
using Model::PlayerLockedStageStore;
using Kind = Model::DynamicCriteria::FulfillmentType;

// `announceAgain` is asked about each room that was open before and still is.
Rooms UpdateLockedStages(std::function<bool(LockedStageController&)> const& announceAgain) {
    constexpr auto open = LockedStageController::State::UnlockedState;
    auto& store = PlayerLockedStageStore::Instance();
    Com::Tarv::Sqlite::Transaction transaction;
    // First: the game may have ended before it heard of a purchase.
    Model::LockedStagePaidConditionsFlow::GrantPaidConditionsPerk(*Quizora::User);
    // Rooms that the player has not met get a record first, so that the loop below moves them on
    // too.
    for (auto const& room : LockedStageStore::All())
        if (!store.HasPlayerLockedStage(*room)) store.Write(LockedStageController(room));

    Rooms toAnnounce;
    // The loop runs over a list of copies, so writing to the store inside it does not disturb the
    // iteration.
    for (auto& room : store.All()) {
        bool const wasOpen = room.CurrentState() == open;
        room.TransitUntilStable();
        // A room that has just opened is announced without asking; the question is put for one
        // that was open before the transition and still is.
        if (room.CurrentState() == open && (!wasOpen || announceAgain(room))) toAnnounce.push_back(room.LockedStage);
        store.Write(room);
        if (room.IsUnlocked()) room.PutOpenPeriodAside();
    }
    // Comes after the loop, so that it sees the new states. Rooms that it opens again are not
    // added to the announcements.
    store.ReopenWhatStillRuns();
    transaction.Commit();
    return toAnnounce;
}

int BaseSeconds(Model::LockedStage const& room) {
    for (auto const& reference : room.Conditions()->LocksWhenAnyReference)
        if (auto const criterion = DynamicCriteriaStore::Get(reference);
            criterion && criterion->Enabled && criterion->Type == Kind::TimeSinceStartedSeconds)
            return criterion->Requirement;
    return 0;
}

// The last time limit that the item switches on.
std::optional<int> PaidSeconds(std::string const& itemReference) {
    std::optional<int> seconds;
    for (auto const& row : LockedStagePaidConditionsStore::All()) {
        if (row->ApplyingItemReference != itemReference) continue;
        // Whether a criterion is enabled is not asked here, unlike in BaseSeconds, because
        // switching it on is what the item does.
        for (auto const& reference : row->WillEnableCriteriasReference)
            if (auto const criterion = DynamicCriteriaStore::Get(reference);
                criterion && criterion->Type == Kind::TimeSinceStartedSeconds)
                seconds = criterion->Requirement;
    }
    return seconds;
}

}

Rooms UpdateOnLobbyEnter() {
    return UpdateLockedStages([](LockedStageController&) { return false; });
}

Rooms UpdateAfterMatch(bool playedInRoom) {
    return UpdateLockedStages([playedInRoom](LockedStageController& room) {
        // The flag is set at the first question, whatever the other two conditions say, and the
        // caller's write keeps it. So a room gets one chance: a first match played inside it uses
        // that up without an announcement.
        return !std::exchange(room.ShowedUnlockModalAgain, true) && !playedInRoom &&
               ABTests::IsActive(ABTests::LIMITED_TIME_ROOM_V2);
    });
}

bool IsStillOpen(Model::LockedStage const& room) {
    auto& store = PlayerLockedStageStore::Instance();
    if (!store.HasPlayerLockedStage(room)) return false;
    auto controller = store.GetPlayerLockedStage(room);
    controller.TryTransitToNextState();
    store.Write(controller);
    using Model::PlayerDynamicCriteriaExtensions::HasAnyFulfilledCriteria;
    // The state alone is not enough: after its single step a room can be open while a criterion
    // that locks it is already fulfilled.
    return controller.IsUnlocked() && !HasAnyFulfilledCriteria(controller.LocksWhenAny());
}

Forecast ForecastOf(LockedStageController const& room) {
    Forecast forecast;
    if (!room.IsUnlocked()) return forecast;
    for (auto const& record : room.LocksWhenAny()) {
        if (!record.Enabled()) continue;
        auto const& criterion = *record.Criteria;
        if (criterion.Type == Kind::TimeSinceStartedSeconds && !forecast.LockTime)
            forecast.LockTime = record.StartDate + std::chrono::seconds(criterion.Requirement);
        // A requirement of 5 matches with 2 played leaves 3.
        if (criterion.Type == Kind::FinishGame && !forecast.MatchesLeft)
            forecast.MatchesLeft = criterion.Requirement - record.ProgressMade();
    }
    return forecast;
}

int PremiumExtensionHours(Model::LockedStage const& room) {
    // The first item of the purchase that brings a time limit decides. A paid 10800 seconds
    // against a base of 3600 gives 2 hours; a gain of 5400 seconds is cut to 1.
    if (auto const purchase = room.PremiumPurchase())
        for (auto const& entry : purchase->Output)
            if (auto const paid = PaidSeconds(entry.ItemReference)) return (*paid - BaseSeconds(room)) / 3600;
    return 0;
}

}

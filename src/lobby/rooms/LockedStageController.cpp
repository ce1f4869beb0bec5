/*
 * Moves a limited-time room through locked, open and cooling down, driven by lists of criteria of
 * which one fulfilled entry is enough. NextState picks the step and TransitState carries it out
 * with its side effects: clearing criteria, announcing the opening, fixing the price. Progress and
 * clocks live in the shared PlayerDynamicCriteriaStore, not in the controller, so copies of a
 * controller share them. Criteria are tracked from the first time they are looked at, which makes
 * the order of clearing, listing and granting perks matter.
 */
#include "lobby/rooms/LockedStageController.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "lobby/rooms/LockedStagePaidConditionsFlow.h"
#include "lobby/rooms/LockedStageReports.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/versus/PvpData.h"
#include "player/User.h"

#include <set>

namespace Model {
namespace {

using CriteriaReferences = std::vector<std::string>;

// None for a criterion that the reference data lack.
std::optional<PlayerDynamicCriteria> TrackCriterion(std::string const& reference) {
    auto const criterion = DynamicCriteriaStore::Get(reference);
    if (!criterion) return {};
    auto& store = PlayerDynamicCriteriaStore::Instance();
    // Only a criterion without a record gets one, so looking again doesn't restart its clock.
    if (!store.HasPlayerDynamicCriteria(*criterion))
        store.Write({.Criteria = criterion, .StartDate = QzoSystemTime::Now()});
    return store.GetPlayerDynamicCriteria(*criterion);
}

// Criteria missing from the reference data are left out, so the result can be shorter than the
// list.
LockedStageController::Criteria TrackCriteria(CriteriaReferences const& references) {
    LockedStageController::Criteria records;
    for (auto const& reference : references)
        if (auto const record = TrackCriterion(reference)) records.push_back(*record);
    return records;
}

// Those behind the first fulfilled one are not started.
bool AnyIsFulfilled(CriteriaReferences const& references) {
    // A disabled record doesn't count even when its requirement is met. That is how a pass can
    // switch a short time limit off.
    return std::ranges::any_of(references, [](std::string const& reference) {
        auto const record = TrackCriterion(reference);
        return record && record->Enabled() && record->HasFulfilledCriteria();
    });
}

// Deleting a record resets its progress and clock: the next TrackCriterion writes a new one that
// starts at that moment.
void ClearCriterias(CriteriaReferences const& references) {
    for (auto const& reference : references)
        if (auto const criterion = DynamicCriteriaStore::Get(reference))
            PlayerDynamicCriteriaStore::Instance().Delete(*criterion);
}

}

// Takes the room's plain base cost for now; the price for an open period is worked out in
// BeginOpenPeriod.
LockedStageController::LockedStageController(LockedStageStore::Row const& lockedStage)
    : LockedStageController(
          lockedStage, lockedStage->LockedRoom()->BaseCost,
          PlayerRewardTrack(RewardTrackStore::Get(lockedStage->LockedStageRewards()->RewardTrackReference)),
          State::LockedState, false) {}

// Takes the values as they are, without any step or side effect, even when the initial state is an
// open one.
LockedStageController::LockedStageController(LockedStageStore::Row lockedStage, ItemAmount costToPlay,
                                             PlayerRewardTrack rewardTrack, State initial, bool showedUnlockModalAgain)
    : LockedStage(std::move(lockedStage))
    , CostToPlay(std::move(costToPlay))
    , RewardTrack(std::move(rewardTrack))
    , ShowedUnlockModalAgain(showedUnlockModalAgain)
    , state(initial) {}

// From state to state.

void LockedStageController::TryTransitToNextState() {
    // At most one step per call, even if the next one would be possible too.
    if (auto const next = NextState()) TransitState(*next);
}

// Each step can make another possible: with empty lists a room goes from cooldown to locked and on
// to unlocked in one call. The set stops a circle, which such lists could otherwise keep going.
// The starting state is not in the set, so it can be entered once more.
void LockedStageController::TransitUntilStable() {
    std::set<State> entered;
    for (auto next = NextState(); next && entered.insert(*next).second; next = NextState()) TransitState(*next);
}

// Although const, it writes to the criteria store, since checking a criterion starts to track it
// and the last branch clears some. An empty list never closes an open room, but it ends a cooldown
// or opens a locked room at once, because noneOrAny takes empty as fulfilled.
std::optional<LockedStageController::State> LockedStageController::NextState() const {
    auto const conditions = LockedStage->Conditions();
    auto const when = [](bool holds, State next) { return holds ? std::optional(next) : std::nullopt; };
    auto const noneOrAny = [](CriteriaReferences const& list) { return list.empty() || AnyIsFulfilled(list); };

    // What may have been paid for doesn't end by the device's clock.
    if (IsUnlocked())
        return when(QzoSystemTime::HasServerTime() && AnyIsFulfilled(conditions->LocksWhenAnyReference),
                    State::CooldownState);
    if (state == State::CooldownState)
        return when(noneOrAny(conditions->CooldownOverWhenAnyReference), State::LockedState);
    // The stage must be active and the player's level high enough before an unlock criterion is
    // looked at, and so before its clock starts.
    if (LockedStage->IsActive && Quizora::User->Level >= LockedStage->LockedRoom()->UnlockLevel)
        return when(noneOrAny(conditions->UnlocksWhenAnyReference), State::UnlockedState);
    // Nothing counts toward a room that could not open.
    ClearCriterias(conditions->UnlocksWhenAnyReference);
    return {};
}

// Doesn't ask whether the step is allowed. Entering a state clears the criteria by which it is
// left again, so that they count from this entry; for UnlockedState, BeginOpenPeriod does that.
// UnlockedWithoutSetUpState only announces, which keeps price and clocks.
void LockedStageController::TransitState(State next) {
    // Must come before the assignment, because IsUnlocked reads the old state.
    if (IsUnlocked() && next == State::CooldownState) EndOpenPeriod();
    state = next;
    switch (state) {
    case State::LockedState: return ClearCriterias(LockedStage->Conditions()->UnlocksWhenAnyReference);
    case State::UnlockedState: AnnounceOpening(); return BeginOpenPeriod();
    case State::UnlockedWithoutSetUpState: return AnnounceOpening();
    case State::CooldownState:
        ClearCriterias(LockedStage->Conditions()->CooldownOverWhenAnyReference);
        return EventManager::Trigger(EventKeys::LockedStageCooldown, LockedStage);
    }
}

// Without its reward track: that goes on from one period to the next, and what it has paid stays paid.
Chapter LockedStageController::OpenPeriod() const {
    // Builds the key of a stored row from model, separator and reference, so it has to match the
    // way those rows are kept.
    auto const key = [](std::string_view model, std::string const& reference) {
        return std::string(model) + PlayerData::MODEL_REFERENCE_SEPARATOR + reference;
    };
    std::vector<std::string> rows{key(PlayerLockedStageStore::MODEL, LockedStage->Reference)};
    auto const conditions = LockedStage->Conditions();
    // May be null for a room without a pass, which then adds no prompt criteria.
    auto const purchase = LockedStage->LockedStagePremiumPurchase();
    for (auto const& criteria :
         {conditions->UnlocksWhenAnyReference, conditions->LocksWhenAnyReference,
          conditions->CooldownOverWhenAnyReference, purchase ? purchase->PromptWhenAnyReference : CriteriaReferences()})
        for (auto const& reference : criteria) rows.push_back(key(PlayerDynamicCriteriaStore::MODEL, reference));
    return {"room_" + LockedStage->Reference, rows};
}

// Files the period under the end of the first enabled time limit: started at 12:00:00 with a
// requirement of 3600, it is put aside for 13:00:00. Without such a limit nothing is put aside.
void LockedStageController::PutOpenPeriodAside() const {
    for (auto const& record : LocksWhenAny())
        if (record.Enabled() && record.Criteria->Type == DynamicCriteria::FulfillmentType::TimeSinceStartedSeconds)
            return OpenPeriod().PutAside(
                TimeTools::StringFromDate(record.StartDate + std::chrono::seconds(record.Criteria->Requirement)));
}

// Who has played all his matches there can't come back.
void LockedStageController::EndOpenPeriod() const {
    // True if an enabled time limit has run out, even when a match limit was reached as well. In
    // that case what was put aside is kept.
    bool const byClock = std::ranges::any_of(LocksWhenAny(), [](auto const& record) {
        return record.Enabled() && record.HasFulfilledCriteria() &&
               record.Criteria->Type == DynamicCriteria::FulfillmentType::TimeSinceStartedSeconds;
    });
    auto const period = OpenPeriod();
    // Closed by something other than the clock, the room's entries that end after now are taken
    // out one by one until none is left.
    if (!byClock)
        while (auto const end = period.EarliestAfter(QzoSystemTime::Now())) period.Take(*end);
}

void LockedStageController::AnnounceOpening() const {
    QuizoraLogger::LockedStageUnlocked(*LockedStage);
    // Gives the stage a starting win rate from the player's lifetime one, but only if it has none,
    // so a later opening keeps what was recorded there.
    if (!PvpData::StageWinRateExist(LockedStage->LockedRoomReference))
        PvpData::SetStageWinRate(LockedStage->LockedRoomReference, PvpData::PlayerLifetimeWinRate(),
                                 Quizora::User->Level);
    EventManager::Trigger(EventKeys::LockedStageUnlockStatusUpdated);
}

// The setup that UnlockedWithoutSetUpState leaves out. Old limits and prompt reasons are cleared
// first, then the limits are tracked again from now, and last the perk is applied. Granting it
// before LocksWhenAny would miss the new records, and a pass holder would play by the default
// limits.
void LockedStageController::BeginOpenPeriod() {
    CostToPlay = CalculateCostToPlay();
    ShowedUnlockModalAgain = false;
    ClearCriterias(LockedStage->Conditions()->LocksWhenAnyReference);
    ClearCriterias(PromptReferences());
    // A pass only changes criteria that are tracked already.
    LocksWhenAny();
    LockedStagePaidConditionsFlow::GrantPaidConditionsPerk(*Quizora::User);
}

// In the currency of the player's highest stage, the room's amount is a multiple of that stage's price.
ItemAmount LockedStageController::CalculateCostToPlay() const {
    ItemAmount const& own = LockedStage->LockedRoom()->BaseCost;
    auto const highest = StageUnlockHelper::GetMaxUnlockedStageByLevel(Quizora::User->Level);
    // Without a highest stage, or with one in another currency, the room's amount is the price
    // itself and not a multiple.
    if (!highest || highest->BaseCost.ItemReference != own.ItemReference) return own;
    // Multiplied in 64 bits and capped to fit an int: 2 times 500 gives 1000, while 3,000,000
    // times 1,000 would be 3,000,000,000 and becomes 2,147,483,647.
    std::int64_t const product = std::int64_t{own.Amount} * highest->BaseCost.Amount;
    return {own.ItemReference, static_cast<int>(std::min<std::int64_t>(product, INT32_MAX))};
}

// The criteria.

LockedStageController::Criteria LockedStageController::UnlocksWhenAny() const {
    return TrackCriteria(LockedStage->Conditions()->UnlocksWhenAnyReference);
}

LockedStageController::Criteria LockedStageController::LocksWhenAny() const {
    return TrackCriteria(LockedStage->Conditions()->LocksWhenAnyReference);
}

LockedStageController::Criteria LockedStageController::CooldownOverWhenAny() const {
    return TrackCriteria(LockedStage->Conditions()->CooldownOverWhenAnyReference);
}

LockedStageController::Criteria LockedStageController::PromptWhenAny() const {
    return TrackCriteria(PromptReferences());
}

// The check comes first because the purchase can be null, and the last line dereferences it.
std::vector<std::string> LockedStageController::PromptReferences() const {
    if (!LockedStage->CanPurchasePremium(*Quizora::User)) return {};
    return LockedStage->LockedStagePremiumPurchase()->PromptWhenAnyReference;
}

// IsUnlocked is tested first, so a closed room doesn't start to track prompt criteria.
bool LockedStageController::ShouldPromptPremiumPurchase() const {
    using namespace PlayerDynamicCriteriaExtensions;
    // Each reason is good for one offer. Progress beyond it would bring the offer back after every match.
    auto const isNews = [](auto const& record) { return record.ProgressObserved < record.Criteria->Requirement; };
    // With a requirement of 3, a reason last observed at 0 or 2 is news once it is fulfilled;
    // observed at 3 it no longer is, even if progress goes on to 4.
    return IsUnlocked() && std::ranges::any_of(UnseenCriterias(FulfilledCriterias(PromptWhenAny())), isNews);
}

// Stores the present progress of all prompt criteria, fulfilled or not. One seen at 2 of 3 can
// therefore still bring its offer later. The records are copies, so each has to be written back.
void LockedStageController::MarkPromptAsSeen() const {
    for (auto& record : PromptWhenAny()) {
        record.ProgressObserved = record.ProgressMade();
        PlayerDynamicCriteriaStore::Instance().Write(record);
    }
}

}

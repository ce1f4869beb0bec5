/*
 * Takes the missions of an event from setting out to the reward. The missions live in
 * EventPlayerExperditionStore, and the methods read them from there anew, so instances share one
 * state. CreateLogicInstanceForExperditionEvent sees to it that the saved missions belong to the
 * event; then a mission is started, perhaps hurried for hard currency, and claimed. Each of these
 * steps changes a copy and writes the whole experdition back in one transaction, along with what
 * it does to tickets, currency and experts.
 */
#include "events/experditions/ExperditionLogicInstance.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "events/experditions/ExperditionMissionFactory.h"
#include "events/experditions/ExperditionReports.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "player/User.h"

using Com::Tarv::Utilities::Log::Exception;
using States = PlayerExperditionMission::MissionStates;

static constexpr char const* origin = "ExperditionLogicInstance";

// Coins follow the price of a match until the experts set out.
static Model::ItemAmountWithData RewardOf(PlayerExperditionMission const& mission) {
    // The bet stays null while the test is off, and GetReward is then called with a null pointer.
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBet() : nullptr;
    auto const reward = mission.MissionReward()
                            ->GetReward(*StageUnlockHelper::GetUserLastUnlockedStage(), bet.get())
                            .ReplaceWithAltIfCannotEarnMore();
    // A promise above 0 outweighs the present price: if 500 coins were promised at the start and
    // the same mission would bring 800 by now, it still pays 500. With 0 nothing has been
    // promised, and the amount is the one just worked out.
    return mission.PromisedCoins > 0 ? reward.WithNewAmount(mission.PromisedCoins) : reward;
}

// Goes from the event to its row and from there to the experdition. Null when the event has no
// row, so callers have to check.
static ExperditionStore::Row ExperditionOf(LiveCollectionEvent const& event) {
    auto const row =
        ExperditionEventStore::Find([&](auto const& one) { return one.CollectionEventReference == event.Reference(); });
    return row ? ExperditionStore::Get(row->ExperditionDataReference) : nullptr;
}

std::optional<ExperditionLogicInstance>
ExperditionLogicInstance::CreateLogicInstanceForExperditionEvent(Event const& event, Model::User& user) {
    auto const experdition = ExperditionOf(*event);
    if (!experdition) {
        Exception("EventExperditionLogicInstanceFactory",
                  "No experdition event was found matching CollectionEvent with reference: " + event->Reference());
        return std::nullopt;
    }
    // Comes before the saved missions can give way to another event's, so experts who are still
    // out on the old ones are put right too.
    BeginNowWhatBeganAhead();
    auto const saved = EventPlayerExperditionStore::GetSavedExperdition();
    // Missions already saved for this event are kept, since drawing them again would lose those
    // under way. Otherwise GoOnWith is tried first, and new missions are constructed only if it
    // returns false.
    if ((!saved || saved->Reference != event->Reference()) &&
        !EventPlayerExperditionStore::GoOnWith(event->Reference()))
        EventPlayerExperditionStore::WriteExperdition(
            {event->Reference(), ExperditionMissionFactory::ConstructMissions(*experdition)});
    return ExperditionLogicInstance(event, user);
}

// Who set out while the device's clock ran ahead would come home days late. By the server's clock they leave now.
void ExperditionLogicInstance::BeginNowWhatBeganAhead() {
    auto saved = EventPlayerExperditionStore::GetSavedExperdition();
    DateTime const now = QzoSystemTime::Now();
    auto const beganAhead = [now](PlayerExperditionMission const& mission) {
        return mission.MissionState == States::InProgress && mission.TimeStarted > now;
    };
    // Without the server's time nobody can tell which clock is wrong, so nothing is touched.
    // Nothing is written either when no mission began ahead.
    if (!QzoSystemTime::HasServerTime() || !saved || std::ranges::none_of(saved->Missions, beganAhead)) return;
    // The missions' start and the experts' return are two records of the same journey, so both are
    // changed before the one commit. An assigned expert whom the player store doesn't return is
    // passed over.
    Com::Tarv::Sqlite::Transaction transaction;
    for (auto& mission : saved->Missions) {
        if (!beganAhead(mission)) continue;
        mission.TimeStarted = now;
        for (auto const& expert : mission.AssignedExperts)
            if (auto const owned = PlayerExpertStore::Get(expert->Reference))
                owned->SetMissionReturnTimeWithDuration(mission.MissionCategory()->DurationMinutes);
    }
    EventPlayerExperditionStore::WriteExperdition(*saved);
    transaction.Commit();
}

bool ExperditionLogicInstance::HasClaimableMission(LiveCollectionEvent const& event) {
    auto const saved = EventPlayerExperditionStore::GetSavedExperdition();
    return saved && saved->Reference == event.Reference() &&
           std::ranges::any_of(saved->Missions, &PlayerExperditionMission::IsClaimable);
}

// None when all missions have been sent out. Where none are drawn yet, all of the event's may come.
static std::optional<TimeSpan> ShortestMissionLeft(LiveCollectionEvent const& event) {
    std::optional<TimeSpan> shortest;
    auto const consider = [&](Model::ExperditionMissionCategory const& category) {
        // The maximum stands in until a first category is seen, so that one always counts: 240
        // minutes and then 60 give 60.
        shortest = std::min(shortest.value_or(TimeSpan::max()), category.Duration());
    };
    if (auto const saved = EventPlayerExperditionStore::GetSavedExperdition();
        saved && saved->Reference == event.Reference()) {
        // Once missions are drawn, only those not yet sent out matter. If none is Ready the result
        // stays empty, which callers must tell apart from a short duration.
        for (auto const& mission : saved->Missions)
            if (mission.MissionState == States::Ready) consider(*mission.MissionCategory());
        return shortest;
    }
    if (auto const experdition = ExperditionOf(event))
        for (auto const& mission : experdition->MissionPool())
            for (auto const& category : mission->MissionCategoriesPool()) consider(*category);
    return shortest;
}

// For an event that ends at 18:00 and a shortest remaining mission of 2 hours this is 16:00. With
// no mission left nothing is subtracted, and it is the end of the event.
DateTime ExperditionLogicInstance::LastMomentToSetOut(LiveCollectionEvent const& event) {
    return event.EndTime() - ShortestMissionLeft(event).value_or(TimeSpan());
}

// A device's clock that is wrong takes no mission away.
bool ExperditionLogicInstance::CanSetOut(LiveCollectionEvent const& event) {
    auto const shortest = ShortestMissionLeft(event);
    // The mission must be back strictly before the end: 2 hours before 18:00, setting out at 15:59
    // is allowed and at 16:00 no longer. No remaining mission means no, whatever the clock.
    return shortest && (!QzoSystemTime::HasServerTime() || QzoSystemTime::Now() + *shortest < event.EndTime());
}

// Claims whatever is still claimable in an event that is over and gathers the rewards into one
// result. It is empty when there was nothing to claim.
GrantedRewards ExperditionLogicInstance::PayOnceEnded(IEvent& ended, Model::User& user) {
    GrantedRewards granted;
    auto const event = ended.AsCollectionEvent();
    // An instance for another event than the saved one would replace the saved missions.
    if (!HasClaimableMission(*event)) return granted;
    ExperditionLogicInstance logic(event, user);
    // The loop runs over its own copy of the missions, so the claims can rewrite the store
    // meanwhile. One that yields nothing doesn't stop the others.
    for (auto const& mission : logic.Saved().Missions)
        if (mission.IsClaimable())
            if (auto const reward = logic.ClaimMissionAndGrantRewards(mission.Reference)) granted.Append(*reward);
    return granted;
}

// Questions.

PlayerExperdition ExperditionLogicInstance::Saved() const {
    auto const saved = EventPlayerExperditionStore::GetSavedExperdition();
    // If the store holds another event's missions, this gives an empty list under this event's
    // reference. That way no method here reads or changes missions that aren't its own.
    return saved && saved->Reference == event->Reference() ? *saved : PlayerExperdition{event->Reference(), {}};
}

// Hands out a copy, which is enough for questions. The steps below look a mission up in their own
// copy of the experdition instead, because they must change it and write it back.
std::optional<PlayerExperditionMission> ExperditionLogicInstance::Find(std::string const& mission) const {
    auto saved = Saved();
    if (auto const* found = saved.GetMissionByReference(mission)) return *found;
    Exception(origin, "Attempted to query a mission with reference: " + mission +
                          " but it doesn't exist in the current PlayerExperdition.");
    return std::nullopt;
}

bool ExperditionLogicInstance::IsValidForDisplay(PlayerExperditionMission const& mission) const {
    // A mission under way stays in view even after the event's end, so that it can be claimed.
    // Those neither Ready nor InProgress are hidden, and a Ready one shows only while it can be
    // back in time.
    if (mission.MissionState != States::Ready) return mission.MissionState == States::InProgress;
    // A device's clock that is wrong takes no mission away.
    return !QzoSystemTime::HasServerTime() ||
           QzoSystemTime::Now() + mission.MissionCategory()->Duration() < event->EndTime();
}

std::vector<ExperditionMissionViewData> ExperditionLogicInstance::GetMissions() const {
    std::vector<ExperditionMissionViewData> views;
    for (auto const& mission : Saved().Missions)
        if (IsValidForDisplay(mission)) views.push_back(ViewOf(mission));
    return views;
}

// Applies the same test as GetMissions, so both agree on the number, but works out no rewards or
// views.
int ExperditionLogicInstance::CountMissions() const {
    auto const all = Saved();
    return static_cast<int>(std::ranges::count_if(
        all.Missions, [this](PlayerExperditionMission const& mission) { return IsValidForDisplay(mission); }));
}

ExperditionMissionViewData ExperditionLogicInstance::ViewOf(PlayerExperditionMission const& mission) const {
    using View = ExperditionMissionViewData::States;
    auto const category = mission.MissionCategory();
    ExperditionMissionViewData view{.PlayerMissionReference = mission.Reference,
                                    .Reward = RewardOf(mission),
                                    .NumStars = category->StarRating,
                                    .Subject = category->QuestionSubjectType(),
                                    .Rarity = mission.Mission()->EquivalentItemRarity(),
                                    .NumExpertSlots = category->NumExpertsRequired,
                                    .TicketCost = category->TicketCost,
                                    .TicketIcon = event->CollectionPointIcon(),
                                    .TimeCost = category->Duration(),
                                    .Mission = mission.Mission(),
                                    .Category = category};
    // Only a mission under way gets an end time and experts; for others the view keeps its default
    // state.
    if (mission.MissionState != States::InProgress) return view;
    // Claimable is a state of the view alone here: the saved mission is still InProgress and
    // IsClaimable tells the two apart.
    view.State = mission.IsClaimable() ? View::Claimable : View::InProgress;
    view.MissionEndTime = mission.GetMissionEndTime();
    view.AssignedExperts = mission.AssignedExperts;
    return view;
}

bool ExperditionLogicInstance::AnyClaimableMissions() const { return HasClaimableMission(*event); }

// Missions already claimed count as well, since anything but Ready has been sent out.
bool ExperditionLogicInstance::HasAnyoneSetOut() const {
    auto const all = Saved();
    return std::ranges::any_of(all.Missions, [](auto const& mission) { return mission.MissionState != States::Ready; });
}

bool ExperditionLogicInstance::ExpertIsAssignable(Model::Expert const& expert) const {
    auto const owned = PlayerExpertStore::Get(expert.Reference);
    return owned && owned->CanUse() && !expert.IsLimitedTimeExpert();
}

bool ExperditionLogicInstance::CanAffordMission(std::string const& mission) const {
    auto const found = Find(mission);
    return found && GetAvailableTickets() >= found->MissionCategory()->TicketCost;
}

ExperditionLogicInstance::RequirementFulfillmentData
ExperditionLogicInstance::GetMissionRequirementFulfillmentStatusWithGivenExperts(std::string const& mission,
                                                                                 Experts const& experts) const {
    auto const found = Find(mission);
    if (!found) return {};
    auto const category = found->MissionCategory();
    auto const subject = category->GetSubjectRequirementFulfillmentStatusWithGivenExperts(experts);
    // The number of experts must match exactly: for 3 slots, neither 2 nor 4 will do. An unknown
    // mission has returned a default result above.
    return {found->Mission()->ExpertsSatisfyRarityRequirement(experts), subject.IsSatisfied, subject.StarProgress,
            std::ssize(experts) == category->NumExpertsRequired};
}

bool ExperditionLogicInstance::CanStartMission(std::string const& mission, Experts const& experts) const {
    // The check of each expert passes for an empty list, so it is the number in the fulfillment
    // data that shows when experts are missing.
    return CanAffordMission(mission) &&
           std::ranges::all_of(experts, [this](auto const& expert) { return ExpertIsAssignable(*expert); }) &&
           GetMissionRequirementFulfillmentStatusWithGivenExperts(mission, experts).AllRequirementsSatisfied();
}

int ExperditionLogicInstance::HardCurrencyCostToSpeedUpMission(std::string const& mission) const {
    auto const found = Find(mission);
    // 0 means that there is nothing to pay for: the mission is unknown, not under way or can't be
    // sped up.
    if (!found || found->MissionState != States::InProgress || !found->Mission()->CanSpeedUpMission()) return 0;
    auto const minutes = static_cast<float>(TotalMinutes(found->GetMissionEndTime() - QzoSystemTime::Now()));
    auto const perGem = static_cast<float>(found->Mission()->MinutesSpedUpPerHardCurrencyCost);
    // Each started portion costs a whole unit: 95 minutes left at 30 minutes per unit make 3.17,
    // so 4. Once the end has passed the minutes are negative, and the maximum keeps the price at
    // 0.
    return std::max(ToInteger<int>(std::ceil(minutes / perGem)), 0);
}

// Steps.

bool ExperditionLogicInstance::StartMissionAndConsumeTickets(std::string const& mission, Experts const& experts,
                                                             DateTime now, bool skipValidation) {
    auto all = Saved();
    auto* const started = all.GetMissionByReference(mission);
    // The mission isn't there, so Find serves to report that and its empty result becomes false.
    if (!started) return Find(mission).has_value();
    // Its time may have run out while the experts were chosen.
    if (!skipValidation && !IsValidForDisplay(*started)) return false;
    // skipValidation lifts the checks of time, tickets and experts, but a mission that isn't Ready
    // is refused even then. Otherwise one could be started twice.
    if (started->MissionState != States::Ready || (!skipValidation && !CanStartMission(mission, experts))) {
        Exception(origin, "Attempted to start a mission with reference: " + mission +
                              ", but the user does not meet the criteria to allow starting it. You should validate "
                              "this on the frontend first.");
        return false;
    }
    auto const category = started->MissionCategory();
    int const before = GetAvailableTickets();
    // Fixes the coins at what they are worth now, while nothing is promised yet. The sum is saved
    // with the mission, and RewardOf holds to it from here on; other rewards get no promise.
    if (auto const reward = RewardOf(*started); reward.ItemReference == ItemStore::SOFT_CURRENCY)
        started->PromisedCoins = reward.Amount();
    Com::Tarv::Sqlite::Transaction transaction;
    started->MarkMissionStarted(now, experts);
    // The state shows whether the start was accepted. If not, this leaves before experts, tickets
    // or the saved missions are touched.
    if (started->MissionState != States::InProgress) return false;
    for (auto const& expert : experts)
        if (auto const owned = PlayerExpertStore::Get(expert->Reference))
            owned->SetMissionReturnTimeWithDuration(category->DurationMinutes);
    // Tickets are the event's progress, so spending them is negative progress. The balance for the
    // log was read earlier, before this line lowers it.
    event->Progress()->AddProgress(-category->TicketCost);
    EventPlayerExperditionStore::WriteExperdition(all);
    transaction.Commit();
    QuizoraLogger::EventTicketSpend(*event, *started, RewardOf(*started), category->TicketCost, before);
    QuizoraLogger::EventExperditionMissionSelect(*event, *started, experts);
    return true;
}

// Who has left on another mission since this one ended stays away.
void ExperditionLogicInstance::FreeExperts(PlayerExperdition const& all, PlayerExperditionMission const& of) {
    for (auto const& expert : of.AssignedExperts) {
        // Suppose a mission ended at noon and its expert left on another at 13:00. Claiming the
        // first at 14:00 must not clear the return time of the second. The mission itself is left
        // out by its reference, as it may still be InProgress, and claimable ones don't count
        // because their experts are back.
        bool const isElsewhere = std::ranges::any_of(all.Missions, [&](PlayerExperditionMission const& other) {
            return other.Reference != of.Reference && other.MissionState == States::InProgress &&
                   !other.IsClaimable() && ListExtensions::Contains(other.AssignedExperts, expert);
        });
        auto const owned = PlayerExpertStore::Get(expert->Reference);
        if (owned && !isElsewhere) owned->ClearMissionReturnTime();
    }
}

bool ExperditionLogicInstance::CompleteMissionAndConsumeHardCurrency(std::string const& mission, int cost) {
    auto all = Saved();
    auto* const hurried = all.GetMissionByReference(mission);
    if (!hurried) return Find(mission).has_value();
    if (hurried->MissionState != States::InProgress || !hurried->Mission()->CanSpeedUpMission()) return false;
    // The time may have run out by itself while the player was deciding. That counts as success
    // and costs nothing, so it is settled before cost is looked at.
    if (HardCurrencyCostToSpeedUpMission(mission) < 1) return true;
    if (cost < 1 || !user->CanAfford(ItemStore::HARD_CURRENCY, cost)) return false;
    auto const category = hurried->MissionCategory();
    TransactionData reason("mission_rush_spend", category->Reference);
    reason.Data = QuizoraLogger::AppendPlayerExperditionPropertiesToEventData(reason.Data, *hurried)
                      .SetEventClass("experdition_event")
                      .SetEventReference(event->Reference());
    Com::Tarv::Sqlite::Transaction transaction;
    // Payment comes first: if it fails, this returns without a commit and before any expert or
    // mission has changed.
    if (!user->Consume(ItemStore::HARD_CURRENCY, &reason, cost)) return false;
    FreeExperts(all, *hurried);
    hurried->MarkMissionComplete();
    EventPlayerExperditionStore::WriteExperdition(all);
    transaction.Commit();
    return true;
}

std::optional<GrantedRewards> ExperditionLogicInstance::ClaimMissionAndGrantRewards(std::string const& mission) {
    auto all = Saved();
    auto* const claimed = all.GetMissionByReference(mission);
    // Find is called only for its report; the comma drops its result and the answer is none.
    if (!claimed) return Find(mission), std::nullopt;
    if (!claimed->IsClaimable()) {
        Exception(origin, "Attempted to claim a mission with reference: " + mission +
                              " but it is not claimable. You should validate this on the frontend first.");
        return std::nullopt;
    }
    // Worked out before the mission changes, with any coins promised at the start.
    auto const reward = RewardOf(*claimed);
    TransactionData reason("mission_reward_receive", claimed->MissionCategory()->Subject);
    reason.Data.SetName(reward.ItemReference)
        .SetEventReference(event->GetLoggingReference())
        .SetEventClass(event->GetLoggingClass());
    reason.Data = QuizoraLogger::AppendPlayerExperditionPropertiesToEventData(reason.Data, *claimed);
    Com::Tarv::Sqlite::Transaction transaction;
    // FreeExperts needs the experts assigned to the mission, so it runs while the mission still
    // stands as it was saved.
    FreeExperts(all, *claimed);
    claimed->MarkMissionClaimed();
    auto granted = user->Grant(reward, reason, true);
    EventPlayerExperditionStore::WriteExperdition(all);
    // The mark and the reward are committed together, so a mission isn't stored as claimed without
    // its reward, nor left claimable once it has paid.
    transaction.Commit();
    return granted;
}
